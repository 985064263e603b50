import {
  emptyIfUnreadable,
  type Infer,
  int,
  optional,
  record,
  rowsOf,
  rowsOrNone,
  text,
  unread,
  withDefault,
} from "../../core/json/schema.ts";
import { tags } from "../plans/models/field_kinds.ts";
import { ExpertPackModel } from "../plans/models/pack_models.ts";

/** Some of an expert's plans, such as those for one sport. */
export const ExpertHomeTabModel = record({
  id: int,
  /** 0 a label of the editors, 1 football, 2 basketball, 9 plans about several matches. */
  type: int,
  name: text,
  cnt: int,
  /** 1 for the one that is shown first. */
  isDefault: int,
});
export type ExpertHomeTabModel = Infer<typeof ExpertHomeTabModel>;

/** How an expert did in one league. */
export const ExpertLeagueRecordModel = record({
  leagueId: int,
  leagueName: text,
  leagueLogo: text,
  sportsId: withDefault(int, 1),
  /** How many plans, with their unit. */
  content: text,
  hitRatio: text,
});
export type ExpertLeagueRecordModel = Infer<typeof ExpertLeagueRecordModel>;

export const leagueKey = ({ sportsId, leagueId }: ExpertLeagueRecordModel) =>
  leagueId && `${sportsId}_${leagueId}`;

/** Who an expert is, and what there is to see. */
export const ExpertHomeInfoModel = record({
  expertId: unread(text),
  userId: text,
  userName: text,
  userLogo: text,
  introduction: text,
  fansCnt: int,
  /** 1 when the user follows the expert. */
  isFocus: int,
  /** The expert's own customer service; 0 without one. */
  csServiceId: int,
  tagList: tags,
  /** The leagues that the expert knows best. */
  leagueTop: rowsOrNone(ExpertLeagueRecordModel, leagueKey),
  packList: rowsOrNone(ExpertPackModel, ({ id }) => id),

  /** See `ExpertLive`. */
  live: int,
  room: emptyIfUnreadable(optional(record({ roomId: int, status: unread(int) }))),

  // Each 1 when there is something to see.
  plan: int,
  isPlanList: int,
  isVideo: int,
  isArticle: int,

  labelList: rowsOf(ExpertHomeTabModel),
  planFootSingleCnt: int,
  planBasketSingleCnt: int,
  planNumberCnt: int,
  planQtCnt: int,
  planGroupCnt: int,
  planListCnt: int,
  packCnt: int,
});
export type ExpertHomeInfoModel = Infer<typeof ExpertHomeInfoModel>;
