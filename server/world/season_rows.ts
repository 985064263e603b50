import type { BasketballCourse } from "./basketball.ts";
import type { FootballCourse } from "./football.ts";
import type { Match } from "./match.ts";
import { basketballRow, footballRow } from "./match_rows.ts";
import { logoOf } from "./pictures.ts";
import { isKnown } from "./season.ts";
import { sideOf } from "./season_ties.ts";

/** A match as the schedule and the tree of a competition show it: with the same time, state and score as any list. */
export function footballSeasonRow(match: Match<FootballCourse>, now: number) {
  const row = footballRow(match, now);
  return {
    matchId: isKnown(match, now) ? match.id : 0,
    matchTime: row.matchTime,
    leagueId: row.leagueId,
    leagueName: row.leagueName,
    leagueColor: row.leagueColor,
    round: match.round,
    grouping: match.group ?? match.round,
    status: Number(row.status),
    ...sideMembers(match, "home", "home", now),
    homeScoreHalf: row.homeScoreHalf,
    homeScore90: row.homeScore90,
    homeScoreOt: row.homeScoreOt,
    homeScorePk: row.homeScorePk,
    ...sideMembers(match, "away", "guest", now),
    guestScoreHalf: row.guestScoreHalf,
    guestScore90: row.guestScore90,
    guestScoreOt: row.guestScoreOt,
    guestScorePk: row.guestScorePk,
  };
}

export function basketballSeasonRow(match: Match<BasketballCourse>, now: number) {
  const row = basketballRow(match, now);
  return {
    id: match.id,
    matchTime: row.matchTime.slice(0, 16),
    statusId: row.statusId,
    homeName: match.home.name,
    homeLogo: logoOf(match.home),
    homeScore: row.homeScore && Number(row.homeScore),
    awayName: match.away.name,
    awayLogo: logoOf(match.away),
    awayScore: row.awayScore && Number(row.awayScore),
  };
}

function sideMembers(match: Match, side: "home" | "away", name: "home" | "guest", now: number) {
  const team = sideOf(match, side, now);
  return typeof team === "string"
    ? { [`${name}Id`]: 0, [`${name}Name`]: team, [`${name}Logo`]: "" }
    : { [`${name}Id`]: team.id, [`${name}Name`]: team.name, [`${name}Logo`]: logoOf(team) };
}
