import { useEffect } from "react";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { openBasketballMatch, openFootballMatch, openMatch } from "../../pages/match_pages.ts";
import { Analytics } from "../../platform/analytics.ts";
import type { ListedMatch } from "./match_models.ts";

export function openMatchFromList(sportsId: MatchSportsType, match: ListedMatch): void {
  void openMatch({ id: match.id, sportsId, row: match });
  Analytics.trackEvent("match_item_click", sportsId === MatchSportsType.football ? "足球" : "篮球");
}

/** The lists need the line for themselves first. */
const listsFirstMs = 1_500;

/** Fetches the page of a match ahead, so that it stands there at the first tap on a row. */
export function useMatchPageAhead(): void {
  useEffect(() => {
    const timer = setTimeout(() => {
      for (const { path } of [openFootballMatch, openBasketballMatch]) AppRouter.prepare(path);
    }, listsFirstMs);
    return () => clearTimeout(timer);
  }, []);
}
