import type { Sport } from "./calendar.ts";
import type { Dice } from "./dice.ts";
import { hostsOf } from "./experts.ts";
import { footballLeagues } from "./leagues.ts";
import { type Course, type Fixture, inARow, type Period, periodAt, shareOf } from "./match.ts";
import { goalChances, offerOdds, scoringOf } from "./odds.ts";
import { type Player, squadOf } from "./squads.ts";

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
export const isGoal = ({ kind }: FootballEvent): boolean => goals.includes(kind);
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
  firstLotteryNumber: 1,
  firstMatchNumber: 1,
  hosts: hostsOf(1),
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
        events.push(eventIn(dice.pick([firstHalf!, secondHalf!]), kind, isHome, dice));
      }
    }
  }
  const course: FootballCourse = {
    odds: offerOdds(fixture, dice),
    periods: periods.slice(0, 3),
    events: castPlayers(events, fixture, dice),
    final: scoreOf(events),
  };
  const lead = fixture.tie?.lead;
  if (lead !== undefined && course.final.home + lead === course.final.away) {
    if (dice.chance(0.5)) {
      course.periods = periods.slice(0, 4);
      events.push(eventIn(extraTime!, EventKind.goal, dice.chance(0.5), dice));
      course.events = castPlayers(events, fixture, dice);
      course.final = scoreOf(course.events);
    } else {
      course.periods = periods;
      course.shootOut = dice.pick(shootOuts);
    }
  }
  return course;
}

/** What may happen to a side in a match: how often at most, and how likely it is each time. */
function chancesOf(fixture: Fixture, isHome: boolean): [kind: number, tries: number, probability: number][] {
  return [
    [EventKind.goal, goalChances.tries, scoringOf(fixture, isHome)],
    [EventKind.penalty, 1, goalChances.penalty],
    [EventKind.ownGoal, 1, goalChances.ownGoal],
    [EventKind.missedPenalty, 1, 0.04],
    [EventKind.yellow, 6, 0.3],
    [EventKind.secondYellow, 1, 0.05],
    [EventKind.red, 1, 0.04],
    [EventKind.corner, 12, 0.4],
  ];
}

/** An event of which it isn't known yet who does it. */
function eventIn(period: Period, kind: number, isHome: boolean, dice: Dice): FootballEvent {
  const at = period.start + dice.next() * (period.end - period.start);
  return { kind, isHome, player: "", at, minute: minuteOfPlay(period, at) };
}

// Places in the squad: who stands further in front does it more often, or less.
const inFront = [2, 3, 5, 6, 6, 7, 7, 8, 8, 8, 9, 9, 9, 9, 10, 10, 10];
const atTheBack = [1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 6, 6, 7, 8, 9, 10];
const ofDefenders = [EventKind.ownGoal, EventKind.yellow, EventKind.red, EventKind.secondYellow];

/** Puts the events in order and names their players. Who has been sent off does nothing more. */
function castPlayers(events: FootballEvent[], { home, away }: Fixture, dice: Dice): FootballEvent[] {
  const booked: Player[] = [];
  const gone: Player[] = [];
  events.sort((a, b) => a.at - b.at);
  for (const event of events) {
    const { isHome, kind } = event;
    const squad = squadOf(isHome === (kind !== EventKind.ownGoal) ? home : away);
    const places = ofDefenders.includes(kind) ? atTheBack : inFront;
    const isBooking = kind === EventKind.yellow;
    let next = dice.int(0, places.length - 1);
    let player = squad[places[next]!]!;
    while (gone.includes(player) || (isBooking && booked.includes(player))) {
      next = (next + 1) % places.length;
      player = squad[places[next]!]!;
    }
    event.player = player.name;
    if (reds.includes(kind)) {
      gone.push(player);
      // Without a first yellow card it can't have been the second.
      event.kind = booked.includes(player) ? EventKind.secondYellow : EventKind.red;
    }
    if (isBooking) booked.push(player);
  }
  return events;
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
