import type { Expert } from "./experts.ts";
import type { League, Team } from "./leagues.ts";
import type { Pair } from "./season.ts";

export interface Fixture extends Pair {
  league: League;
  /** Epoch milliseconds. */
  start: number;
}

export interface Match<C extends Course = Course> extends Fixture {
  id: number;
  /** The start as the protocol writes it. */
  time: string;
  course: C;
  calledOff?: { status: number; show: string };
  /** Its numbers in the three lottery programmes. */
  lottery: { jc?: string; dc?: string; sfc?: string };
  /** How many experts write about it. */
  plans: number;
  intelligence: boolean;
  video: boolean;
  animation: boolean;
  neutralGround?: string;
  room?: { id: number; host: Expert };
  /** In the table of its league, as it stands now. */
  placeOf: (team: Team) => number;
  /** What a team has made of its last ten matches in its league. */
  recordOf: (team: Team) => TeamRecord;
}

/** Everything that will happen in a match; what has happened by now is read from it. */
export interface Course {
  periods: Period[];
  /** The score at the end, extra time included. */
  final: Score;
  /** Penalties that decided. */
  shootOut?: Score;
}

export interface TeamRecord {
  won: number;
  lost: number;
}

export interface Score {
  home: number;
  away: number;
}

/** A score as it stands in a sentence: at a plain hyphen a browser would begin a new line. */
export const scoreText = ({ home, away }: Score): string => `${home}\u2011${away}`;

/** `start` and `end` are minutes after the match's start, breaks and stoppage time included. */
export interface Period {
  status: number;
  name: string;
  start: number;
  end: number;
}

export function inARow(...periods: [status: number, name: string, minutes: number][]): Period[] {
  let end = 0;
  return periods.map(([status, name, minutes]) => {
    const start = end;
    end += minutes;
    return { status, name, start, end };
  });
}

/** When the plan at this place comes out: experts write in turn, from 30 to 8 hours before the match. */
export const publicationOf = ({ start, plans }: Match, index: number): number =>
  start - (30 - (22 * index) / plans) * 3_600_000;

export function publishedPlans(match: Match, now: number): number {
  let count = 0;
  while (count < match.plans && publicationOf(match, count) <= now) count++;
  return count;
}

/** Until three hours before its start nobody knows that a match won't be played. */
export const calledOffBy = ({ calledOff, start }: Match, now: number): Match["calledOff"] =>
  now < start - 3 * 3_600_000 ? undefined : calledOff;

export const minutesSinceStart = (match: Match, now: number): number => (now - match.start) / 60_000;

/** The minutes since the start of a match that is played; below 0 before it, and when it was called off. */
export const minutesOf = (match: Match, now: number): number =>
  match.calledOff ? -1 : minutesSinceStart(match, now);

export const endOf = ({ start, course }: Match): number => start + course.periods.at(-1)!.end * 60_000;

export function phaseOf(match: Match, now: number): "before" | "inPlay" | "over" {
  const minutes = minutesSinceStart(match, now);
  if (minutes < 0) return "before";
  return match.calledOff || minutes >= match.course.periods.at(-1)!.end ? "over" : "inPlay";
}

/** The period that runs, or the last one when the match is over. */
export function periodAt({ periods }: Course, minutes: number): Period {
  return periods.find(({ end }) => minutes < end) ?? periods.at(-1)!;
}

/** How much of a period has gone by, from 0 to 1. */
export const shareOf = ({ start, end }: Period, minutes: number): number =>
  Math.min(1, (minutes - start) / (end - start));
