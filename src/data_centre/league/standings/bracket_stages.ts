import type { BracketItemModel } from "../../bracket/basketball_items.ts";
import { isForThirdPlace } from "../../bracket/bracket_model.ts";

const playIn = "附加赛";

export const isThirdPlaceItem = ({ stage, roundName }: BracketItemModel): boolean =>
  isForThirdPlace(stage, roundName);

/** What a match for third place is called. */
export const stageLabelOf = ({ stage, roundName }: BracketItemModel): string =>
  stage.trim() || roundName.trim() || "附加比赛";

/** The parts of a play-off to choose from: the tree comes first, what stands beside it later. */
export function bracketStages(items: readonly BracketItemModel[], hasPlayIn: boolean): string[] {
  const names = new Set(items.map(({ bracketName }) => bracketName).filter(Boolean));
  if (hasPlayIn) names.add(playIn);
  const all = [...names];
  const others = ["季后赛", playIn, "NBA杯"];
  return [
    ...all.filter((name) => name.includes("季后赛")),
    ...all.filter((name) => !others.some((part) => name.includes(part))),
    ...new Set(items.filter(isThirdPlaceItem).map(stageLabelOf)),
    ...all.filter((name) => name.includes(playIn)),
    ...all.filter((name) => name.includes("NBA杯")),
  ];
}
