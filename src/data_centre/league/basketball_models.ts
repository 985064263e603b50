import { looseId } from "../../core/json/loose_values.ts";
import { anyAsText, type Infer, record, renamed, rowsOrNone, type Schema } from "../../core/json/schema.ts";
import { BasketballScheduleMatchModel } from "../schedule_models.ts";

export const BasketballRankRow = record({
  teamName: anyAsText,
  teamLogo: anyAsText,
  won: anyAsText,
  lost: anyAsText,
  /** From 0 to 1. */
  wonRate: anyAsText,
  /** Victories behind the first. */
  gameBack: anyAsText,
  /** Victories in a row; below 0 for defeats. */
  streaks: anyAsText,
});
export type BasketballRankRow = Infer<typeof BasketballRankRow>;

/** Places that lead somewhere, such as to the play-offs. */
const RankZoneModel = record({
  begin: looseId,
  end: looseId,
  name: anyAsText,
  color: anyAsText,
  tagColor: anyAsText,
});

export const BasketballRankGroupModel = record({
  name: anyAsText,
  rows: renamed("rankList", rowsOrNone(BasketballRankRow)),
  lines: renamed("lineList", rowsOrNone(RankZoneModel)),
});
export type BasketballRankGroupModel = Infer<typeof BasketballRankGroupModel>;

const RankReply = record({
  /** HTML. */
  introduce: anyAsText,
  list: rowsOrNone(
    record({
      name: anyAsText,
      rankGroupList: rowsOrNone(BasketballRankGroupModel),
      rankGroupList2: rowsOrNone(BasketballRankGroupModel),
      scheduleList: rowsOrNone(BasketballScheduleMatchModel),
    }),
  ),
});

export interface BasketballRankModel {
  introduce: string;
  /** The tables of the season, the eastern conference first. */
  groups: BasketballRankGroupModel[];
  /** Those of a group stage. */
  groups2: BasketballRankGroupModel[];
  /** Matches for the last places in the play-offs. */
  playInGames: BasketballScheduleMatchModel[];
}

export const BasketballRankModel: Schema<BasketballRankModel> = {
  fromJson(json) {
    const { introduce, list } = RankReply.fromJson(json);
    const groups = list.flatMap(({ rankGroupList }) => rankGroupList).filter(hasRows);
    const isEastern = ({ name }: BasketballRankGroupModel) => name.includes("东部");
    return {
      introduce,
      groups: [...groups.filter(isEastern), ...groups.filter((group) => !isEastern(group))],
      groups2: list.flatMap(({ rankGroupList2 }) => rankGroupList2).filter(hasRows),
      playInGames: list
        .filter(({ name }) => name.includes("附加赛"))
        .flatMap(({ scheduleList }) => scheduleList),
    };
  },
  toJson: (rank) => rank,
};

const hasRows = ({ rows }: BasketballRankGroupModel) => rows.length > 0;
