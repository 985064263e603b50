import { MatchSportsType } from "../../core/match_sports_type.ts";
import { openMatch } from "../../pages/match_pages.ts";
import { Analytics } from "../../platform/analytics.ts";

export function openMatchFromList(sportsId: MatchSportsType, id: number): void {
  void openMatch({ id, sportsId });
  Analytics.trackEvent("match_item_click", sportsId === MatchSportsType.football ? "足球" : "篮球");
}
