import { expect, test } from "vitest";
import { dayOf } from "./days.ts";
import { phaseOf } from "./match.ts";
import { createWorld } from "./world.ts";

const start = new Date(2026, 2, 7).getTime();
const today = dayOf(start);

test("the same seed gives the same matches, another seed other ones", () => {
  const matches = (seed: number) =>
    createWorld({ seed })
      .football.on(today)
      .map(({ placeOf, recordOf, ...match }) => match);
  expect(matches(1)).toEqual(matches(1));
  expect(matches(1)).not.toEqual(matches(2));
});

test.each(["football", "basketball"] as const)(
  "%s is played around the clock, by each team once a day at most",
  (sport) => {
    const calendar = createWorld()[sport];
    const matches = calendar.between(today - 1, today + 13);
    for (let hour = 0; hour < 24 * 13; hour++) {
      const now = start + hour * 3_600_000;
      expect(
        matches.some((match) => phaseOf(match, now) === "inPlay"),
        new Date(now).toString(),
      ).toBe(true);
    }
    expect(new Set(matches.map(({ id }) => id)).size).toBe(matches.length);
    for (let day = today; day < today + 13; day++) {
      const teams = calendar.on(day).flatMap(({ home, away }) => [home, away]);
      expect(new Set(teams).size).toBe(teams.length);
    }
  },
);
