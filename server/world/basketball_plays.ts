import { type BasketballCourse, basketsIn, playedBy, type Side } from "./basketball.ts";
import { Dice } from "./dice.ts";
import type { Match } from "./match.ts";

type BasketballMatch = Match<BasketballCourse>;

export const PlayKind = { basket: 0, miss: 1, steal: 2, turnover: 3, foul: 4 } as const;

/** Something that happens on the court. Players are told by their places in the squad. */
export interface Play {
  /** Minutes after the match's start. */
  at: number;
  quarter: number;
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

/** So many start, and so many play at all. */
export const starters = 5;
export const rotation = 10;
/** The first baskets, before anybody is changed. */
const openingBaskets = 6;
/** Nobody gets the foul that would send him off. */
const mostFouls = 4;

// How often each place of a squad (PG SG SF PF C, and once more for the bench) does something, in 20 times.
const scorers = placesOf(3, 4, 3, 2, 2, 2, 1, 1, 1, 1);
const helpers = placesOf(6, 3, 2, 1, 1, 3, 1, 1, 1, 1);
const rebounders = placesOf(2, 2, 3, 3, 4, 1, 1, 1, 1, 2);
const blockers = placesOf(0, 0, 2, 4, 6, 0, 1, 2, 2, 3);
const everybody = placesOf(3, 3, 3, 3, 2, 1, 1, 1, 2, 1);

function placesOf(...times: number[]): number[] {
  return times.flatMap((count, place) => Array.from({ length: count }, () => place));
}

const other = (side: Side): Side => (side === "home" ? "away" : "home");

/** The match that somebody has just looked at: its page and a season's statistics ask for both sides in a row. */
let latest: { match: BasketballMatch; plays: Play[] } | undefined;

/** Everything that happens in a match, in order: its baskets make its score. */
export function playsOf(match: BasketballMatch): Play[] {
  if (latest?.match !== match) latest = { match, plays: playThrough(match) };
  return latest.plays;
}

function playThrough({ course }: BasketballMatch): Play[] {
  const dice = new Dice(course.seed, "plays");
  const plays: Play[] = [];
  const fouls: Record<Side, number[]> = { home: [], away: [] };
  let baskets = 0;
  const who = (places: readonly number[], isNot?: number): number => {
    let place = dice.pick(places);
    if (baskets < openingBaskets) place %= starters;
    return place === isNot ? (place + 1) % starters : place;
  };
  const foulBy = (side: Side): number | undefined => {
    const player = who(everybody);
    const count = fouls[side][player] ?? 0;
    if (count >= mostFouls) return undefined;
    fouls[side][player] = count + 1;
    return player;
  };

  playedBy(course, Number.POSITIVE_INFINITY).forEach(({ start }, quarter) => {
    const inOrder = (["home", "away"] as const)
      .flatMap((side) => basketsIn(course, side, quarter).map((basket) => ({ ...basket, side })))
      .sort((a, b) => a.at - b.at);
    let before = start;
    for (const { at, value, side } of inOrder) {
      const between = () => before + dice.next() * (at - before);
      const misses = dice.pick([0, 0, 0, 1, 1, 1, 1, 1, 1, 2]);
      for (let index = 0; index < misses; index++) {
        plays.push(missOf(dice.chance(0.5) ? "home" : "away", between()));
      }
      if (dice.chance(0.24)) plays.push(lossOf(dice.chance(0.5) ? "home" : "away", between()));
      if (dice.chance(0.15)) {
        const fouling = other(side);
        const player = foulBy(fouling);
        if (player !== undefined)
          plays.push({ at: between(), quarter, side: fouling, kind: PlayKind.foul, player, value: 0 });
      }
      const player = who(scorers);
      const helper =
        value === 1
          ? dice.chance(0.6)
            ? foulBy(other(side))
            : undefined
          : dice.chance(0.6)
            ? who(helpers, player)
            : undefined;
      plays.push({ at, quarter, side, kind: PlayKind.basket, player, value, helper });
      baskets++;
      before = at;
    }

    function missOf(side: Side, at: number): Play {
      const value = dice.pick([1, 2, 2, 2, 2, 3, 3, 3, 3]);
      const isOwnRebound = dice.chance(0.24);
      const taker = isOwnRebound ? side : other(side);
      return {
        ...{ at, quarter, side, kind: PlayKind.miss, player: who(scorers), value },
        helper: value === 2 && dice.chance(0.2) ? who(blockers) : undefined,
        rebound: dice.chance(0.92) ? { side: taker, player: who(rebounders) } : undefined,
      };
    }
    function lossOf(side: Side, at: number): Play {
      const player = who(everybody);
      if (dice.chance(0.45)) return { at, quarter, side, kind: PlayKind.turnover, player, value: 0 };
      return {
        ...{ at, quarter, side: other(side), kind: PlayKind.steal, player: who(everybody), value: 0 },
        helper: player,
      };
    }
  });
  return plays.sort((a, b) => a.at - b.at);
}
