import { fetchHitRank, fetchProfitRank, fetchRedRank, LeagueRankType } from "./rank_api.ts";

/** One way to look at a ranking: the last 7 days, say. */
export interface RankOption {
  label: string;
  /** What the backend calls it. */
  value: number;
}

/** What experts are ranked by within a league. */
export const leagueRanking = {
  title: "赛事榜",
  options: [
    { label: "命中", value: LeagueRankType.hits },
    { label: "回报", value: LeagueRankType.returns },
  ],
  fetch: null,
};

/** The rankings of all experts of a sport, in the order of their tabs. */
export const rankKinds = [
  {
    title: "连红榜",
    options: [
      { label: "当前连红", value: 1 },
      { label: "历史连红", value: 2 },
    ],
    fetch: fetchRedRank,
  },
  {
    title: "命中榜",
    options: [
      { label: "当前", value: 0 },
      { label: "3日", value: 3 },
      { label: "7日", value: 7 },
      { label: "15日", value: 15 },
    ],
    fetch: fetchHitRank,
  },
  {
    title: "回报榜",
    options: [
      { label: "近5场", value: 5 },
      { label: "近7场", value: 7 },
      { label: "近20场", value: 20 },
    ],
    fetch: fetchProfitRank,
  },
  leagueRanking,
];
export type RankKind = (typeof rankKinds)[number];
