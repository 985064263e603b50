import {
  anyAsText,
  emptyIfUnreadable,
  type Infer,
  int,
  optional,
  record,
  rowsOf,
  rowsOrNone,
  text,
} from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** The points of each quarter, of the overtime and altogether. */
export const BasketballQuarterScoresModel = record({
  awayOne: text,
  awayTwo: text,
  awayThree: text,
  awayFour: text,
  awayOt: text,
  awayScore: text,
  homeOne: text,
  homeTwo: text,
  homeThree: text,
  homeFour: text,
  homeOt: text,
  homeScore: text,
});
export type BasketballQuarterScoresModel = Infer<typeof BasketballQuarterScoresModel>;

/** How the lead went. */
export const BasketballTrendModel = record({
  /** Periods of the match. */
  count: int,
  /** Points in time of a period. */
  per: int,
  /** JSON: a list for each period with its leads, above 0 for the home team. */
  data: text,
});
export type BasketballTrendModel = Infer<typeof BasketballTrendModel>;

export const BasketballTextLiveLineModel = record({
  data: text,
  periodNumName: text,
  scores: text,
  /** 1 the home team, 2 the away team. */
  teamType: int,
  time: text,
});
export type BasketballTextLiveLineModel = Infer<typeof BasketballTextLiveLineModel>;

/** The commentary of one period. */
export const BasketballTextLiveModel = record({ name: text, data: rowsOf(BasketballTextLiveLineModel) });
export type BasketballTextLiveModel = Infer<typeof BasketballTextLiveModel>;

/** A statistic of both teams. */
export const BasketballStatCompareModel = record({
  name: anyAsText,
  /** Whole numbers, to be compared. */
  home: anyAsText,
  away: anyAsText,
  /** As they are shown, such as "45%". */
  homeVis: anyAsText,
  awayVis: anyAsText,
});
export type BasketballStatCompareModel = Infer<typeof BasketballStatCompareModel>;

export const BasketballMatchDetailModel = record({
  statusId: int,
  awayTeamName: text,
  awayTeamLogo: text,
  homeTeamName: text,
  homeTeamLogo: text,
  // What can't be read leaves out its own block.
  appMatchItems: rowsOrNone(BasketballStatCompareModel, ({ name }) => name),
  appMatchScore: emptyIfUnreadable(optional(BasketballQuarterScoresModel)),
  appMatchTlives: rowsOrNone(BasketballTextLiveModel),
  appMatchTrends: rowsOrNone(BasketballTrendModel),
});
export type BasketballMatchDetailModel = Infer<typeof BasketballMatchDetailModel>;

export const fetchBasketballMatchDetail = (matchQxbId: number) =>
  AppNetwork.post("/basketball/app-basketball-match-do/detail", {
    model: BasketballMatchDetailModel,
    data: { matchQxbId },
    encrypted: false,
  });
