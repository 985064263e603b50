/*
 * Works out who starts, who is missing, who comes on and how players are rated in a football
 * match, and packs it into the members of a reply. Nothing is stored here: each call draws again
 * from Dice keyed by ids, so separate calls agree only if the same keys give the same throws in
 * the same order. `footballLineup` has `sideMembers` build each side, for this match and for the
 * teams' earlier ones. The place in the squad decides the role: 0 to 10 start, the others sit on
 * the bench.
 */
import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import { Dice } from "./dice.ts";
import { EventKind, type FootballCourse, type FootballEvent } from "./football.ts";
import type { Team } from "./leagues.ts";
import { type Match, minutesOf } from "./match.ts";
import { portraitOf } from "./pictures.ts";
import { coachOf, formationOf, type Player, positionNames, squadOf } from "./squads.ts";

type FootballMatch = Match<FootballCourse>;

/** Line-ups come out so many minutes before the start. */
const publishedBefore = 60;

/**
 * Own goals are left out, so they don't raise the rating of the player who scored them.
 */
const goals = [EventKind.goal, EventKind.penalty];

// The places in a squad from which players come on, those whom they replace, in which minutes of the second half, and
// those who may be missing.
const changes = [
  { on: [15, 17], off: [5, 7], minutes: [1, 20] },
  { on: [19, 20], off: [8, 10], minutes: [21, 33] },
  { on: [12, 13], off: [1, 4], minutes: [34, 43] },
] satisfies Record<string, [number, number]>[];
/**
 * None of these places is below 11 or within an `on` range above, so a missing player neither
 * starts nor comes on.
 */
const oftenMissing = [14, 18, 21, 22];

const absences = [
  { kind: 1, reason: "膝盖受伤" },
  { kind: 1, reason: "肌肉拉伤" },
  { kind: 2, reason: "脚踝扭伤" },
  { kind: 3, reason: "累计黄牌停赛" },
];

/** Who did it: an own goal counts for the other side. */
export function playerIn({ home, away }: FootballMatch, { isHome, kind, player }: FootballEvent): Player {
  // `isHome` tells which side an event counts for. With an own goal that counts for the home side,
  // true === false gives false, and the player is looked up in the away squad.
  const team = isHome === (kind !== EventKind.ownGoal) ? home : away;
  // Events carry only a name, so names have to be unique within a squad.
  return squadOf(team).find(({ name }) => name === player)!;
}

/** Nobody who goes off does anything later. */
export function substitutionsOf(match: FootballMatch, team: Team) {
  const dice = new Dice(match.id, team.id, "substitutions");
  // Times in a course include breaks and stoppage time, so the second half can't be taken to begin
  // at 45; its period tells when it does.
  const { start } = match.course.periods.find(({ status }) => status === 4)!;
  const squad = squadOf(team);
  return changes.flatMap(({ on, off, minutes }) => {
    const minute = dice.int(...minutes);
    // Half a minute back puts the change inside its minute. If the second half starts at 62 and
    // the throw is 12, the change comes at 73.5 and is shown as "57".
    const at = start + minute - 0.5;
    // Whoever still has an event at or after the change must stay on. Someone sent off counts as
    // busy whenever it happened, since he can't be replaced.
    const busy = match.course.events
      .filter(
        (event) => event.at >= at || event.kind === EventKind.red || event.kind === EventKind.secondYellow,
      )
      .map((event) => playerIn(match, event));
    const tired = squad.slice(off[0], off[1] + 1).filter((player) => !busy.includes(player));
    const player = squad[dice.int(...on)]!;
    // When all candidates are busy, the empty list vanishes in `flatMap` and the team makes one
    // change fewer.
    return tired.length > 0 ? [{ at, minute: String(45 + minute), on: player, off: dice.pick(tired) }] : [];
  });
}

/** The line-ups of a match, and those of the last match that each team played. */
export function footballLineup(match: FootballMatch, now: number, calendar: Calendar<FootballCourse>) {
  const before = (team: Team) => {
    // The search begins on the day before, so that it can't find this match itself, and goes back
    // 40 days at most. Without a match in that time the value is undefined.
    const day = dayOf(match.start) - 1;
    return calendar.ofTeam(team, day, day - 40).next().value;
  };
  // The sides keep the labels of the present match: "home" in `prevMessage` is today's home team,
  // even if it played away then.
  const [homeBefore, guestBefore] = [before(match.home), before(match.away)];
  const { level1 } = match.league;
  return {
    ...sideMembers("home", match, match.home, now),
    ...sideMembers("guest", match, match.away, now),
    prevMessage:
      level1 && homeBefore && guestBefore
        ? {
            ...sideMembers("home", homeBefore, match.home, now),
            ...sideMembers("guest", guestBefore, match.away, now),
          }
        : undefined,
  };
}

function sideMembers(side: "home" | "guest", match: FootballMatch, team: Team, now: number) {
  const absent = absentFrom(match, team);
  const members = { [`${side}Name`]: team.name, [`${side}Suspend`]: absent.map(absentMembers) };
  // Absences are told at any time, but the line-up only in a first-level league and from an hour
  // before the start. An earlier match is held to its own league's level here.
  if (!match.league.level1 || now < match.start - publishedBefore * 60_000) return members;
  const squad = squadOf(team);
  const starters = squad.slice(0, 11);
  // Players are compared by identity, here and in the rating, so `squadOf` has to hand out the
  // same objects on each call.
  const bench = squad.slice(11).filter((player) => !absent.some((missing) => missing.player === player));
  const total = (values: number[]) => values.reduce((sum, value) => sum + value, 0);
  const told = (player: Player) => playerMembers(player, ratingOf(match, team, player, now));
  return {
    ...members,
    [`${side}CoachName`]: coachOf(team),
    [`${side}Array`]: formationOf(team),
    [`${side}AverageAge`]: Math.round((total(starters.map(({ age }) => age)) / 11) * 10) / 10,
    [`${side}SumWorth`]: String(total(starters.map(({ worth }) => worth))),
    [`${side}Lineup`]: starters.map(told),
    [`${side}Backup`]: bench.map(told),
  };
}

/**
 * Places are shuffled first and then cut off, so nobody can be missing twice, as could happen if
 * each were thrown separately.
 */
export function absentFrom({ id }: FootballMatch, team: Team) {
  const dice = new Dice(id, team.id, "absent");
  return dice
    .shuffle(oftenMissing)
    .slice(0, dice.int(0, 3))
    .map((place) => ({ player: squadOf(team)[place]!, ...dice.pick(absences) }));
}

const commonMembers = (player: Player) => ({
  playerId: String(player.id),
  number: String(player.number),
  position: positionNames[player.position],
});

const playerMembers = (player: Player, rating?: string) => ({
  ...commonMembers(player),
  nameCn: player.name,
  playerLogo: portraitOf(player),
  positionName: positionNames[player.position],
  rating,
});

const absentMembers = ({ player, kind, reason }: ReturnType<typeof absentFrom>[number]) => ({
  ...commonMembers(player),
  nameChs: player.name,
  photo: portraitOf(player),
  kind,
  reason,
});

/** Of those who have played: it rises with goals and falls with cards. */
function ratingOf(match: FootballMatch, team: Team, player: Player, now: number): string | undefined {
  // For a match that was called off this is -1, so nobody gets a rating.
  const minutes = minutesOf(match, now);
  const came = substitutionsOf(match, team).find(({ on }) => on === player);
  // A starter who has gone off still counts here and keeps his rating; a substitute gets one only
  // once he has come on.
  const isPlaying = came ? came.at <= minutes : squadOf(team).indexOf(player) < 11;
  if (minutes < 10 || !isPlaying) return undefined;
  const own = match.course.events.filter((event) => event.at <= minutes && playerIn(match, event) === player);
  const scored = own.filter(({ kind }) => goals.includes(kind)).length;
  const booked = own.filter(({ kind }) => kind === EventKind.yellow || kind === EventKind.red).length;
  // A throw of 68 with two goals and one yellow card gives 6.8 + 1.8 - 0.4 = 8.2. With 74 and
  // three goals it would be 10.1, which the next line cuts to 10.0.
  const rating = new Dice(match.id, player.id, "rating").int(60, 74) / 10 + scored * 0.9 - booked * 0.4;
  return Math.min(10, rating).toFixed(1);
}
