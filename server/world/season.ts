import type { Team } from "./leagues.ts";
import type { Match } from "./match.ts";

/** How a competition is played. Each season takes as many steps, and in one step a team plays at most once. */
export interface Format {
  steps: number;
  /** Who meets in a step, from what `played` gives of earlier steps of the season. */
  pairs(step: number, played: (step: number) => Match[]): Pair[];
}

export interface Pair {
  home: Team;
  away: Team;
  /** As the schedule names it. */
  round: string;
  /** A letter, where a cup begins in groups. */
  group?: string;
  /** In the tree of a cup or play-off. */
  tie?: Tie;
}

interface Tie {
  /** From above, beginning with 0: the winners of 0 and 1 meet in place 0 of the next round. */
  place: number;
  /** Since when the two teams are known, in epoch milliseconds. */
  homeSince: number;
  awaySince: number;
  /** What stands in a team's place until then, such as "A1". */
  homeSeed?: string;
  awaySeed?: string;
  /** Present when a winner has to be found today: the goals by which the home team is ahead from the first match. */
  lead?: number;
}

export const isKnown = ({ tie }: Pick<Pair, "tie">, now: number): boolean =>
  !tie || Math.max(tie.homeSince, tie.awaySince) <= now;

/** Everybody meets everybody so many times, at home and away in turn. */
export const everybodyMeets = (teams: Team[], times: number): Format => ({
  steps: times * (teams.length - 1),
  pairs: (step) => pairsOfRound(teams, step).map((pair) => ({ ...pair, round: `第${step + 1}轮` })),
});

/**
 * In each round everybody meets somebody else: the first team stays in its place, the others move on by one. Once
 * everybody has met, they begin again on the other's ground.
 */
export function pairsOfRound(teams: Team[], round: number): { home: Team; away: Team }[] {
  const others = teams.length - 1;
  const isReturn = Math.floor(round / others) % 2 === 1;
  const teamAt = (place: number) => (place === 0 ? teams[0]! : teams[1 + ((place + round) % others)]!);
  return Array.from({ length: teams.length / 2 }, (_, place) => {
    const [one, other] = [teamAt(place), teamAt(others - place)];
    const isAtHome = (place === 0 ? round % others : place) % 2 === 0;
    return isAtHome !== isReturn ? { home: one, away: other } : { home: other, away: one };
  });
}
