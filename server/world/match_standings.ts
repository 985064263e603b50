import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import type { FootballCourse } from "./football.ts";
import { footballLeagues, isBig, type League, type Team } from "./leagues.ts";
import type { Match } from "./match.ts";
import { stepOn } from "./season_days.ts";
import { standingsOf } from "./standings.ts";
import { footballRowMembers } from "./tables.ts";

type FootballMatch = Match<FootballCourse>;
type FootballCalendar = Calendar<FootballCourse>;

/** As the protocol numbers them: all matches, those at home and those away. */
const tables = [{ type: 1 }, { type: 3, ground: "home" }, { type: 4, ground: "away" }] as const;

/** The tables in which the teams of a match stand: those of their leagues and of the cup in which they play. */
export function matchStandings(match: FootballMatch, now: number, calendar: FootballCalendar) {
  const { home, away } = match;
  const rowsIn = (league: League | undefined, team: Team) =>
    league ? tableRows(match, league, team, now, calendar) : [];
  const [homeLeague, guestLeague] = [home, away].map((team) => rowsIn(followedLeagueOf(team), team));
  const [homeCup, guestCup] = [home, away].map((team) => rowsIn(cupOf(match, team), team));
  return {
    standingList1: homeLeague,
    standingList2: home.league === away.league ? [] : guestLeague,
    standingCupList1: homeCup,
    standingCupList2: isSameTable(homeCup!, guestCup!) ? [] : guestCup,
  };
}

/** Nobody keeps the tables of the small leagues. */
const followedLeagueOf = ({ league }: Team) => (isBig(league) ? league : undefined);

const cupOf = ({ league }: FootballMatch, team: Team) =>
  league.cup ? league : footballLeagues.find(({ cup, teams }) => cup && teams.includes(team));

type Row = ReturnType<typeof tableRows>[number];

const isSameTable = (one: Row[], other: Row[]) =>
  one[0]?.leagueId === other[0]?.leagueId && one[0]?.groupCn === other[0]?.groupCn;

/** All rows of the table in which a team stands. */
function tableRows(
  { home, away }: FootballMatch,
  league: League,
  team: Team,
  now: number,
  calendar: FootballCalendar,
) {
  const { season } = stepOn(league, dayOf(now));
  return tables.flatMap(({ type, ...of }) => {
    const standings = standingsOf(calendar, league, season, now, "ground" in of ? of.ground : undefined);
    const own = standings.find(({ rows }) => rows.some((row) => row.team === team));
    return (own?.rows ?? []).map((row, index) => ({
      type,
      leagueId: league.id,
      leagueName: league.name,
      groupCn: standings.length > 1 ? `${own!.name}组` : undefined,
      tag: row.team === home ? 1 : row.team === away ? 2 : undefined,
      ...footballRowMembers(row, index),
    }));
  });
}
