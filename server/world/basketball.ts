import type { Sport } from "./calendar.ts";
import type { Dice } from "./dice.ts";
import { authors } from "./experts.ts";
import { basketballLeagues, type Team } from "./leagues.ts";
import { type Course, type Fixture, inARow, type Period, periodAt, shareOf } from "./match.ts";

/** Minutes of play in a quarter; the clock stops so often that one takes about twice as long. */
export const quarterMinutes = 12;

export interface BasketballCourse extends Course {
  /** Points of the four quarters and, after a draw, of the overtime. */
  points: { home: number[]; away: number[] };
  /** The lines that were offered before the match. */
  spread: string;
  total: string;
}

export const basketball: Sport<BasketballCourse> = {
  leagues: basketballLeagues,
  stepDays: 2,
  firstLotteryNumber: 301,
  firstMatchNumber: 3001,
  hosts: authors.filter(({ sport }) => sport === 2),
  calledOff: [{ status: 13, show: "延期" }],
  play,
};

function play({ home, away }: Fixture, dice: Dice): BasketballCourse {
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
  const quarters = (team: Team) => [1, 2, 3, 4].map(() => dice.int(20, 34) - Math.floor(team.rank / 3));
  const points = { home: quarters(home), away: quarters(away) };
  const hasOvertime = sum(points.home) === sum(points.away);
  if (hasOvertime) {
    points.home.push(dice.int(9, 12));
    points.away.push(dice.int(4, 8));
  }
  return {
    periods: hasOvertime ? periods : periods.slice(0, 7),
    points,
    final: { home: sum(points.home), away: sum(points.away) },
    spread: `${Math.round((home.rank - away.rank) / 2) - 2}.5`,
    total: `${dice.int(195, 235)}.5`,
  };
}

export const sum = (values: readonly number[]): number => values.reduce((total, value) => total + value, 0);

/** Points of one side in each quarter that has begun. */
export function pointsBy(
  { periods, points }: BasketballCourse,
  side: "home" | "away",
  minutes: number,
): number[] {
  return points[side].flatMap((count, quarter) => {
    const period = periods[quarter * 2]!;
    return minutes < period.start ? [] : Math.floor(count * shareOf(period, minutes));
  });
}

/** The quarters and the overtime, as far as they have begun. */
export const playedBy = ({ periods }: BasketballCourse, minutes: number): Period[] =>
  periods.filter(({ start }, index) => index % 2 === 0 && start <= minutes);

/** The running quarter with its minute, or the break. */
export function basketballClock(course: BasketballCourse, minutes: number): string {
  const period = periodAt(course, minutes);
  const isPlayed = period.status % 2 === 0;
  return isPlayed
    ? `${period.name} ${Math.floor(shareOf(period, minutes) * quarterMinutes) + 1}`
    : period.name;
}
