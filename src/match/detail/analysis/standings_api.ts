import { anyAsText, type Infer, record, rowsOrNone, wholePart } from "../../../core/json/schema.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";

/** A team's row in one of the tables of a competition. */
export const StandingRowModel = record({
  leagueName: anyAsText,
  /** The group of a cup. */
  groupCn: anyAsText,
  teamId: wholePart,
  teamName: anyAsText,
  /** 1 the table of all matches, 3 of those at home, 4 of those away. */
  type: wholePart,
  /** 1 the home team of the match, 2 its guests. */
  tag: wholePart,
  rank: wholePart,
  totalCount: wholePart,
  winCount: wholePart,
  drawCount: wholePart,
  loseCount: wholePart,
  getScore: wholePart,
  loseScore: wholePart,
  goalDifference: wholePart,
  /** Points. */
  integral: wholePart,
});
export type StandingRowModel = Infer<typeof StandingRowModel>;

const rows = rowsOrNone(StandingRowModel);

/** Where both teams of a match stand, in their leagues and in cups. */
export const MatchStandingsModel = record({
  standingList1: rows,
  standingList2: rows,
  standingCupList1: rows,
  standingCupList2: rows,
});
export type MatchStandingsModel = Infer<typeof MatchStandingsModel>;

export const fetchLeagueStanding = (matchId: number) =>
  AppNetwork.post("/data/app-do/standing", {
    model: MatchStandingsModel,
    data: matchId,
    encrypted: false,
  });
