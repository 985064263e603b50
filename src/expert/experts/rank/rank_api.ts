import { anyAsText, type Infer, listOf, record, wholePart } from "../../../core/json/schema.ts";
import type { MatchSportsType } from "../../../core/match_sports_type.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";

/** An expert in a ranking. */
export const ExpertRankItemModel = record({
  /** How many plans the expert sells now. */
  cnt: wholePart,
  expertId: anyAsText,
  hit: wholePart,
  index: wholePart,
  /** 1 when the user follows the expert. */
  isFocus: wholePart,
  /** 1 when the expert has a plan on sale. */
  isSale: wholePart,
  /** 2 while the expert is on air. */
  live: wholePart,
  liveId: wholePart,
  liveSportsId: wholePart,
  matchId: wholePart,
  profit: wholePart,
  /** What the ranking goes by, and its unit. */
  show1: anyAsText,
  show2: anyAsText,
  userId: anyAsText,
  userLogo: anyAsText,
  userName: anyAsText,
  /** The same in a few words. */
  value: anyAsText,
});
export type ExpertRankItemModel = Infer<typeof ExpertRankItemModel>;

/** What the experts of a league are ranked by: how often they are right, or what came back. */
export const LeagueRankType = { hits: 1, returns: 2 } as const;
export type LeagueRankType = (typeof LeagueRankType)[keyof typeof LeagueRankType];

export const fetchLeagueRank = (sportsId: MatchSportsType, type: LeagueRankType, leagueId: number) =>
  AppNetwork.post("/plan/app-rank-do/leagueRank", {
    model: listOf(ExpertRankItemModel),
    data: { sportsId, type, typeKey: leagueId },
    encrypted: false,
  });
