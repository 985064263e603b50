import {
  anyAsText,
  type Infer,
  int,
  optional,
  record,
  rowsOrNone,
  wholePart,
} from "../../../core/json/schema.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";

/** 3 won, 1 drawn, 0 lost; of a line of goals 3 more, 1 as many, 0 fewer. */
const outcome = optional(wholePart);

/** A past match, with its outcome for one of the teams: the one whose matches are listed. */
export const AnalysisMatchModel = record({
  leagueId: wholePart,
  leagueName: anyAsText,
  matchTime: anyAsText,
  homeId: wholePart,
  homeName: anyAsText,
  homeScore: optional(wholePart),
  homeHalfScore: optional(wholePart),
  homeCorner: wholePart,
  homeRed: wholePart,
  guestId: wholePart,
  guestName: anyAsText,
  guestScore: optional(wholePart),
  guestHalfScore: optional(wholePart),
  guestCorner: wholePart,
  guestRed: wholePart,
  win: outcome,
  // the first odds end in 1, the last ones in 2: handicap, victory, draw and defeat, line of goals
  ah1: anyAsText,
  ah1Win: outcome,
  odds1W: anyAsText,
  odds1D: anyAsText,
  odds1L: anyAsText,
  odds1Win: outcome,
  sb1: anyAsText,
  sb1Win: outcome,
  ah2: anyAsText,
  ah2Win: outcome,
  odds2W: anyAsText,
  odds2D: anyAsText,
  odds2L: anyAsText,
  sb2: anyAsText,
  sb2Win: outcome,
});
export type AnalysisMatchModel = Infer<typeof AnalysisMatchModel>;

export const UpcomingMatchModel = record({
  leagueName: anyAsText,
  matchTime: anyAsText,
  homeId: wholePart,
  homeName: anyAsText,
  guestId: wholePart,
  guestName: anyAsText,
  /** Until the match. */
  days: anyAsText,
});
export type UpcomingMatchModel = Infer<typeof UpcomingMatchModel>;

const pastMatches = rowsOrNone(AnalysisMatchModel);
const comingMatches = rowsOrNone(UpcomingMatchModel);

export const FootballAnalysisModel = record({
  homeId: int,
  guestId: int,
  leagueId: int,
  /** Of both teams against each other. */
  vsList: pastMatches,
  homeVsList: pastMatches,
  guestVsList: pastMatches,
  homeMatchList: comingMatches,
  guestMatchList: comingMatches,
});
export type FootballAnalysisModel = Infer<typeof FootballAnalysisModel>;

export const fetchMatchAnalysis = (matchId: number) =>
  AppNetwork.post("/match/app-match-do/analyseData", {
    model: FootballAnalysisModel,
    data: matchId,
    encrypted: false,
  });
