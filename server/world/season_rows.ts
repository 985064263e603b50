/*
 * Turns matches into the rows of a season's schedule. Time, state and score come from the general
 * list rows, and what a season needs is put around them. In football a side may still be
 * undecided, so its name goes through `sideMembers`; basketball rows take both teams straight from
 * the match.
 */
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
  // Each side is resolved by itself, so one may already show a team while the other is open. The
  // match id stays 0 until both are known.
  const home = sideMembers(match, "home", now);
  const guest = sideMembers(match, "away", now);
  return {
    matchId: isKnown(match, now) ? match.id : 0,
    matchTime: row.matchTime,
    leagueId: row.leagueId,
    leagueName: row.leagueName,
    leagueColor: row.leagueColor,
    round: match.round,
    grouping: match.group ?? match.round,
    status: Number(row.status),
    homeId: home.id,
    homeName: home.name,
    homeLogo: home.logo,
    homeScoreHalf: row.homeScoreHalf,
    homeScore90: row.homeScore90,
    homeScoreOt: row.homeScoreOt,
    homeScorePk: row.homeScorePk,
    guestId: guest.id,
    guestName: guest.name,
    guestLogo: guest.logo,
    guestScoreHalf: row.guestScoreHalf,
    guestScore90: row.guestScore90,
    guestScoreOt: row.guestScoreOt,
    guestScorePk: row.guestScorePk,
  };
}

export function basketballSeasonRow(match: Match<BasketballCourse>, now: number) {
  const row = basketballRow(match, now);
  // A score that is still empty is passed on as it is, since `Number` would turn it into 0.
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

function sideMembers(match: Match, side: "home" | "away", now: number) {
  // A string is what stands in the place of a team not yet known; it gets id 0 and no logo.
  const team = sideOf(match, side, now);
  return typeof team === "string"
    ? { id: 0, name: team, logo: "" }
    : { id: team.id, name: team.name, logo: logoOf(team) };
}
