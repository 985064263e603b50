import { type BasketballCourse, basketsIn, minutesIn, playedBy, type Side } from "./basketball.ts";
import { Dice } from "./dice.ts";
import type { Team } from "./leagues.ts";
import { type Match, shareOf } from "./match.ts";

type BasketballMatch = Match<BasketballCourse>;

export const PlayKind = { basket: 0, miss: 1, steal: 2, turnover: 3, foul: 4 } as const;

/** Something that happens on the court. Players are told by their places in the squad. */
export interface Play {
  /** Minutes after the match's start. */
  at: number;
  quarter: number;
  /** Of play, counted from 0 over the whole match. */
  minute: number;
  side: Side;
  kind: (typeof PlayKind)[keyof typeof PlayKind];
  player: number;
  /** What the throw was worth; 0 without one. */
  value: number;
  /** Who gave the last pass, fouled, blocked the throw or lost the ball. */
  helper?: number;
  /** Who took the ball after a miss. */
  rebound?: { side: Side; player: number };
}

/** So many start, and so many play at all: behind each starter stands one who plays in his place while he rests. */
export const starters = 5;
export const rotation = 2 * starters;
/** Nobody gets the foul that would send him off. */
const mostFouls = 4;

// How often each position (PG SG SF PF C) does something, whoever plays there.
const helpers = positionsOf(7, 4, 3, 2, 2);
const rebounders = positionsOf(2, 2, 3, 4, 5);
const blockers = positionsOf(0, 1, 2, 4, 6);
const everybody = positionsOf(3, 3, 3, 3, 2);

function positionsOf(...times: number[]): number[] {
  return times.flatMap((count, position) => Array.from({ length: count }, () => position));
}

const other = (side: Side): Side => (side === "home" ? "away" : "home");

/** How the throws of a team spread over its positions: some teams have a star, who plays anywhere. */
const spreads = [
  [6, 3, 3, 2, 2],
  [5, 4, 3, 2, 2],
  [4, 4, 3, 3, 2],
  [4, 3, 3, 3, 3],
];

function scorersOf(team: Team): number[] {
  const dice = new Dice("scorers", team.id);
  return positionsOf(...dice.shuffle(dice.pick(spreads)));
}

/** Five places in the squad, in the order of their positions. */
type Lineup = number[];

/** The match that somebody has just looked at: its page and a season's statistics ask for both sides in a row. */
let latest: { match: BasketballMatch; plays: Play[]; lineups: Record<Side, Lineup[]> } | undefined;

function played(match: BasketballMatch) {
  if (latest?.match !== match) {
    const lineups = { home: lineupsOf(match, "home"), away: lineupsOf(match, "away") };
    latest = { match, lineups, plays: playThrough(match, lineups) };
  }
  return latest;
}

/** Everything that happens in a match, in order: its baskets make its score. */
export const playsOf = (match: BasketballMatch): Play[] => played(match).plays;

/** Who is on the court in each minute of play. */
export const lineupsBy = (match: BasketballMatch, side: Side): Lineup[] => played(match).lineups[side];

function lineupsOf({ course }: BasketballMatch, side: Side): Lineup[] {
  const dice = new Dice(course.seed, side, "lineups");
  return playedBy(course, Number.POSITIVE_INFINITY).flatMap((period, quarter) => {
    const length = minutesIn(course, period);
    const rests = Array.from({ length: starters }, (_, position) => restIn(quarter, position, length, dice));
    return Array.from({ length }, (_, minute) =>
      rests.map(([from, to], position) => (minute >= from && minute < to ? position + starters : position)),
    );
  });
}

/** The minutes of a quarter in which a starter rests: around the break, or in the middle. In the overtime nobody does. */
function restIn(quarter: number, position: number, length: number, dice: Dice): [from: number, to: number] {
  const rest = quarter < 4 ? dice.int(2, Math.round(length * 0.4)) : 0;
  const left = length - rest;
  const from = position % 2 === 1 ? Math.floor(left / 2) : quarter % 2 === 0 ? left : 0;
  return [from, from + rest];
}

function playThrough({ course, home, away }: BasketballMatch, lineups: Record<Side, Lineup[]>): Play[] {
  const dice = new Dice(course.seed, "plays");
  const plays: Play[] = [];
  const scorers = { home: scorersOf(home), away: scorersOf(away) };
  const fouls: Record<Side, number[]> = { home: [], away: [] };

  playedBy(course, Number.POSITIVE_INFINITY).forEach((period, quarter) => {
    const length = minutesIn(course, period);
    const minuteAt = (at: number) =>
      quarter * course.quarterMinutes + Math.min(length - 1, Math.floor(shareOf(period, at) * length));
    const who = (side: Side, at: number, positions: readonly number[], isNot?: number): number => {
      const lineup = lineups[side][minuteAt(at)]!;
      const position = dice.pick(positions);
      return lineup[position] === isNot ? lineup[(position + 1) % starters]! : lineup[position]!;
    };
    const foulBy = (side: Side, at: number): number | undefined => {
      const player = who(side, at, everybody);
      const count = fouls[side][player] ?? 0;
      if (count >= mostFouls) return undefined;
      fouls[side][player] = count + 1;
      return player;
    };
    const add = (play: Omit<Play, "quarter" | "minute">) =>
      plays.push({ ...play, quarter, minute: minuteAt(play.at) });

    const inOrder = (["home", "away"] as const)
      .flatMap((side) => basketsIn(course, side, quarter).map((basket) => ({ ...basket, side })))
      .sort((a, b) => a.at - b.at);
    let before = period.start;
    for (const { at, value, side } of inOrder) {
      const between = () => before + dice.next() * (at - before);
      const misses = dice.pick([0, 0, 0, 1, 1, 1, 1, 1, 1, 2]);
      for (let index = 0; index < misses; index++) addMiss(dice.chance(0.5) ? "home" : "away", between());
      if (dice.chance(0.24)) addLoss(dice.chance(0.5) ? "home" : "away", between());
      if (dice.chance(0.15)) {
        const [fouling, then] = [other(side), between()];
        const player = foulBy(fouling, then);
        if (player !== undefined) add({ at: then, side: fouling, kind: PlayKind.foul, player, value: 0 });
      }
      const player = who(side, at, scorers[side]);
      const isHelped = dice.chance(0.6);
      const helper = !isHelped
        ? undefined
        : value === 1
          ? foulBy(other(side), at)
          : who(side, at, helpers, player);
      add({ at, side, kind: PlayKind.basket, player, value, helper });
      before = at;
    }

    function addMiss(side: Side, at: number): void {
      const value = dice.pick([1, 2, 2, 2, 2, 3, 3, 3, 3]);
      const taker = dice.chance(0.24) ? side : other(side);
      add({
        ...{ at, side, kind: PlayKind.miss, player: who(side, at, scorers[side]), value },
        helper: value === 2 && dice.chance(0.2) ? who(other(side), at, blockers) : undefined,
        rebound: dice.chance(0.92) ? { side: taker, player: who(taker, at, rebounders) } : undefined,
      });
    }
    function addLoss(side: Side, at: number): void {
      const player = who(side, at, everybody);
      if (dice.chance(0.45)) add({ at, side, kind: PlayKind.turnover, player, value: 0 });
      else {
        const thief = who(other(side), at, everybody);
        add({ at, side: other(side), kind: PlayKind.steal, player: thief, value: 0, helper: player });
      }
    }
  });
  return plays.sort((a, b) => a.at - b.at);
}
