import type { Team } from "./leagues.ts";
import { endOf, type Match } from "./match.ts";
import type { Pair } from "./season.ts";

export interface TreeRound {
  name: string;
  /** The step of its first match. */
  step: number;
  /** One match, two with the goals added up, or as many as it takes to win four of seven. */
  matches: 1 | 2 | 7;
}

/** Who takes part in a tree, and since when one knows. */
export interface Entrant {
  team: Team;
  since: number;
  /** What stands in the team's place until then. */
  seed?: string;
}

type Played = (step: number) => Match[];

export const thirdPlace = "三四名决赛";

const winsOfSeries = 4;
/** Who is at home in a series: the side that stands first in the tree or the other. */
const firstIsAtHome = [true, true, false, false, true, false, true];

/** The part of a competition in which who loses is out. */
export class Tree {
  constructor(
    readonly stage: string,
    readonly rounds: readonly TreeRound[],
    /** Neighbours meet in the first round. */
    private readonly entrants: (played: Played) => Entrant[],
    /** Those who lose the two matches before the last one meet as well. */
    private readonly hasThirdPlace = false,
  ) {}

  pairs(step: number, played: Played): Pair[] {
    const index = this.rounds.findLastIndex((round) => round.step <= step);
    const round = this.rounds[index];
    if (!round || step >= round.step + round.matches) return [];
    const number = step - round.step;
    const teams = this.teamsOf(index, played);
    const isLast = index === this.rounds.length - 1;
    const third = isLast && this.hasThirdPlace ? [this.thirdPlacePair(index, played)] : [];
    const pairs = Array.from({ length: teams.length / 2 }, (_, place) => place).flatMap((place) => {
      const earlier = this.matchesOf(index, place, played, step);
      if (round.matches === 7 && winnerOf(round, earlier)) return [];
      const [first, second] = [teams[2 * place]!, teams[2 * place + 1]!];
      const isFirstAtHome = round.matches === 7 ? firstIsAtHome[number]! : (place + index + number) % 2 === 0;
      const [home, away] = isFirstAtHome ? [first, second] : [second, first];
      const last = earlier.at(-1);
      const since = last && round.matches === 7 ? endOf(last) : 0;
      const lead = last ? last.course.final.away - last.course.final.home : 0;
      return {
        home: home.team,
        away: away.team,
        round: round.name,
        tie: {
          place,
          homeSince: Math.max(since, home.since),
          awaySince: Math.max(since, away.since),
          homeSeed: home.seed,
          awaySeed: away.seed,
          lead: number === round.matches - 1 ? lead : undefined,
        },
      };
    });
    return [...pairs, ...third];
  }

  /** Who is still there after the last round. */
  winners(played: Played): Entrant[] {
    return this.teamsOf(this.rounds.length, played);
  }

  private thirdPlacePair(index: number, played: Played): Pair {
    const [home, away] = [0, 1].map((place) => {
      const [match] = this.matchesOf(index - 1, place, played) as [Match];
      const winner = winnerOf(this.rounds[index - 1]!, [match]);
      return { team: winner === match.home ? match.away : match.home, since: endOf(match) };
    }) as [Entrant, Entrant];
    return {
      home: home.team,
      away: away.team,
      round: thirdPlace,
      tie: { place: 1, homeSince: home.since, awaySince: away.since, lead: 0 },
    };
  }

  private teamsOf(index: number, played: Played): Entrant[] {
    if (index === 0) return this.entrants(played);
    const before = this.rounds[index - 1]!;
    return Array.from({ length: this.teamsOf(index - 1, played).length / 2 }, (_, place) => {
      const matches = this.matchesOf(index - 1, place, played);
      return { team: winnerOf(before, matches)!, since: endOf(matches.at(-1)!) };
    });
  }

  private matchesOf(index: number, place: number, played: Played, end = Infinity): Match[] {
    const { name, step, matches } = this.rounds[index]!;
    const steps = Array.from({ length: matches }, (_, number) => step + number).filter((one) => one < end);
    return steps.flatMap(played).filter(({ round, tie }) => round === name && tie?.place === place);
  }
}

/** Undefined until somebody has won. */
export function winnerOf({ matches }: TreeRound, played: Match[]): Team | undefined {
  const { home, away } = played[0] ?? {};
  if (!home || !away) return undefined;
  const of = (side: Team, count: (own: number, other: number) => number) =>
    played.reduce((sum, { home, course: { final } }) => {
      const [own, other] = home === side ? [final.home, final.away] : [final.away, final.home];
      return sum + count(own, other);
    }, 0);
  if (matches === 7) {
    return [home, away].find((side) => of(side, (own, other) => Number(own > other)) >= winsOfSeries);
  }
  if (played.length < matches) return undefined;
  const margin = of(home, (own, other) => own - other);
  if (margin !== 0) return margin > 0 ? home : away;
  const last = played.at(-1)!;
  const { shootOut } = last.course;
  return shootOut && shootOut.home > shootOut.away ? last.home : last.away;
}
