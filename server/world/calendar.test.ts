/*
 * Checks the generated calendars through whole worlds: that a seed settles the matches, that play
 * never pauses, that teams rest, and that seasons keep to their months and are drawn anew.
 * Expectations are about rules and months, not about particular fixtures.
 */
import { expect, test } from "vitest";
import { dayOf } from "./days.ts";
import { formatOf } from "./formats.ts";
import { basketballLeagues, footballLeagues, type Team } from "./leagues.ts";
import { phaseOf } from "./match.ts";
import { createWorld } from "./world.ts";

const start = new Date(2026, 2, 7).getTime();
const today = dayOf(start);

test("the same seed gives the same matches, another seed other ones", () => {
  // `placeOf` and `recordOf` are functions made for each match, which `toEqual` compares by
  // identity, so they are dropped.
  const matches = (seed: number) =>
    createWorld({ seed })
      .football.on(today)
      .map(({ placeOf, recordOf, ...match }) => match);
  expect(matches(1)).toEqual(matches(1));
  expect(matches(1)).not.toEqual(matches(2));
});

test.each(["football", "basketball"] as const)(
  "%s is played around the clock, and each team has a day to rest between its matches",
  (sport) => {
    const calendar = createWorld()[sport];
    // Starts a day early, since a match begun the evening before may still be running in the first
    // hours.
    const matches = calendar.between(today - 1, today + 13);
    for (let hour = 0; hour < 24 * 13; hour++) {
      const now = start + hour * 3_600_000;
      expect(
        matches.some((match) => phaseOf(match, now) === "inPlay"),
        new Date(now).toString(),
      ).toBe(true);
    }
    expect(new Set(matches.map(({ id }) => id)).size).toBe(matches.length);

    // A team not seen yet counts as having played on day 0, in 2020, so its first match passes.
    // After a match on day 10, day 11 fails and day 12 passes. The days must be walked in
    // ascending order.
    const lastDays = new Map<Team, number>();
    for (let day = today; day < today + 150; day++) {
      for (const { home, away, time } of calendar.on(day)) {
        for (const team of [home, away]) {
          expect(day - (lastDays.get(team) ?? 0), `${team.name} ${time}`).toBeGreaterThan(1);
          lastDays.set(team, day);
        }
      }
    }
  },
);

test.each([
  ["英超", "2026-08", "2027-07"],
  ["欧冠", "2026-09", "2027-06"],
  ["中超", "2026-03", "2027-02"],
  ["NBA", "2026-10", "2027-09"],
])("a season of %s lies in the year as its fans know it", (name, first, last) => {
  const { football, basketball } = createWorld();
  const league = [...footballLeagues, ...basketballLeagues].find((one) => one.name === name)!;
  const calendar = basketballLeagues.includes(league) ? basketball : football;
  // `ofSeason` goes by round and then by day, so the ends of the list are the season's first and
  // last months.
  const months = calendar.ofSeason(league, 2026).map(({ time }) => time.slice(0, 7));
  expect([months[0], months.at(-1)]).toEqual([first, last]);
});

test.each(["英超", "欧冠"])("who meets whom in %s is drawn anew for each season", (name) => {
  const league = footballLeagues.find((one) => one.name === name)!;
  const meetings = (season: number) => {
    const { pairs, steps } = formatOf(league, season);
    // Takes the first half of the steps and hands over no earlier matches, so none has to be
    // played out.
    const all = Array.from({ length: steps / 2 }, (_, step) => pairs(step, () => []));
    return all.flat().map(({ home, away }) => `${home.name}-${away.name}`);
  };
  expect(meetings(2026)).not.toEqual(meetings(2027));
});
