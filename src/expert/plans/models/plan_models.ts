import {
  bool,
  decimal,
  emptyIfUnreadable,
  type Infer,
  int,
  jsonMap,
  listOf,
  optional,
  type RecordSchema,
  record,
  rowsOf,
  rowsOrNone,
  type Schema,
  text,
  unread,
} from "../../../core/json/schema.ts";
import { notWritten, tags } from "./field_kinds.ts";
import { ExpertPackModel } from "./pack_models.ts";

/** One outcome that can be picked. */
export const PlayOptionModel = record({
  i: text,
  /** What it is called, and its odds. */
  n: text,
  o: text,
  /** 1 the expert's only or first pick, 2 and 3 a second one, 0 none. */
  s: int,
  /** 1 when it came true. */
  r: int,
});
export type PlayOptionModel = Infer<typeof PlayOptionModel>;

/** The outcomes of one way to play, for one handicap or total. */
export const PlayTypeOddsModel = record({ line: text, list: listOf(PlayOptionModel), status: int });
export type PlayTypeOddsModel = Infer<typeof PlayTypeOddsModel>;

/** The expert's picks for one match, by the way to play. */
export const PlanPickModel = record({
  /** 1 hit, 2 missed, 3 cancelled, 4 neither won nor lost. */
  status: int,
  playTypeName: text,
  dx: listOf(PlayTypeOddsModel),
  yp: listOf(PlayTypeOddsModel),
  sp: listOf(PlayTypeOddsModel),
  rqSpf: listOf(PlayTypeOddsModel),
  spf: optional(PlayTypeOddsModel),
  bqc: optional(PlayTypeOddsModel),
  jqs: optional(PlayTypeOddsModel),
  bf: optional(PlayTypeOddsModel),
  lqSf: optional(PlayTypeOddsModel),
  lqRqSf: listOf(PlayTypeOddsModel),
  lqDx: listOf(PlayTypeOddsModel),
  lqSfc: optional(PlayTypeOddsModel),
});
export type PlanPickModel = Infer<typeof PlanPickModel>;

/** A match that a plan is about. */
export const PlanMatchModel = record({
  matchId: int,
  sportsId: int,
  source: unread(int),
  sourceMatchId: unread(int),
  jcMatchNo: text,
  matchTime: text,
  status: int,
  leagueId: int,
  leagueName: text,
  leagueLogo: text,
  rounds: unread(text),
  homeId: unread(int),
  homeName: text,
  homeLogo: text,
  homeRanking: unread(text),
  homeScore90: optional(int),
  homeScoreHalf: unread(int),
  homeScore: optional(int),
  guestId: unread(int),
  guestName: text,
  guestLogo: text,
  guestRanking: unread(text),
  guestScore90: optional(int),
  guestScoreHalf: unread(int),
  guestScore: optional(int),
  weatherCn: text,
  locationCn: unread(text),
  /** 1 when the lottery names the guests first. */
  reverse: int,
  tip: unread(text),
});
export type PlanMatchModel = Infer<typeof PlanMatchModel>;

/** What a plan tells of its expert's pack. */
export const PlanPackSummary = record({
  id: int,
  packType: unread(int),
  buy: bool,
  day: int,
  /** How many plans it brought in the last month. */
  num: notWritten(int),
  endTime: text,
  price: decimal,
  priceOld: unread(decimal),
  rebuy: unread(int),
  tag: text,
  title: unread(text),
  title2: unread(text),
});
export type PlanPackSummary = Infer<typeof PlanPackSummary>;

/** For members that the app fills by itself, whatever the reply says. */
const filledLater = <T>(empty: () => T, toJson: (value: T) => unknown): Schema<T> => ({
  fromJson: empty,
  toJson,
});

const ownFields = record({
  expertId: text,
  expertLogo: text,
  expertName: text,
  expertInfo: unread(text),
  expertBackRatio: text,
  expertBackRatioN: text,
  expertWinRatio: text,
  expertWinRatioN: text,
  tagList: tags,
  secondTag: text,
  /** The expert's own customer service; 0 without one. */
  csServiceId: int,
  /** 1 when the user follows the expert. */
  isFocus: int,

  planId: int,
  sportsId: int,
  /** 0 until the result is there: 1 hit, 2 missed, 3 cancelled, 4 neither; from 10 on see `formatHitRecord`. */
  planStatus: optional(int),
  planStatusColor: unread(text),
  planStatusTitle: unread(text),
  planPublicTime: text,
  planTitle: text,
  planTitle2: text,
  planIssueNo: unread(text),
  pv: int,
  playType: unread(text),
  playTypeName: unread(text),
  matchShow: unread(text),
  matchBries: listOf(PlanMatchModel),
  /** The picks for the match at the same place of `matchBries`. */
  itemShow: notWritten(listOf(PlanPickModel)),
  matchId: unread(int),
  beginTime: unread(text),
  /** Seconds until the first match starts. */
  startCountdown: int,

  // What can be read: the advert and the summary by everybody, the rest by those who have bought it.
  advert: text,
  planSummary: text,
  feeContent: text,
  feeContentCnt: unread(int),
  review: text,

  /** In 钻, a decimal as text. */
  price: optional(text),
  priceReal: unread(text),
  priceOld: optional(text),
  priceCoupon: optional(text),
  priceOutTime: text,
  /** In 紫钻. */
  points: decimal,
  buy: optional(bool),
  /** 1 while it is sold. */
  isCanPay: int,
  /** A `PlanActivity`. */
  activityId: int,
  activityName: unread(text),
  /** Free views that are left today, and how many more come with an order. */
  freeCnt: int,
  freeCntPerOrder: int,
  vip: bool,
  vipBtn: unread(int),
  vipCntTotal: int,
  vipCntUsed: int,
  vipEndTime: text,
  pack: emptyIfUnreadable(optional(PlanPackSummary)),
  packList: rowsOrNone(ExpertPackModel),
  /** Under which conversation or room it is sold. */
  buyParam: jsonMap,
  /** Whether the expert's activity is shown to those who have bought it. */
  kefuPop: bool,

  liveId: unread(int),
  liveSportsId: unread(int),
  roomWeight: unread(int),
  /** The expert's paid live room; 0 without one. */
  payRoomId: int,
});

/** An expert's prediction for one or more matches. */
export interface ExpertPlanModel extends Infer<typeof ownFields> {
  /** The expert's other plans. */
  hotPlanList: ExpertPlanModel[];
  pushPlan: ExpertPlanModel[];
  /** Further plans of the expert, folded into the card of this one: see `mergePlansByKey`. */
  morePlan: readonly ExpertPlanModel[];
  /** Marked as the expert's latest. */
  isNew: boolean;
}

const plans: Schema<ExpertPlanModel[]> = {
  fromJson: (json) => rowsOf(ExpertPlanModel, ({ planId }) => planId).fromJson(json),
  toJson: (value) => rowsOf(ExpertPlanModel).toJson(value),
};

export const ExpertPlanModel = record({
  ...ownFields.fields,
  hotPlanList: emptyIfUnreadable(plans),
  pushPlan: emptyIfUnreadable(plans),
  morePlan: filledLater<ExpertPlanModel[]>(() => [], plans.toJson),
  isNew: filledLater(
    () => false,
    (isNew) => isNew,
  ),
}) as unknown as RecordSchema<ExpertPlanModel>;
