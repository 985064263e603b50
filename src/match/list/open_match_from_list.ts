import { openMatch } from "../../pages/match_pages.ts";
import { Analytics } from "../../platform/analytics.ts";
import { MatchSportsType } from "./match_models.ts";

export function openMatchFromList(sportsId: MatchSportsType, id: number): void {
  void openMatch({ id, sportsId });
  Analytics.trackEvent("match_item_click", sportsId === MatchSportsType.football ? "足球" : "篮球");
}
