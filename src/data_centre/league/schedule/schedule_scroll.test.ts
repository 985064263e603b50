/*
 * Checks the arithmetic by which a schedule opens at the right place, with a fixed clock and no
 * rendered list. Short day codes are turned into rounds of matches; the round found in them is
 * then searched for its first open match. A second test turns match counts into ranges and looks
 * up offsets in them.
 */
import { expect, test } from "vitest";
import { currentRoundIndex, firstOpenMatchIndex, sectionAt, sectionRanges } from "./schedule_scroll.ts";

/**
 * Matches start at noon as well, so day 10 starts exactly now, and the middle-of-a-round case
 * expects such a match to count as still to come.
 */
const now = Date.parse("2026-03-10T12:00:00+08:00");

/** A match for each day in March; "+" is over, "*" in play. */
const round = (days: string) =>
  days
    .split(" ")
    .filter(Boolean)
    .map((day) => ({
      matchTime: day === "?" ? "" : `2026-03-${day.slice(0, 2)} 12:00:00`,
      state: day.endsWith("+")
        ? ("over" as const)
        : day.endsWith("*")
          ? ("inPlay" as const)
          : ("ahead" as const),
    }));

// The numbers are the current round and the first open match within it. In the case of the match
// put off, day 02 is still "ahead", but the round's last match, day 03, is past, so round 1 is
// current.
test.each([
  ["before the season", ["11 12", "13 14"], 0, 0],
  ["in the middle of a round", ["01+ 02+", "09+ 10 11", "13 14"], 1, 1],
  ["all of a round is over", ["09+ 10+", "11 12", "13 14"], 1, 0],
  ["a match is in play", ["09+ 10* 10", "11 12", "13 14"], 0, 1],
  ["the last of a round is in play", ["09+ 10*", "11 12"], 0, 1],
  ["a match that was put off doesn't hold its round open", ["01+ 02 03+", "11 12", "13"], 1, 0],
  ["after the season", ["01+ 02+", "03+ 04+"], 1, -1],
  ["no time is known yet", ["? ?", "11", "12"], 1, 0],
  ["nothing is known", [], 0, -1],
])("a schedule opens on its current round: %s", (_, days, current, next) => {
  const rounds = days.map(round);
  expect(currentRoundIndex(rounds, now)).toBe(current);
  // With no rounds the index is still 0, where nothing stands, hence the empty list.
  expect(firstOpenMatchIndex(rounds[current] ?? [], now)).toBe(next);
});

test("the round in view follows from the heights alone", () => {
  const ranges = sectionRanges([2, 0, 5], 30);
  expect(ranges).toEqual([
    { start: 0, end: 130 },
    { start: 130, end: 160 },
    { start: 160, end: 440 },
  ]);
  // Ends are exclusive: 130 already belongs to section 1, and 440, the end of the last, gives -1.
  expect([0, 129, 130, 159.5, 160, 439, 440].map((offset) => sectionAt(ranges, offset))).toEqual([
    0, 0, 1, 1, 2, 2, -1,
  ]);
});
