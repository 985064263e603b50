import {
  anyAsText,
  bool,
  decimal,
  type Infer,
  int,
  listOf,
  optional,
  orMember,
  record,
  rowsOf,
  text,
  unread,
} from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { PlanPlayStats } from "../../expert/plans/models/ai_models.ts";
import type { ExpertIssueListModel } from "../../expert/plans/models/issue_models.ts";
import { fetchIssueLists } from "../../expert/plans/plan_api.ts";

/** What a model says about a match. */
export const AiModelMatchModel = record({
  aiIndex: text,
  aiIndexName: unread(text),
  aiMatchId: unread(int),
  /** Only for those who may read it, and for everybody after the match. */
  aiResult: text,
  aiOption: unread(listOf(record({ hit: bool, name: text, odds: text, option: text }))),
  content: unread(text),
  dcMatchNo: unread(text),
  jcMatchNo: unread(text),
  sfcMatchNo: unread(text),
  expertLogoList: unread(listOf(anyAsText)),
  leagueId: int,
  leagueName: text,
  /** How much speaks for a surprise, from 1 to 5. */
  level: optional(int),
  matchId: int,
  matchLevel: unread(int),
  matchNo: unread(text),
  matchTime: text,
  status: int,
  type: unread(int),
  planCnt: optional(PlanPlayStats),
  planTotal: unread(int),
  planCntDisplay: orMember("planTotal", anyAsText),
  price: text,
  priceId: unread(int),
  sportsId: int,
  homeId: unread(int),
  homeLogo: unread(text),
  homeName: text,
  homeRanking: unread(text),
  homeScore90: optional(int),
  homeScoreHalf: unread(optional(int)),
  guestId: unread(int),
  guestLogo: unread(text),
  guestName: text,
  guestRanking: unread(text),
  guestScore90: optional(int),
  guestScoreHalf: unread(optional(int)),
  /** 1 when the model was right. */
  hit: int,
  hitStat: unread(listOf(record({ level: int, m: decimal, n: decimal }))),
  hitStatText: unread(text),
  isOpen: int,
  vip: unread(bool),
  vipCntTotal: unread(int),
  vipCntUsed: unread(int),
  vipEndTime: unread(text),
  ysplSuggest: unread(text),
  ysplOptions: unread(listOf(record({ isHit: int, isSuggest: int, name: text, percent: text, trend: int }))),
});
export type AiModelMatchModel = Infer<typeof AiModelMatchModel>;

/** One of the models, with the matches that it puts forward. What its texts tell depends on its type. */
export const AiModelSectionModel = record({
  type: int,
  logo: text,
  name: text,
  msg1: text,
  msg2: text,
  msg3: text,
  list: rowsOf(AiModelMatchModel),
});
export type AiModelSectionModel = Infer<typeof AiModelSectionModel>;

export const ModelType = { upset: 1, planDistribution: 9, warning: 11, planSheet: 101 } as const;

/** The type of the plan sheets that stand among the models. */
const sheetsOfThreeMatches = 4;

export const fetchHomeModels = () =>
  AppNetwork.post("/ai/app/moduleIndex", {
    model: rowsOf(AiModelSectionModel),
    data: {},
    encrypted: false,
    showToast: false,
  });

/** For the section of the plan sheets; null when nobody has one. */
export async function fetchSheetAmongModels(): Promise<ApiResponse<ExpertIssueListModel | null>> {
  return ApiResponse.map(await fetchIssueLists(sheetsOfThreeMatches), ([sheet]) => sheet ?? null);
}
