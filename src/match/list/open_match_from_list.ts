/*
 * Opens a tapped match with its list row handed along, and records the tap without waiting for the
 * page; a sport other than football is recorded as basketball.
 */
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { openMatch } from "../../pages/match_pages.ts";
import { Analytics } from "../../platform/analytics.ts";
import type { ListedMatch } from "./match_models.ts";

export function openMatchFromList(sportsId: MatchSportsType, match: ListedMatch): void {
  void openMatch({ id: match.id, sportsId, row: match });
  Analytics.trackEvent("match_item_click", sportsId === MatchSportsType.football ? "足球" : "篮球");
}
