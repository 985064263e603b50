import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { pageOpener } from "../../../core/navigation/page_opener.ts";
import type { ListedMatch } from "../match_models.ts";
import type { MatchFilter } from "./filter_modes.ts";

/** What a list tells the page on which the user picks its leagues. */
export interface LeagueFilterArguments {
  sportsId: MatchSportsType;
  /** The loaded matches, before any filter. */
  all?: readonly ListedMatch[];
  /** The ids of the leagues that it shows. */
  selected?: ReadonlySet<number>;
  type?: MatchFilter["mode"];
}

const leagueFilterOpener = (sportsId: MatchSportsType, path: string) =>
  pageOpener<LeagueFilterArguments, MatchFilter>(path, (list) => ({ ...list, sportsId }));

export const openFootballFilter = leagueFilterOpener(MatchSportsType.football, "/match/filter");
export const openBasketballFilter = leagueFilterOpener(MatchSportsType.basketball, "/match/bas/filter");
