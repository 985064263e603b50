/*
 * Shows play-off ties as a bracket and decides what a tap on each of them does. The tree works
 * with slots built from the items, so a tapped slot is traced back to its item by vsId before the
 * match ids are looked at.
 */
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { useShown } from "../../kit/use_shown.ts";
import { openMatch } from "../../pages/match_pages.ts";
import { buildBasketballBracket } from "./basketball_bracket_builder.ts";
import styles from "./basketball_bracket_section.module.css";
import { type BracketItemModel, hasNbaCup } from "./basketball_items.ts";
import type { KnockoutSlotModel } from "./bracket_model.ts";
import { BracketTreeView } from "./bracket_tree_view.tsx";
import { type LoadSchedule, showSeriesDialog } from "./series_detail_dialog.tsx";

interface BasketballBracketSectionProps {
  items: readonly BracketItemModel[];
  loadSchedule: LoadSchedule;
}

/** The tree of a play-off. A tap on a tie opens its match, or shows the matches of the series. */
export function BasketballBracketSection({ items, loadSchedule }: BasketballBracketSectionProps) {
  const shownItems = useShown(items);
  const tapOn = ({ vsId }: KnockoutSlotModel) => {
    const item = items.find((one) => one.vsId === vsId);
    // A slot that belongs to no item gets no tap handler.
    if (!item) return undefined;
    const [id, ...others] = item.matchIds;
    // Only a single match id opens the match directly: [7] does, while [7, 8] and an empty list
    // both lead to the dialog.
    return id !== undefined && others.length === 0
      ? () => openMatch({ id, sportsId: MatchSportsType.basketball })
      : () => showSeriesDialog({ tapped: item, items: shownItems, loadSchedule });
  };
  return (
    <div className={styles.section}>
      <BracketTreeView
        model={buildBasketballBracket(items)}
        tapOn={tapOn}
        inSlotOrder
        hasLargeScores={hasNbaCup(items)}
      />
    </div>
  );
}
