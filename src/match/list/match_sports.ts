import { MatchSportsType } from "../../core/match_sports_type.ts";
import { BasketballStatus, FootballStatus, isUnfinished } from "../../core/match_status.ts";
import { openBasketballFilter, openFootballFilter } from "./filter/open_league_filter.ts";
import { BasketballMatches, FootballMatches, type MatchLists } from "./match_api.ts";
import type { BasketballMatchSummaryModel, ListedMatch, MatchSummaryModel } from "./match_models.ts";

/** All in which the match lists of one sport differ from those of another. */
export interface MatchSport<M extends ListedMatch = ListedMatch> {
  id: MatchSportsType;
  title: string;
  lists: MatchLists<M>;
  /** The configuration list with the channels that the editors put together. */
  customChannels: string;
  pickLeagues: typeof openFootballFilter;
  /** Where a list puts its first unfinished match, in points below the screen's upper edge. */
  unfinishedTop: number;
  /** 关注 shows its first match, and not its first unfinished one. */
  showsFollowedFromTop: boolean;
  /** Not started, or in play. */
  isUnfinished(match: M): boolean;
  /** Its number in the lottery of the sport; empty when it has none. */
  lotteryNumber(match: M): string;
}

const football: MatchSport<MatchSummaryModel> = {
  id: MatchSportsType.football,
  title: "足球",
  lists: FootballMatches,
  customChannels: "match_hot",
  pickLeagues: openFootballFilter,
  unfinishedTop: 200,
  showsFollowedFromTop: true,
  isUnfinished: ({ status }) => isUnfinished(FootballStatus, Number(status)),
  lotteryNumber: ({ jcMatchNo }) => jcMatchNo,
};

const basketball: MatchSport<BasketballMatchSummaryModel> = {
  id: MatchSportsType.basketball,
  title: "篮球",
  lists: BasketballMatches,
  customChannels: "basket_hot",
  pickLeagues: openBasketballFilter,
  unfinishedTop: 220,
  showsFollowedFromTop: false,
  isUnfinished: ({ statusId }) => isUnfinished(BasketballStatus, statusId),
  lotteryNumber: ({ jcNo }) => jcNo,
};

export const matchSports: readonly MatchSport[] = [football, basketball];
