/*
 * Turns a match and a moment into one row of a football or basketball list. `stateAt` comes first
 * and decides between called off, not begun, running and finished; its `hasScore` and `isRunning`
 * then rule which other members get a value. Scores, cards and events are read from the course
 * only up to the given moment, so nothing that is still to happen shows. Both kinds of row end
 * with the same common members. No state is kept, so the same match can be asked for at any time
 * and in any order.
 */
import { type BasketballCourse, basketballClock, pointsBy, sum } from "./basketball.ts";
import {
  type FootballCourse,
  type FootballEvent,
  footballClock,
  footballSide,
  majorEventsBy,
} from "./football.ts";
import type { Team } from "./leagues.ts";
import {
  type Course,
  calledOffBy,
  type Match,
  minutesSinceStart,
  periodAt,
  phaseOf,
  publishedPlans,
} from "./match.ts";
import { logoOf, picturePaths, portraitOf } from "./pictures.ts";

// A member without a value is left out of the reply. The common members come last: an object that begins with a spread
// takes fifty times as long to build, and a day may have 2,000 matches.

/** One match of a football list. */
export function footballRow(match: Match<FootballCourse>, now: number, extraScore = 0) {
  const { home, away, course, lottery, neutralGround } = match;
  const minutes = minutesSinceStart(match, now);
  // A finished football match has status 7, a basketball match 10. While a match runs, the status
  // comes from its period instead.
  const state = stateAt(match, now, 7, footballClock);
  // Undefined rather than zeros before the start and for a match called off, so that the score
  // members drop out of the reply instead of showing 0:0.
  const homeSide = state.hasScore ? footballSide(course, true, minutes) : undefined;
  const guestSide = state.hasScore ? footballSide(course, false, minutes) : undefined;
  // `extraScore` is added to the main score of both sides alike, not to the half-time, extra-time
  // or shoot-out scores. Events and rooms fall back to an empty list, not to undefined, so these
  // members stay in the reply. Yes-or-no members are sent as 1 or 0.
  return {
    status: String(state.status),
    show: state.show,
    homeName: home.name,
    homeLogo: logoOf(home),
    homeRanking: rankingIn(match, home),
    homeScore90: homeSide && homeSide.score + extraScore,
    homeScoreHalf: homeSide?.halfScore,
    homeScoreOt: homeSide?.extraTimeScore,
    homeScorePk: homeSide?.shootOutScore,
    homeRed: homeSide?.red,
    homeYellow: homeSide?.yellow,
    homeCorner: homeSide?.corners,
    guestName: away.name,
    guestLogo: logoOf(away),
    guestRanking: rankingIn(match, away),
    guestScore90: guestSide && guestSide.score + extraScore,
    guestScoreHalf: guestSide?.halfScore,
    guestScoreOt: guestSide?.extraTimeScore,
    guestScorePk: guestSide?.shootOutScore,
    guestRed: guestSide?.red,
    guestYellow: guestSide?.yellow,
    guestCorner: guestSide?.corners,
    // Line-ups come out an hour before the start.
    lineup: Number(match.league.level1 && minutes > -60),
    neutrality: Number(neutralGround !== undefined),
    locationCn: neutralGround,
    dhUrl: match.animation ? picturePaths.animation : undefined,
    jcMatchNo: lottery.jc,
    dcMatchNo: lottery.dc,
    sfcMatchNo: lottery.sfc,
    oddsList: lottery.jc && state.status === 1 ? course.odds : [],
    majorEventList: state.hasScore ? majorEventsBy(course, minutes).map(eventMembers) : [],
    roomList: roomsOn(match, state.isRunning),
    ...commonMembers(match, now),
  };
}

/** One match of a basketball list. */
export function basketballRow(match: Match<BasketballCourse>, now: number, extraScore = 0) {
  const { home, away, course } = match;
  const minutes = minutesSinceStart(match, now);
  const state = stateAt(match, now, 10, basketballClock);
  // One number for each quarter in order, with overtime at index 4.
  const homePoints = state.hasScore ? pointsBy(course, "home", minutes) : [];
  const awayPoints = state.hasScore ? pointsBy(course, "away", minutes) : [];
  // The test for `hasScore` is needed because the sum of an empty list would show a score before
  // the match has begun. `extraScore` goes only into this total, so with a value other than 0 the
  // quarters no longer add up to it.
  const total = (points: number[]) => (state.hasScore ? String(sum(points) + extraScore) : undefined);
  // A quarter without a number is left out, while overtime is always sent, as "0" if there was
  // none. The recent record takes the place of the score and goes when the score appears.
  return {
    statusId: state.status,
    show: state.show,
    color: state.isRunning ? "#E03E4E" : "#AAAAAA",
    homeName: home.name,
    homePosition: rankingIn(match, home),
    homeScore: total(homePoints),
    homeInfoRecentRecord: state.hasScore ? undefined : recentRecord(match, home),
    awayName: away.name,
    awayPosition: rankingIn(match, away),
    awayScore: total(awayPoints),
    awayInfoRecentRecord: state.hasScore ? undefined : recentRecord(match, away),
    appMatchScore: {
      homeOne: homePoints[0]?.toString(),
      homeTwo: homePoints[1]?.toString(),
      homeThree: homePoints[2]?.toString(),
      homeFour: homePoints[3]?.toString(),
      homeOt: String(homePoints[4] ?? 0),
      awayOne: awayPoints[0]?.toString(),
      awayTwo: awayPoints[1]?.toString(),
      awayThree: awayPoints[2]?.toString(),
      awayFour: awayPoints[3]?.toString(),
      awayOt: String(awayPoints[4] ?? 0),
    },
    matchPursueScore: course.spread,
    matchScore: course.total,
    jcNo: match.lottery.jc,
    ...commonMembers(match, now),
  };
}

function commonMembers(match: Match, now: number) {
  const { id, league, time, intelligence, video } = match;
  // Counts the plans that are out by now, not all that will come. With 11 plans, the one at index
  // i comes out 30 - 2i hours before the start, so 20 hours before it indexes 0 to 5 are out and
  // the count is 6.
  const plans = publishedPlans(match, now);
  return {
    id,
    leagueId: league.id,
    leagueName: league.name,
    leagueColor: league.color,
    matchTime: time,
    planCnt: plans,
    planCntShow: `${plans}方案`,
    intelligence: Number(intelligence),
    video: Number(video),
  };
}

/** What a match shows as its state. */
function stateAt<C extends Course>(
  match: Match<C>,
  now: number,
  finished: number,
  clock: (course: C, minutes: number) => string,
) {
  const { course } = match;
  const calledOff = calledOffBy(match, now);
  // This must come before the phase: `phaseOf` calls such a match "over" once its start has
  // passed, and it would show a final score. More than three hours before the start `calledOffBy`
  // gives nothing, and the match looks like one still to be played.
  if (calledOff) return { ...calledOff, hasScore: false, isRunning: false };
  const phase = phaseOf(match, now);
  if (phase === "before") return { status: 1, show: "未", hasScore: false, isRunning: false };
  if (phase === "over") return { status: finished, show: "完", hasScore: true, isRunning: false };
  const minutes = minutesSinceStart(match, now);
  // A period ends just before its `end`: if the first half ends at 47, minute 47 already belongs
  // to the break. The clock gets the same minutes, so text and status agree.
  const { status } = periodAt(course, minutes);
  return { status, show: clock(course, minutes), hasScore: true, isRunning: true };
}

/**
 * With an own goal `isHome` is the side that gains the goal, while the name is that of a player of
 * the other side.
 */
const eventMembers = ({ isHome, kind, player, minute }: FootballEvent) => ({
  isHome: Number(isHome),
  kind,
  name: player,
  time: minute,
});

/** The live rooms of experts who comment on the match. */
const roomsOn = ({ room, calledOff }: Match, isRunning: boolean) =>
  room && !calledOff
    ? [
        {
          id: room.id,
          status: Number(isRunning),
          expertId: room.host.id,
          expertName: room.host.name,
          expertLogo: portraitOf(room.host),
        },
      ]
    : [];

/** In a cup the ranking names the league that it comes from. */
const rankingIn = ({ league, placeOf }: Match, team: Team) =>
  team.league === league ? String(placeOf(team)) : `${team.league.name}${placeOf(team)}`;

/** Shown until the match begins. */
function recentRecord({ recordOf }: Match, team: Team): string {
  // Seven wins and three defeats give "7胜3负". A match that was called off has no score, so it goes
  // on showing this.
  const { won, lost } = recordOf(team);
  return `${won}胜${lost}负`;
}
