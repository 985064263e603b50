import type { Sport } from "./calendar.ts";
import type { Dice } from "./dice.ts";
import { authors } from "./experts.ts";
import { footballLeagues } from "./leagues.ts";
import { type Course, type Fixture, inARow, type Period, periodAt, shareOf } from "./match.ts";
import { offerOdds } from "./odds.ts";
import { squadOf } from "./squads.ts";

/** Codes of the protocol. Corners are only counted. */
export const EventKind = {
  corner: 0,
  goal: 1,
  red: 2,
  yellow: 3,
  penalty: 7,
  ownGoal: 8,
  secondYellow: 9,
  missedPenalty: 13,
};

const goals = [EventKind.goal, EventKind.penalty, EventKind.ownGoal];
const reds = [EventKind.red, EventKind.secondYellow];
const majorKinds = [...goals, ...reds, EventKind.missedPenalty];

const shootOuts = [
  { home: 4, away: 3 },
  { home: 4, away: 2 },
  { home: 3, away: 5 },
  { home: 1, away: 3 },
];

/** The minutes of play that a period covers; a later minute is stoppage time. */
const minutesOfPlay: Record<number, [from: number, to: number]> = { 2: [0, 45], 4: [45, 90], 5: [90, 120] };

export interface FootballEvent {
  kind: number;
  /** The side it counts for: an own goal belongs to the side that gains by it. */
  isHome: boolean;
  player: string;
  /** Minutes after the match's start. */
  at: number;
  /** The minute of play, such as "45+2". */
  minute: string;
}

export interface FootballCourse extends Course {
  /** Offered before the match. */
  odds: ReturnType<typeof offerOdds>;
  events: FootballEvent[];
}

export const football: Sport<FootballCourse> = {
  leagues: footballLeagues,
  stepDays: 3,
  firstLotteryNumber: 1,
  firstMatchNumber: 1,
  hosts: authors.filter(({ sport }) => sport === 1),
  calledOff: [
    { status: 8, show: "取消" },
    { status: 11, show: "延期" },
  ],
  play,
};

function play(fixture: Fixture, dice: Dice): FootballCourse {
  const periods = inARow(
    [2, "上半场", 45 + dice.int(1, 5)],
    [3, "中场", 15],
    [4, "下半场", 45 + dice.int(2, 8)],
    [5, "加时", 31],
    [6, "点球", 8],
  );
  const [firstHalf, , secondHalf, extraTime] = periods;
  const events: FootballEvent[] = [];
  for (const isHome of [true, false]) {
    for (const [kind, tries, probability] of chancesOf(fixture, isHome)) {
      for (let i = 0; i < tries; i++) {
        if (!dice.chance(probability)) continue;
        events.push(eventIn(dice.pick([firstHalf!, secondHalf!]), kind, isHome, fixture, dice));
      }
    }
  }
  const course: FootballCourse = {
    odds: offerOdds(fixture, dice),
    periods: periods.slice(0, 3),
    events,
    final: scoreOf(events),
  };
  const lead = fixture.tie?.lead;
  if (lead !== undefined && course.final.home + lead === course.final.away) {
    if (dice.chance(0.5)) {
      course.periods = periods.slice(0, 4);
      events.push(eventIn(extraTime!, EventKind.goal, dice.chance(0.5), fixture, dice));
      course.final = scoreOf(events);
    } else {
      course.periods = periods;
      course.shootOut = dice.pick(shootOuts);
    }
  }
  events.sort((a, b) => a.at - b.at);
  return course;
}

/** What may happen to a side in a match: how often at most, and how likely it is each time. */
function chancesOf(
  { home, away }: Fixture,
  isHome: boolean,
): [kind: number, tries: number, probability: number][] {
  const advantage = (isHome ? away.rank - home.rank : home.rank - away.rank) * 0.008;
  return [
    [EventKind.goal, 6, (isHome ? 0.25 : 0.2) + advantage],
    [EventKind.penalty, 1, 0.1],
    [EventKind.ownGoal, 1, 0.04],
    [EventKind.missedPenalty, 1, 0.04],
    [EventKind.yellow, 6, 0.3],
    [EventKind.secondYellow, 1, 0.03],
    [EventKind.red, 1, 0.04],
    [EventKind.corner, 12, 0.4],
  ];
}

function eventIn(
  period: Period,
  kind: number,
  isHome: boolean,
  { home, away }: Fixture,
  dice: Dice,
): FootballEvent {
  const at = period.start + dice.next() * (period.end - period.start);
  const team = isHome === (kind !== EventKind.ownGoal) ? home : away;
  return { kind, isHome, player: squadOf(team)[dice.int(1, 10)]!.name, at, minute: minuteOfPlay(period, at) };
}

function minuteOfPlay(period: Period, at: number): string {
  const [from, to] = minutesOfPlay[period.status]!;
  const minute = from + Math.floor(at - period.start) + 1;
  return minute > to ? `${to}+${minute - to}` : String(minute);
}

const scoreOf = (events: FootballEvent[]) => ({
  home: count(events, true, goals),
  away: count(events, false, goals),
});

function count(events: FootballEvent[], isHome: boolean, kinds: number[], from = 0, to = Infinity): number {
  let found = 0;
  for (const event of events) {
    if (event.isHome === isHome && event.at >= from && event.at < to && kinds.includes(event.kind)) found++;
  }
  return found;
}

/** The text of the running minute or period. */
export function footballClock(course: FootballCourse, minutes: number): string {
  const period = periodAt(course, minutes);
  return period.status === 2 || period.status === 4 ? minuteOfPlay(period, minutes) : period.name;
}

export const majorEventsBy = (course: FootballCourse, minutes: number): FootballEvent[] =>
  course.events.filter(({ at, kind }) => at < minutes && majorKinds.includes(kind));

/** What one side has reached some minutes after the start. The score of a part that hasn't come is missing. */
export function footballSide(
  { events, periods, shootOut }: FootballCourse,
  isHome: boolean,
  minutes: number,
) {
  const [firstHalf, , secondHalf, extraTime, penalties] = periods;
  const soFar = (kinds: number[], from = 0, to = Infinity) =>
    count(events, isHome, kinds, from, Math.min(to, minutes));
  const isShooting = penalties && shootOut && minutes >= penalties.start;
  return {
    score: soFar(goals, 0, secondHalf!.end),
    halfScore: minutes >= firstHalf!.end ? soFar(goals, 0, firstHalf!.end) : undefined,
    extraTimeScore: extraTime && minutes >= extraTime.start ? soFar(goals, extraTime.start) : undefined,
    shootOutScore: isShooting
      ? Math.floor(shootOut[isHome ? "home" : "away"] * shareOf(penalties, minutes))
      : undefined,
    red: soFar(reds),
    yellow: soFar([EventKind.yellow]),
    corners: soFar([EventKind.corner]),
  };
}
