/*
 * Checks that a generated world agrees with itself. In basketball, the lines of a team's players
 * have to add up to the score and the time played at several moments of a match. In football,
 * whoever the timeline names has to be on the pitch just then. Both tests share one world with a
 * fixed seed and count from a fixed day.
 */
import { expect, test } from "vitest";
import { minutesIn, playedBy, pointsBy, sum } from "./basketball.ts";
import { basketballInjuries, comparedStatistics, keyPlayers, playerLines } from "./basketball_players.ts";
import { dayOf } from "./days.ts";
import { footballTimeline } from "./football_details.ts";
import { footballLineup } from "./lineups.ts";
import { createWorld } from "./world.ts";

const today = dayOf(new Date(2026, 2, 7));
const world = createWorld({ seed: 5 });
const minute = 60_000;

test("the players of a basketball team share its minutes, have made its points, and nobody plays who is missing", () => {
  for (const match of world.basketball.on(today).filter(({ calledOff }) => !calledOff)) {
    expect([comparedStatistics(match, match.start - 1), keyPlayers(match, match.start - 1)]).toEqual([
      [],
      undefined,
    ]);
    const missing = basketballInjuries(match).homeTeamInfo.map(({ playerId }) => playerId);
    for (const minutes of [1, 30, 70, 200]) {
      const lines = playerLines(match, match.start + minutes * minute, "home");
      const [own, others] = (["home", "away"] as const).map((side) =>
        sum(pointsBy(match.course, side, minutes)),
      ) as [number, number];
      expect(sum(lines.map(({ points }) => points))).toBe(own);
      // Five are on the court at any time.
      expect(sum(lines.map(({ bpm }) => Number(bpm)))).toBe(5 * (own - others));
      const played = lines.map(({ minutesPlayed }) => Number(minutesPlayed));
      // Five players share each minute, so 60 minutes among them mean that 12 have been played.
      // The quotient has to be whole, and nobody can have more than that.
      const begun = sum(played) / 5;
      expect(begun).toBe(Math.round(begun));
      expect(Math.max(...played)).toBeLessThanOrEqual(begun);
      // By now all periods are expected to be complete, so their full lengths have to add up to
      // the time played.
      if (minutes === 200)
        expect(begun).toBe(
          sum(playedBy(match.course, minutes).map((period) => minutesIn(match.course, period))),
        );
      expect(lines.filter(({ playerId }) => missing.includes(playerId))).toEqual([]);
    }
  }
});

test("whoever does something in a football match stands in its line-ups, and nothing after he went off", () => {
  const formations = new Set<string>();
  const matches = world.football
    .between(today, today + 2)
    .filter(({ calledOff, league }) => !calledOff && league.level1);
  for (const match of matches) {
    const later = match.start + 300 * minute;
    const lineup: Record<string, unknown> = footballLineup(match, later, world.football);
    const idsOf = (...members: string[]) =>
      members.flatMap((member) => (lineup[member] as { playerId: string }[]).map(({ playerId }) => playerId));
    const starters = idsOf("homeLineup", "guestLineup");
    const bench = idsOf("homeBackup", "guestBackup");
    // Both teams share this set. A substitution takes `playerId2` out, which fails unless he was
    // on the pitch, and puts `playerId` in from the bench. This needs the events in the order in
    // which they happened.
    const onPitch = new Set(starters);
    for (const event of footballTimeline(match, later)) {
      if (!("playerId" in event)) continue;
      if ("playerId2" in event) {
        expect(bench).toContain(event.playerId);
        expect(onPitch.delete(String(event.playerId2))).toBe(true);
        onPitch.add(event.playerId);
      }
      expect(onPitch).toContain(event.playerId);
    }
    formations.add(String(lineup.homeArray));
  }
  // Other formations may occur too, but the home teams have to show at least these three.
  expect([...formations]).toEqual(expect.arrayContaining(["442", "4231", "41212"]));
});
