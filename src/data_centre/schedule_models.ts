import { looseId, looseInt } from "../core/json/loose_values.ts";
import {
  anyAsText,
  bulkRecord,
  type Infer,
  record,
  rowsOf,
  rowsOrNone,
  type Schema,
  text,
} from "../core/json/schema.ts";

/** A match of a football league or cup. */
export const ScheduleMatchModel = bulkRecord({
  matchId: looseId,
  /** "yyyy-MM-dd HH:mm:ss". */
  matchTime: anyAsText,
  grouping: anyAsText,
  status: looseInt,
  homeId: looseId,
  homeName: anyAsText,
  homeLogo: anyAsText,
  homeScoreHalf: looseInt,
  homeScore90: looseInt,
  /** In extra time alone. */
  homeScoreOt: looseInt,
  homeScorePk: looseInt,
  guestId: looseId,
  guestName: anyAsText,
  guestLogo: anyAsText,
  guestScoreHalf: looseInt,
  guestScore90: looseInt,
  guestScoreOt: looseInt,
  guestScorePk: looseInt,
});
export type ScheduleMatchModel = Infer<typeof ScheduleMatchModel>;

/** A round of a football league, or a stage of a cup. */
export const ScheduleRoundModel = record({
  round: text,
  list: rowsOf(ScheduleMatchModel, ({ matchId }) => matchId),
});
export type ScheduleRoundModel = Infer<typeof ScheduleRoundModel>;

export const BasketballScheduleMatchModel = bulkRecord({
  id: looseId,
  /** A date and a time with a blank between them. */
  matchTime: anyAsText,
  statusId: looseInt,
  homeName: anyAsText,
  homeLogo: anyAsText,
  homeScore: looseInt,
  awayName: anyAsText,
  awayLogo: anyAsText,
  awayScore: looseInt,
});
export type BasketballScheduleMatchModel = Infer<typeof BasketballScheduleMatchModel>;

/** A part of a basketball season, such as a stage. */
export const BasketballScheduleGroupModel = record({
  kindName: anyAsText,
  appTeamMatchInfo: rowsOrNone(BasketballScheduleMatchModel, ({ id }) => id),
});
export type BasketballScheduleGroupModel = Infer<typeof BasketballScheduleGroupModel>;

/** Without the parts that have no matches. */
export const BasketballScheduleModel: Schema<BasketballScheduleGroupModel[]> = {
  ...rowsOf(BasketballScheduleGroupModel),
  fromJson: (json) =>
    rowsOf(BasketballScheduleGroupModel)
      .fromJson(json)
      .filter(({ appTeamMatchInfo }) => appTeamMatchInfo.length > 0),
};
