/*
 * Gathers the record of both teams of a football match: their meetings, their recent matches and
 * their next ones. The calendar supplies the matches of a team between two days, take keeps the
 * first that qualify, and each becomes a row with the same common members. Rows of the past add
 * scores, cards, corners and how the betting lines turned out; rows to come add only the days that
 * remain.
 */
import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import { Dice } from "./dice.ts";
import { type FootballCourse, footballSide } from "./football.ts";
import type { Team } from "./leagues.ts";
import type { Match } from "./match.ts";

type FootballMatch = Match<FootballCourse>;
type FootballCalendar = Calendar<FootballCourse>;

const recentMatches = 24;
/** In days: so far back one looks for matches of two teams against each other. */
const memory = 550;
const nextMatches = 4;
const nextDays = 50;

/** How both teams of a match did before it, and whom they meet next. */
export function footballForm(match: FootballMatch, now: number, calendar: FootballCalendar) {
  const { home, away, league } = match;
  // Counts from the earlier of the match's day and today, less one. This keeps out the match
  // itself and whatever is played today: for a match on day 120 seen on day 100, the past ends
  // with day 99.
  const dayBefore = Math.min(dayOf(match.start), dayOf(now)) - 1;
  // Only the list of meetings sets a first day and an opponent; the recent matches of each team
  // are limited by their number alone.
  const past = (team: Team, first?: number, against?: Team) =>
    take(recentMatches, calendar.ofTeam(team, dayBefore, first, against), isPlayed).map((other) =>
      pastMembers(other, team),
    );
  // Matches of today that have already begun are dropped, as is the match whose page this is.
  const coming = (team: Team) =>
    take(
      nextMatches,
      calendar.ofTeam(team, dayOf(now), dayOf(now) + nextDays),
      (other) => other !== match && other.start > now,
    ).map((other) => comingMembers(other, now));
  return {
    homeId: home.id,
    guestId: away.id,
    leagueId: league.id,
    vsList: past(home, dayBefore - memory, away),
    homeVsList: past(home),
    guestVsList: past(away),
    homeMatchList: coming(home),
    guestMatchList: coming(away),
  };
}

/** The first so many that are wanted. */
export function take<T>(count: number, items: Iterable<T>, isWanted: (item: T) => boolean): T[] {
  const taken: T[] = [];
  // Stops as soon as enough are found, so the calendar need not produce more. The count must be at
  // least 1; if the items run out, the list is shorter.
  for (const item of items) {
    if (isWanted(item)) taken.push(item);
    if (taken.length === count) break;
  }
  return taken;
}

const isPlayed = ({ calledOff }: FootballMatch) => !calledOff;

const commonMembers = ({ id, league, time, home, away }: FootballMatch) => ({
  matchId: id,
  leagueId: league.id,
  leagueName: league.name,
  matchTime: time,
  homeId: home.id,
  homeName: home.name,
  guestId: away.id,
  guestName: away.name,
});

const comingMembers = (match: FootballMatch, now: number) => ({
  ...commonMembers(match),
  days: String(dayOf(match.start) - dayOf(now)),
});

/** What the protocol calls a victory, a draw and a defeat. */
const outcomeOf = (margin: number) => (margin > 0 ? 3 : margin === 0 ? 1 : 0);

interface Price {
  i: string;
  o: string;
}

/** A match of the past, as one of its teams sees it. */
function pastMembers(match: FootballMatch, team: Team) {
  const { course } = match;
  // Infinity as the minute takes in the whole course, since these matches are over.
  const [home, guest] = [true, false].map((isHome) => footballSide(course, isHome, Infinity)) as [
    ReturnType<typeof footballSide>,
    ReturnType<typeof footballSide>,
  ];
  const margin = home.score - guest.score;
  // Turns a margin of the home side into that of the team whose list this is.
  const view = team === match.home ? 1 : -1;
  const [result, goals, handicap] = course.odds;
  // Holds six prices: win, draw and defeat of the first set, then the same of the second.
  const prices: Price[] = JSON.parse(result!.o2);
  const [w1, d1, l1, w2, d2, l2] = prices.map(({ o }) => o);
  // Until the match begins a line may move by a quarter of a goal.
  const dice = new Dice(match.id, "lines");
  const moved = (line: string) => Number(line) + dice.pick([-0.25, 0, 0, 0.25]);
  const handicaps = [Number(handicap!.l), moved(handicap!.l!)] as const;
  const totals = [Number(goals!.l), moved(goals!.l!)] as const;
  // The line is added to the home margin before the view is applied. A 2-1 with a line of -0.5
  // leaves 0.5: 3 for the home team, 0 for the guests.
  const withHandicap = (line: number) => outcomeOf((margin + line) * view);
  // The total has no side, so the view plays no part: three goals against a line of 2.5 give 3,
  // against a line of 3 they give 1.
  const withTotal = (line: number) => outcomeOf(home.score + guest.score - line);
  return {
    ...commonMembers(match),
    homeScore: home.score,
    homeHalfScore: home.halfScore,
    homeRed: home.red,
    homeCorner: home.corners,
    guestScore: guest.score,
    guestHalfScore: guest.halfScore,
    guestRed: guest.red,
    guestCorner: guest.corners,
    win: outcomeOf(margin * view),
    ...{ odds1W: w1, odds1D: d1, odds1L: l1, odds1Win: outcomeOf(margin * view) },
    ...{ odds2W: w2, odds2D: d2, odds2L: l2, odds2Win: outcomeOf(margin * view) },
    ...{ ah1: String(handicaps[0]), ah1Win: withHandicap(handicaps[0]) },
    ...{ ah2: String(handicaps[1]), ah2Win: withHandicap(handicaps[1]) },
    ...{ sb1: String(totals[0]), sb1Win: withTotal(totals[0]) },
    ...{ sb2: String(totals[1]), sb2Win: withTotal(totals[1]) },
  };
}
