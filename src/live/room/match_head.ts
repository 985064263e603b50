import { bool, type Infer, int, optional, orMember, record, text } from "../../core/json/schema.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** What a football match is, beyond its state. */
export const MatchBaseInfoModel = record({
  id: int,
  leagueId: int,
  /** The short name of the league. */
  nameChsShort: text,
  matchTime: text,
  /** The football state, as in the lists. */
  status: int,
  dhUrl: text,
  video: int,
  homeName: text,
  homeLogo: text,
  homeRanking: orMember("homePosition", text),
  guestName: text,
  guestLogo: text,
  guestRanking: orMember("awayPosition", text),
});
export type MatchBaseInfoModel = Infer<typeof MatchBaseInfoModel>;

/** The head of one match of either sport, for its detail page and for live rooms. */
export const MatchHeadModel = record({
  baseInfo: optional(MatchBaseInfoModel),
  leagueName: text,
  matchTime: text,
  statusId: int,
  runningTime: orMember("remainingTime", text),
  /** Of the quarter. */
  remainingTime: text,
  homeTeamName: text,
  homeTeamLogo: text,
  homePosition: text,
  homeScore: text,
  homeHalfScore: text,
  homeScoreOt: text,
  homeScorePk: text,
  awayTeamName: text,
  awayTeamLogo: text,
  awayPosition: text,
  awayScore: text,
  awayHalfScore: text,
  awayScoreOt: text,
  awayScorePk: text,
  // the lines on the difference and on the total of the points
  matchPursueScore: text,
  matchScore: text,
  /** The page with the match's animation. */
  dhUrl: text,
  video: int,
  planCnt: int,
  // the tabs that the match has
  ai: bool,
  data: bool,
  info: bool,
  injure: bool,
  lineup: bool,
  live: bool,
  plan: bool,
});
export type MatchHeadModel = Infer<typeof MatchHeadModel>;

export function fetchMatchHead(sport: MatchSportsType, matchId: number) {
  const isFootball = sport === MatchSportsType.football;
  return AppNetwork.post(
    isFootball ? "/match/app-match-do/info" : "/basketball/app-basketball-match-do/head",
    {
      model: optional(MatchHeadModel),
      data: isFootball ? matchId : { matchQxbId: matchId },
      encrypted: false,
    },
  );
}
