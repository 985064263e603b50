import {
  anyAsText,
  bulkRecord,
  emptyIfUnreadable,
  type Infer,
  int,
  optional,
  record,
  rowsOf,
  rowsOrNone,
  text,
  textOrNumber,
  unread,
  withDefault,
} from "../../core/json/schema.ts";

export const MatchOddsRowModel = bulkRecord({
  /** The odds company. */
  c: int,
  l: text,
  o1: unread(text),
  /** JSON: a list of {i: the outcome's letter, o: its odds}. */
  o2: text,
  p: unread(int),
});
export type MatchOddsRowModel = Infer<typeof MatchOddsRowModel>;

export const MatchMajorEventModel = bulkRecord({
  /** 1 for the home team. */
  isHome: int,
  kind: int,
  name: text,
  time: text,
});
export type MatchMajorEventModel = Infer<typeof MatchMajorEventModel>;

/** An expert's live room on a match. */
export const MatchRoomRefModel = bulkRecord({
  expertId: unread(text),
  expertLogo: text,
  expertName: text,
  id: int,
  status: int,
});
export type MatchRoomRefModel = Infer<typeof MatchRoomRefModel>;

/** One football match of a list. */
export const MatchSummaryModel = bulkRecord({
  id: int,
  leagueId: int,
  leagueName: text,
  leagueColor: text,
  matchTime: text,
  /** The state as text: "完", or the running minute or period. */
  show: text,
  /** "1" not started, "2" to "6" in play, "7" finished. */
  status: anyAsText,
  homeName: text,
  homeLogo: text,
  homeRanking: text,
  // null until that part of the match has begun
  homeScore90: optional(int),
  homeScoreOt: optional(int),
  homeScorePk: optional(int),
  homeScoreHalf: optional(int),
  homeRed: optional(int),
  homeYellow: optional(int),
  homeCorner: optional(int),
  guestName: text,
  guestLogo: text,
  guestRanking: text,
  guestScore90: optional(int),
  guestScoreOt: optional(int),
  guestScorePk: optional(int),
  guestScoreHalf: optional(int),
  guestRed: optional(int),
  guestYellow: optional(int),
  guestCorner: optional(int),
  // 1 when there is such a thing for the match
  intelligence: int,
  lineup: int,
  neutrality: int,
  video: int,
  locationCn: text,
  planCnt: int,
  planCntShow: textOrNumber,
  /** The page with the match's animation. */
  dhUrl: text,
  // the match's numbers in three lottery programmes
  jcMatchNo: text,
  dcMatchNo: text,
  sfcMatchNo: text,
  oddsList: rowsOrNone(MatchOddsRowModel),
  majorEventList: rowsOrNone(MatchMajorEventModel),
  roomList: rowsOrNone(MatchRoomRefModel),
});
export type MatchSummaryModel = Infer<typeof MatchSummaryModel>;

/** The points of each quarter and of overtime. */
export const BasketballListScoreModel = bulkRecord({
  awayOne: text,
  awayTwo: text,
  awayThree: text,
  awayFour: text,
  awayOt: text,
  homeOne: text,
  homeTwo: text,
  homeThree: text,
  homeFour: text,
  homeOt: text,
});
export type BasketballListScoreModel = Infer<typeof BasketballListScoreModel>;

/** One basketball match of a list. */
export const BasketballMatchSummaryModel = bulkRecord({
  id: int,
  leagueId: int,
  leagueName: text,
  leagueColor: text,
  matchTime: text,
  /** The state as text, in the colour `color`. */
  show: text,
  color: text,
  /** 1 not started, 2 to 9 the quarters and the breaks after them, 10 finished, above that not run normally. */
  statusId: int,
  appMatchScore: emptyIfUnreadable(withDefault(BasketballListScoreModel, BasketballListScoreModel.create())),
  homeName: text,
  homePosition: text,
  homeScore: text,
  homeInfoRecentRecord: text,
  awayName: text,
  awayPosition: text,
  awayScore: text,
  awayInfoRecentRecord: text,
  /** The lines on the difference and on the total of the points. */
  matchPursueScore: text,
  matchScore: text,
  intelligence: int,
  video: int,
  jcNo: text,
  planCnt: int,
  planCntShow: textOrNumber,
});
export type BasketballMatchSummaryModel = Infer<typeof BasketballMatchSummaryModel>;

/** A match of any list. */
export type ListedMatch = MatchSummaryModel | BasketballMatchSummaryModel;

/** A league of the leagues request. */
export const ListLeagueModel = record({ leagueId: int, leagueName: unread(text), hot: unread(int) });
export type ListLeagueModel = Infer<typeof ListLeagueModel>;

export const LeagueFilterGroups = record({
  hotList: rowsOf(ListLeagueModel),
  level1List: rowsOf(ListLeagueModel),
});
export type LeagueFilterGroups = Infer<typeof LeagueFilterGroups>;
