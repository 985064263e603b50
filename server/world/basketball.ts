import type { Sport } from "./calendar.ts";
import { Dice } from "./dice.ts";
import { hostsOf } from "./experts.ts";
import { basketballLeagues, type League, type Team } from "./leagues.ts";
import { type Course, type Fixture, inARow, type Period, periodAt, shareOf } from "./match.ts";
import { remember } from "./remember.ts";

export type Side = "home" | "away";

export interface BasketballCourse extends Course {
  /** Minutes of play in a quarter; the clock stops so often that one takes about twice as long. */
  quarterMinutes: number;
  /** Points of the four quarters and, after a draw, of the overtime. */
  points: Record<Side, number[]>;
  /** What the single baskets follow from. */
  seed: number;
  /** The lines that were offered before the match. */
  spread: string;
  total: string;
}

export const basketball: Sport<BasketballCourse> = {
  leagues: basketballLeagues,
  firstLotteryNumber: 301,
  firstMatchNumber: 3001,
  hosts: hostsOf(2),
  calledOff: [{ status: 13, show: "延期" }],
  play,
};

/** Minutes of a quarter, and the points that a team makes in one. */
const quarters: Record<string, [minutes: number, points: number]> = {
  NBA: [12, 28],
  CBA: [12, 26],
  菲篮联: [12, 25],
  WCBA: [10, 19],
};
export const quarterIn = ({ name }: League) => quarters[name] ?? [10, 21];
const overtimeMinutes = 5;

/** By how many points a quarter the best team of a league is above the average. */
const bestEdge = 1.3;
const homeEdge = 0.7;

const edgeOf = ({ rank, league }: Team): number =>
  bestEdge * (1 - (2 * (rank - 1)) / (league.teams.length - 1));

/** By how many points the home team is expected to win. */
export const expectedLead = ({ home, away }: Pick<Fixture, "home" | "away">): number =>
  4 * (edgeOf(home) - edgeOf(away) + homeEdge);

function play({ home, away, league }: Fixture, dice: Dice): BasketballCourse {
  const periods = inARow(
    [2, "第一节", 24],
    [3, "第一节完", 2],
    [4, "第二节", 24],
    [5, "中场", 15],
    [6, "第三节", 24],
    [7, "第三节完", 2],
    [8, "第四节", 24],
    [9, "第四节完", 2],
    [9, "加时", 12],
  );
  const [quarterMinutes, usual] = quarterIn(league);
  const pointsOf = (edge: number) =>
    [1, 2, 3, 4].map(() => Math.round(usual + edge) + dice.int(-5, 5) + dice.int(-4, 4));
  const points = { home: pointsOf(edgeOf(home) + homeEdge), away: pointsOf(edgeOf(away)) };
  const hasOvertime = sum(points.home) === sum(points.away);
  if (hasOvertime) {
    const [more, less] = [dice.int(10, 14), dice.int(5, 9)];
    const homeWins = dice.chance(0.5);
    points.home.push(homeWins ? more : less);
    points.away.push(homeWins ? less : more);
  }
  return {
    periods: hasOvertime ? periods : periods.slice(0, 7),
    quarterMinutes,
    points,
    seed: dice.int(0, 1e9),
    final: { home: sum(points.home), away: sum(points.away) },
    spread: String(Math.round(-expectedLead({ home, away })) + 0.5),
    total: String(8 * usual + dice.int(-6, 6) + 0.5),
  };
}

export const sum = (values: readonly number[]): number => values.reduce((total, value) => total + value, 0);

export interface Basket {
  /** Minutes after the match's start. */
  at: number;
  /** A free throw counts one. */
  value: number;
}

const known = new WeakMap<number[], Map<number, Basket[]>>();

/** The baskets of one side in a quarter, the first one first. */
export function basketsIn(
  { periods, points, seed }: BasketballCourse,
  side: Side,
  quarter: number,
): Basket[] {
  const quarters = remember(known, points[side], () => new Map());
  return remember(quarters, quarter, () =>
    throwBaskets(periods[quarter * 2]!, points[side][quarter]!, new Dice(seed, side, quarter)),
  );
}

function throwBaskets({ start, end }: Period, points: number, dice: Dice): Basket[] {
  const values: number[] = [];
  for (let left = points; left > 0; left -= values.at(-1)!) {
    values.push(Math.min(left, dice.pick([1, 1, 2, 2, 2, 2, 3, 3])));
  }
  return values.map((value, index) => ({
    value,
    at: start + ((index + dice.next()) / values.length) * (end - start),
  }));
}

/** Points of one side in each quarter that has begun. */
export function pointsBy(course: BasketballCourse, side: Side, minutes: number): number[] {
  const { periods, points } = course;
  const begun: number[] = [];
  for (const [quarter, count] of points[side].entries()) {
    const { start, end } = periods[quarter * 2]!;
    if (minutes < start) break;
    let made = minutes < end ? 0 : count;
    if (minutes < end) {
      for (const { at, value } of basketsIn(course, side, quarter)) if (at <= minutes) made += value;
    }
    begun.push(made);
  }
  return begun;
}

/** The quarters and the overtime, as far as they have begun. */
export const playedBy = ({ periods }: BasketballCourse, minutes: number): Period[] =>
  periods.filter(({ start }, index) => index % 2 === 0 && start <= minutes);

/** Minutes of play in a period. */
export const minutesIn = ({ quarterMinutes }: BasketballCourse, { name }: Period): number =>
  name === "加时" ? overtimeMinutes : quarterMinutes;

/** The running quarter with its minute, or the break. */
export function basketballClock(course: BasketballCourse, minutes: number): string {
  const period = periodAt(course, minutes);
  const isPlayed = period.status % 2 === 0;
  return isPlayed
    ? `${period.name} ${Math.floor(shareOf(period, minutes) * course.quarterMinutes) + 1}`
    : period.name;
}
