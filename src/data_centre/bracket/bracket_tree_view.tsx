import { layoutBracket, type NodePlacement } from "./bracket_layout.ts";
import { BracketLinesView } from "./bracket_lines.tsx";
import { BracketMatchCellView } from "./bracket_match_cell.tsx";
import { displayRounds, type KnockoutBracketModel, type KnockoutSlotModel } from "./bracket_model.ts";
import { paintBracket } from "./bracket_painter.ts";
import styles from "./bracket_tree_view.module.css";
import { useOwnWidth } from "./use_own_width.ts";

export interface BracketTreeViewProps {
  model: KnockoutBracketModel;
  /** Gives what a tap on a tie does, nothing for one without matches. */
  tapOn: (slot: KnockoutSlotModel, isBestOf: boolean) => (() => void) | undefined;
  inSlotOrder?: boolean;
  hasLargeScores?: boolean;
}

/** The tree of a cup or play-off: the rounds grow from above and below towards the final in the middle. */
export function BracketTreeView({ model, tapOn, inSlotOrder, hasLargeScores }: BracketTreeViewProps) {
  const [box, width] = useOwnWidth();
  const layout = layoutBracket(displayRounds(model), width, { inSlotOrder });
  const { halves, final, height } = layout;
  const cell = (placement: NodePlacement, isFinal = false) => (
    <BracketMatchCellView
      key={`${placement.top}/${placement.left}`}
      placement={placement}
      isFinal={isFinal}
      hasLargeScores={hasLargeScores}
      onTap={tapOn(placement.slot, placement.isBestOf)}
    />
  );
  return (
    <div ref={box} className={styles.tree} style={{ height }}>
      {width > 0 && (
        <>
          <BracketLinesView {...paintBracket(layout)} />
          {halves
            .flat(2)
            .filter(({ slot }) => !slot.isPlaceholder)
            .map((placement) => cell(placement))}
          {final && cell(final, true)}
        </>
      )}
    </div>
  );
}
