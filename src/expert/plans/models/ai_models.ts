import {
  anyAsText,
  bool,
  emptyIfUnreadable,
  type Infer,
  listOf,
  optional,
  orMember,
  record,
  rowsOf,
  text,
  unread,
  wholePart,
} from "../../../core/json/schema.ts";
import { notWritten } from "./field_kinds.ts";

/** How many plans have settled on an outcome. */
export const OutcomeCount = record({
  total: optional(wholePart),
  typeName: anyAsText,
  type: anyAsText,
});
export type OutcomeCount = Infer<typeof OutcomeCount>;

/** By outcome: home win or over, draw, away win or under. */
export const OutcomeChangeCounts = record({
  p: optional(OutcomeCount),
  s: optional(OutcomeCount),
  f: optional(OutcomeCount),
});
export type OutcomeChangeCounts = Infer<typeof OutcomeChangeCounts>;

/** What the plans for a match say about one way to play. */
export const PlayTypeStatBean = record({
  total: wholePart,
  changeCnt: optional(OutcomeChangeCounts),
  playType: wholePart,
  line: anyAsText,
  playTypeName: anyAsText,
});
export type PlayTypeStatBean = Infer<typeof PlayTypeStatBean>;

/** What the plans for a match say. */
export const PlanPlayStats = record({ total: wholePart, playBeans: rowsOf(PlayTypeStatBean) });
export type PlanPlayStats = Infer<typeof PlanPlayStats>;

/** An outcome that a model has weighed. */
export const ModelOptionModel = record({
  name: anyAsText,
  percent: anyAsText,
  /** 1 when it has become more likely, -1 less. */
  trend: wholePart,
  /** 1 on what the model recommends. */
  isSuggest: wholePart,
  /** 1 when it came true, 2 when it didn't, 0 until then. */
  isHit: wholePart,
});
export type ModelOptionModel = Infer<typeof ModelOptionModel>;

const vipFields = {
  vip: bool,
  vipEndTime: anyAsText,
  /** Free unlocks of today. */
  vipCntUsed: wholePart,
  vipCntTotal: wholePart,
};

/** What a model, or the experts together, say about a match. */
export const AiPredictionModel = record({
  hit: unread(wholePart),
  type: unread(wholePart),
  /** 1 when the user may read it. */
  isOpen: wholePart,
  priceId: anyAsText,
  price: anyAsText,
  aiMatchId: unread(wholePart),
  matchId: unread(wholePart),
  matchNo: anyAsText,
  matchTime: anyAsText,
  leagueId: wholePart,
  leagueName: anyAsText,
  homeId: unread(wholePart),
  homeName: anyAsText,
  homeLogo: anyAsText,
  homeRanking: anyAsText,
  homeScore90: unread(wholePart),
  homeScoreHalf: unread(wholePart),
  guestId: unread(wholePart),
  guestName: anyAsText,
  guestLogo: anyAsText,
  guestRanking: anyAsText,
  guestScore90: unread(wholePart),
  guestScoreHalf: unread(wholePart),
  status: unread(wholePart),
  /** How much speaks for a surprise, from 1 to 5. */
  level: wholePart,
  aiIndex: anyAsText,
  /** What the model is called. */
  aiIndexName: anyAsText,
  aiOption: anyAsText,
  /** Only for those who may read it. */
  planCnt: optional(PlanPlayStats),
  aiResult: anyAsText,
  content: anyAsText,
  jcMatchNo: anyAsText,
  dcMatchNo: anyAsText,
  sfcMatchNo: anyAsText,
  matchLevel: unread(wholePart),
  /** How many experts have written about the match. */
  planTotal: wholePart,
  /** The same as text; empty when it isn't told. */
  planCntDisplay: orMember("planTotal", anyAsText),
  expertLogoList: anyAsText,
  ...vipFields,
  ysplSuggest: notWritten(text),
  ysplOptions: notWritten(emptyIfUnreadable(listOf(ModelOptionModel))),
  /** How often the model was right. */
  hitStatText: text,
});
export type AiPredictionModel = Infer<typeof AiPredictionModel>;

/** Something about a match that is sold, and for whom it is open. */
export const AiModuleModel = record({
  aiId: wholePart,
  view: optional(AiPredictionModel),
  /** See `AiModuleType`. */
  type: wholePart,
  /** Below the address of the new H5 site: where it is shown, ordered and paid. */
  typePath: anyAsText,
  typeOrderPath: anyAsText,
  buyPath: anyAsText,
  typeOrderButton: anyAsText,
  /** How many have bought it, and some of them. */
  sales: wholePart,
  userLogoList: listOf(anyAsText),
  ...vipFields,
  expertLogoList: listOf(anyAsText),
});
export type AiModuleModel = Infer<typeof AiModuleModel>;

/** The modules that a match shows: how the experts lean, and what the model has found. */
export const AiModuleType = { planDistribution: 9, advantageModel: 11 } as const;

/** Who may not read how the experts lean isn't told. */
export const hasPlayStats = (view: AiPredictionModel | null): view is AiPredictionModel =>
  (view?.planCnt?.playBeans.length ?? 0) > 0;
