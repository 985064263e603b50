/*
 * Describes the JSON of a football competition's standings, from the whole reply down to a table
 * row. A reply holds stages, a stage holds a tree and parts, and a part holds groups with their
 * tables as well as matches. Schemas are built from the inside out, and the types are inferred
 * from them, so a field is declared once. Matches take a path of their own, because they come
 * either bare or inside rounds and have to end up in one sorted list.
 */
import {
  anyAsText,
  emptyIfUnreadable,
  type Infer,
  int,
  isJsonMap,
  optional,
  record,
  renamed,
  rowsOrNone,
  type Schema,
  text,
} from "../../core/json/schema.ts";
import { KnockoutBracketModel } from "../bracket/bracket_model.ts";
import { ScheduleMatchModel } from "../schedule_models.ts";
import { isShowable } from "../team_names.ts";

/** A team in a football table. */
export const ConferenceStandingRowModel = record({
  rank: int,
  teamId: int,
  teamName: text,
  teamLogo: text,
  totalCount: int,
  winCount: int,
  drawCount: int,
  loseCount: int,
  getScore: int,
  loseScore: int,
  goalDifference: int,
  /** Points. */
  integral: int,
  /** Why points were taken away. */
  deductionExplainCn: text,
});
export type ConferenceStandingRowModel = Infer<typeof ConferenceStandingRowModel>;

/** Ranks that lead somewhere, such as to another cup or a league below. */
export const QualifyingZoneModel = record({
  beginRank: int,
  endRank: int,
  leagueName: text,
  color: text,
  tagColor: text,
});
export type QualifyingZoneModel = Infer<typeof QualifyingZoneModel>;

/**
 * The ranks in `qualifying` refer to the `rank` of the rows beside them, so both have to stay
 * together until a row is drawn.
 */
export const StandingGroupModel = record({
  groupName: anyAsText,
  qualifying: rowsOrNone(QualifyingZoneModel),
  rows: renamed(
    "teamStanding",
    rowsOrNone(ConferenceStandingRowModel, ({ teamId }) => teamId),
  ),
});
export type StandingGroupModel = Infer<typeof StandingGroupModel>;

/** One that stands alone counts as a list. */
const oneOrMore = <T>(schema: Schema<T>): Schema<T[]> => {
  const list = rowsOrNone(schema);
  // Only the reading is replaced; the rest of the list's schema stays. A lone `{…}` becomes
  // `[{…}]`, and other values go to the list's reader as they are.
  return { ...list, fromJson: (json) => list.fromJson(isJsonMap(json) ? [json] : json) };
};

/** Matches, or rounds with matches in them, by time. */
const scheduleMatches: Schema<ScheduleMatchModel[]> = {
  ...rowsOrNone(ScheduleMatchModel),
  fromJson: parseScheduleMatches,
};

/**
 * A function declaration, so the schema above can already name it. Input that isn't a list counts
 * as an empty one.
 */
export function parseScheduleMatches(json: unknown): ScheduleMatchModel[] {
  const items = Array.isArray(json) ? json.filter(isJsonMap) : [];
  // An entry with a `scheduleList` is a round and gives way to its matches, even if it has a
  // `matchId` too. One with neither is dropped.
  const found = items.flatMap((item) => {
    if (Array.isArray(item.scheduleList)) return item.scheduleList;
    return "matchId" in item ? [item] : [];
  });
  // Sorting comes last and works on the new array made by `filter`, so the parsed JSON keeps its
  // order. Matches at the same time are ordered by id, which keeps their order steady between
  // loads.
  return rowsOrNone(ScheduleMatchModel, ({ matchId }) => matchId)
    .fromJson(found)
    .filter(isShowable)
    .sort((a, b) => compare(a.matchTime, b.matchTime) || a.matchId - b.matchId);
}

/**
 * Compares as plain text, which is the order in time as long as the times share one format:
 * "2026-03-09 12:00:00" comes before "2026-03-10 12:00:00". An empty time comes first. Equal texts
 * give 0, which lets the caller's `||` go on to the ids.
 */
const compare = (a: string, b: string) => (a < b ? -1 : Number(a > b));

/** A part of a competition: groups, matches, or a tree. */
export const CupStageModel = record({
  name: anyAsText,
  road: emptyIfUnreadable(optional(KnockoutBracketModel)),
  parts: renamed(
    "list",
    rowsOrNone(
      record({
        standingList: oneOrMore(StandingGroupModel),
        matches: renamed("scheduleList", scheduleMatches),
      }),
    ),
  ),
});
export type CupStageModel = Infer<typeof CupStageModel>;

/**
 * The JSON name "list" is used on two levels: here it holds the stages, within a stage its parts.
 */
export const CupStandingModel = record({
  /** HTML. */
  introduce: anyAsText,
  stages: renamed("list", rowsOrNone(CupStageModel)),
});
export type CupStandingModel = Infer<typeof CupStandingModel>;
