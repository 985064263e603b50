import { parseIntOrZero } from "../core/json/schema.ts";
import { MatchSportsType } from "../core/match_sports_type.ts";
import { pageOpener } from "../core/navigation/page_opener.ts";

export interface DataCentreArguments {
  sportsId?: MatchSportsType;
  /** The football league that is shown first. */
  leagueId?: number;
  /** What of a league is shown first: "standing", "schedule", "player" or "team". */
  tab?: string;
}

export const openDataCentre = pageOpener<DataCentreArguments>("/data", ({ sportsId, leagueId, tab }) => ({
  sportsId: parseIntOrZero(sportsId) === 2 ? MatchSportsType.basketball : MatchSportsType.football,
  leagueId: parseIntOrZero(leagueId) || undefined,
  tab: String(tab ?? "standing"),
}));
