/*
 * Plays the matches of a few days in a generated world minute by minute through the row builders
 * and checks each series of rows as a whole. States may only move forward, counts may not fall,
 * and the last row has to be finished and add up. Both tests also collect the states they meet and
 * require the rare ones, so a sample without them fails instead of passing unnoticed.
 */
import { expect, test } from "vitest";
import { dayOf } from "./days.ts";
import type { Course, Match } from "./match.ts";
import { basketballRow, footballRow } from "./match_rows.ts";
import { createWorld } from "./world.ts";

// A cup plays its ties in these days: some go on to extra time and penalties.
const today = dayOf(new Date(2027, 1, 21));
/**
 * Months count from 0, so the world's clock stands at 1 March, after the days under test. The rows
 * don't use it: each gets its own time.
 */
const world = createWorld({ seed: 1, now: () => new Date(2027, 2, 1).getTime() });

/** The rows of a match from just before its start until well after its end, minute by minute. */
const course = <C extends Course, R>(match: Match<C>, row: (match: Match<C>, now: number) => R) =>
  Array.from({ length: 200 }, (_, minute) => row(match, match.start + (minute - 1) * 60_000));

/**
 * Equal neighbours are fine; only a drop fails.
 */
const neverFalls = (values: number[]) =>
  values.every((value, index) => index === 0 || value >= values[index - 1]!);

test("a football match goes through its states, and nothing that was counted is taken back", () => {
  const minute = /^\d+(\+\d+)?$/;
  // The status is the index. Nothing has status 0, so the first pattern only fills the place.
  const texts = [/./, /^未$/, minute, /^中场$/, minute, /^加时$/, /^点球$/, /^完$/];
  const seen = new Set<string>();
  for (const match of world.football.between(today, today + 6).filter(({ calledOff }) => !calledOff)) {
    const rows = course(match, footballRow);
    for (const { status } of rows) seen.add(status);
    // Comparing the offending rows with an empty list makes a failure print them.
    expect(rows.filter(({ status, show }) => !texts[Number(status)]!.test(show))).toEqual([]);
    expect(neverFalls(rows.map(({ status }) => Number(status)))).toBe(true);
    for (const member of [
      "homeScore90",
      "guestScore90",
      "homeScorePk",
      "homeCorner",
      "homeYellow",
    ] as const) {
      // A missing value counts as 0, so a count that disappeared after being shown would fail too.
      expect(neverFalls(rows.map((row) => row[member] ?? 0))).toBe(true);
    }

    const { status, majorEventList, ...end } = rows.at(-1)!;
    expect(status).toBe("7");
    const goals = majorEventList.filter(({ kind }) => [1, 7, 8].includes(kind));
    const atHome = goals.filter(({ isHome }) => isHome === 1);
    // `homeScore90` leaves out extra time, so both parts are added; kicks of a shoot-out are not
    // among these events.
    expect(atHome).toHaveLength(end.homeScore90! + (end.homeScoreOt ?? 0));
    expect(goals).toHaveLength(atHome.length + end.guestScore90! + (end.guestScoreOt ?? 0));
    // A tie that is level beforehand must end with a winner: 1:1, no goals in extra time and 4:3
    // on penalties make 5 against 4.
    if (match.tie?.lead === 0) expect(totalOf(end, "home")).not.toBe(totalOf(end, "guest"));
  }
  expect([...seen].sort()).toEqual(["1", "2", "3", "4", "5", "6", "7"]);
});

const totalOf = (row: Partial<ReturnType<typeof footballRow>>, side: "home" | "guest") =>
  row[`${side}Score90`]! + (row[`${side}ScoreOt`] ?? 0) + (row[`${side}ScorePk`] ?? 0);

test("a basketball match goes through its quarters and has a winner", () => {
  const texts = [
    /./,
    /^未$/,
    /^第一节 \d+$/,
    /^第一节完$/,
    /^第二节 \d+$/,
    /^中场$/,
    /^第三节 \d+$/,
    /^第三节完$/,
  ];
  // Status 9 covers both the break after the fourth quarter and overtime.
  texts.push(/^第四节 \d+$/, /^(第四节完|加时)$/, /^完$/);
  const seen = new Set<string>();
  for (const match of world.basketball.between(today, today + 6).filter(({ calledOff }) => !calledOff)) {
    const rows = course(match, basketballRow);
    for (const { show } of rows) seen.add(show);
    expect(rows.filter(({ statusId, show }) => !texts[statusId]!.test(show))).toEqual([]);
    expect(neverFalls(rows.map(({ statusId }) => statusId))).toBe(true);
    expect(neverFalls(rows.map(({ homeScore }) => Number(homeScore ?? 0)))).toBe(true);

    const { statusId, homeScore, awayScore, appMatchScore: points } = rows.at(-1)!;
    expect(statusId).toBe(10);
    expect(homeScore).not.toBe(awayScore);
    const { homeOne, homeTwo, homeThree, homeFour, homeOt } = points;
    const sum = [homeOne, homeTwo, homeThree, homeFour, homeOt].reduce(
      (total, value) => total + Number(value),
      0,
    );
    // The parts are strings and have to be added as numbers, overtime included.
    expect(String(sum)).toBe(homeScore);
  }
  expect(seen).toContain("加时");
});
