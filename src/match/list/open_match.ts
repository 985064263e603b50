/*
 * Opens the page of a match and records the tap, with the path and the tracking label looked up by
 * sport in one table. The tap is recorded without waiting for the navigation.
 */
import { navigateToRoute } from "../../core/navigation/navigation_helpers.ts";
import { Analytics } from "../../platform/analytics.ts";
import { MatchSportsType } from "./match_models.ts";

const pages = {
  [MatchSportsType.football]: { path: "/competition/competitiondetail", label: "足球" },
  [MatchSportsType.basketball]: { path: "/competition/basketballDetail", label: "篮球" },
};

/** Opens the page of a match from a list. */
export function openMatch(sport: MatchSportsType, id: number): void {
  const { path, label } = pages[sport];
  void navigateToRoute(path, { id, sportsId: sport });
  Analytics.trackEvent("match_item_click", label);
}
