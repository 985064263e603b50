import { parseIntOrZero } from "../core/json/schema.ts";
import { MatchSportsType } from "../core/match_sports_type.ts";
import { idText, pageOpener } from "../core/navigation/page_opener.ts";

/** The home of an expert. */
export const openExpert = pageOpener("/expert/detail", ({ expertId, id }) => ({
  expertId: idText(expertId ?? id),
}));

/** `index` is the ranking that is shown first. */
export const openExpertRanking = pageOpener("/expert/expertrank", ({ index, sportsId, sportId }) => ({
  index: parseIntOrZero(index),
  sportsId: sportOf(sportsId ?? sportId),
}));

/** The experts who know a league best. */
export const openLeagueExperts = pageOpener("/expert/matchExpertRank", ({ name, sportsId, leaguesId }) => ({
  name: idText(name),
  sportsId: sportOf(sportsId),
  leaguesId: parseIntOrZero(leaguesId),
}));

/** How the rankings are made. */
export const openRankingRules = pageOpener<void>("/expert/doc");

/** Finds experts and service staff by their names. */
export const openSearch = pageOpener<void>("/search");

const sportOf = (sportsId: unknown): MatchSportsType =>
  parseIntOrZero(sportsId) === MatchSportsType.basketball
    ? MatchSportsType.basketball
    : MatchSportsType.football;
