import { parseIntOrZero } from "../core/json/schema.ts";
import { idText, pageOpener } from "../core/navigation/page_opener.ts";

/** The home of an expert. */
export const openExpert = pageOpener("/expert/detail", ({ expertId, id }) => ({
  expertId: idText(expertId ?? id),
}));

/** `index` is the ranking that is shown first. */
export const openExpertRanking = pageOpener("/expert/expertrank", ({ index }) => ({
  index: parseIntOrZero(index),
}));

/** The experts who know a league best. */
export const openLeagueExperts = pageOpener("/expert/matchExpertRank", ({ name, sportsId, leaguesId }) => ({
  name: idText(name),
  sportsId: parseIntOrZero(sportsId),
  leaguesId: parseIntOrZero(leaguesId),
}));
