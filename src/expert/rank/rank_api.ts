import { followedExperts } from "../../account/follow/follow_marks.ts";
import {
  anyAsText,
  bool,
  type Infer,
  int,
  record,
  rowsOf,
  text,
  unread,
  wholePart,
} from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** An expert in a ranking. */
const rankItem = record({
  /** How many plans the expert sells now. */
  cnt: wholePart,
  expertId: anyAsText,
  hit: unread(wholePart),
  index: unread(wholePart),
  /** 1 when the user follows the expert. */
  isFocus: wholePart,
  /** 1 when the expert has a plan on sale. */
  isSale: wholePart,
  /** See `ExpertLive`. */
  live: wholePart,
  liveId: unread(wholePart),
  liveSportsId: unread(wholePart),
  matchId: unread(wholePart),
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
export const ExpertRankItemModel = followedExperts.learnFrom(rankItem, ({ expertId, isFocus }) => [
  expertId,
  isFocus === 1,
]);
export type ExpertRankItemModel = Infer<typeof ExpertRankItemModel>;

/** A league that has a ranking of its own. */
export const RankLeagueOption = record({
  id: int,
  name: text,
  /** It is shown first. */
  selected: bool,
});
export type RankLeagueOption = Infer<typeof RankLeagueOption>;

const fetchRank = (name: string, data: object) =>
  AppNetwork.post(`/plan/app-rank-do/${name}`, {
    model: rowsOf(ExpertRankItemModel),
    data,
    encrypted: false,
  });

/** By how many predictions in a row came true: up to now (1) or ever (2). */
export const fetchRedRank = (red: number, sportsId: number) => fetchRank("redRank", { red, sportsId });

/** By how often the experts were right in the last days; 0 stands for now. */
export const fetchHitRank = (day: number, sportsId: number) => fetchRank("hitRank", { day, sportsId });

/** By what came back for the stakes on the last plans. */
export const fetchProfitRank = (planCnt: number, sportsId: number) =>
  fetchRank("profitRank", { planCnt, sportsId });

/** What the experts of a league are ranked by: how often they are right, or what came back. */
export const LeagueRankType = { hits: 1, returns: 2 } as const;
export type LeagueRankType = (typeof LeagueRankType)[keyof typeof LeagueRankType];

export const fetchLeagueRank = (sportsId: number, type: LeagueRankType, leagueId: number) =>
  fetchRank("leagueRank", { sportsId, type, typeKey: leagueId });

export const fetchRankLeagues = (sportsId: number) =>
  AppNetwork.post("/plan/app-rank-do/leagues", {
    model: rowsOf(RankLeagueOption, ({ id }) => id),
    data: { id: sportsId },
    encrypted: false,
  });
