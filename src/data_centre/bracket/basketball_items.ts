import { looseId, looseInt } from "../../core/json/loose_values.ts";
import { anyAsText, type Infer, record, type Schema } from "../../core/json/schema.ts";

/** Each id once; none when it is no list. */
const idList: Schema<number[]> = {
  fromJson: (json) => {
    const ids = Array.isArray(json) ? json.map((id) => looseId.fromJson(id)) : [];
    return [...new Set(ids)].filter((id) => id > 0);
  },
  toJson: (ids) => ids,
};

/** A tie of a basketball play-off or cup: one match or a series. */
export const BracketItemModel = record({
  vsId: looseId,
  /** Of the competition that the tree belongs to. */
  bracketName: anyAsText,
  stage: anyAsText,
  roundName: anyAsText,
  number: looseId,
  parentVsIds: idList,
  childrenVsIds: idList,
  matchIds: idList,
  winTeamId: looseId,
  /** 1 when the scores count the matches that were won. */
  isMulti: looseId,
  homeTeamId: looseId,
  homeName: anyAsText,
  homeLogo: anyAsText,
  homeScore: looseInt,
  awayTeamId: looseId,
  awayName: anyAsText,
  awayLogo: anyAsText,
  awayScore: looseInt,
});
export type BracketItemModel = Infer<typeof BracketItemModel>;

interface ItemSide {
  side: "home" | "away";
  id: number;
  name: string;
  logo: string;
  score: number | null;
  hasLost: boolean;
}

const isNbaCupItem = ({ bracketName }: BracketItemModel): boolean => bracketName.includes("NBA杯");

export const hasNbaCup = (items: readonly BracketItemModel[]): boolean => items.some(isNbaCupItem);

/** The team that is named first stands first; in the NBA cup that is the guest. */
export function sidesOf(item: BracketItemModel): readonly [ItemSide, ItemSide] {
  const { winTeamId, homeTeamId, awayTeamId } = item;
  const teams = [homeTeamId, awayTeamId];
  const isDecided = Math.min(...teams) > 0 && teams.includes(winTeamId);
  const side = (name: "home" | "away"): ItemSide => ({
    side: name,
    id: item[`${name}TeamId`],
    name: item[`${name}Name`],
    logo: item[`${name}Logo`],
    score: item[`${name}Score`],
    hasLost: isDecided && item[`${name}TeamId`] !== winTeamId,
  });
  return isNbaCupItem(item) ? [side("away"), side("home")] : [side("home"), side("away")];
}
