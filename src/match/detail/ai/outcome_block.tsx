/*
 * Draws how plans spread over the outcomes of one way to play: a chip, a cell with count and label
 * for each outcome, and a bar divided by their shares. An open row takes its outcomes from the
 * statistics, a locked one from a fixed set for the sport. Both go through the same block, so they
 * are laid out alike.
 */
import type { MatchSportsType } from "../../../core/match_sports_type.ts";
import type { PlayTypeStatBean } from "../../../expert/plans/models/ai_models.ts";
import styles from "./outcome_block.module.css";
import { hiddenOutcomes, type Outcome, outcomesOf } from "./outcomes.ts";

/** How the plans spread over the outcomes of one way to play. */
export const PlayTypeRow = ({ stat }: { stat: PlayTypeStatBean }) =>
  stat.playType > 0 && (
    <div className={styles.row}>
      <CountChip text={stat.line} />
      <OutcomeBlock outcomes={outcomesOf(stat)} />
    </div>
  );

/** In place of what has to be bought. */
export const LockedPlayTypeRow = ({ sport }: { sport: MatchSportsType }) => (
  <div className={styles.row}>
    <CountChip text="?" />
    <OutcomeBlock outcomes={hiddenOutcomes[sport]} />
  </div>
);

/**
 * An empty text becomes 0; the locked row passes a question mark.
 */
const CountChip = ({ text }: { text: string }) => <span className={styles.chip}>{text || "0"}</span>;

/**
 * Only a null count turns into a question mark, while 0 is shown as it is. A null count takes its
 * colour from --hidden_outcome where a surrounding style sets it, and otherwise keeps that of the
 * outcome.
 */
export const OutcomeBlock = ({ outcomes }: { outcomes: Outcome[] }) => (
  <div className={styles.block}>
    <div className={styles.cells}>
      {outcomes.map(({ label, colour, count }) => (
        <span key={label} className={styles.cell}>
          <span
            className={styles.count}
            style={{ color: count === null ? `var(--hidden_outcome, ${colour})` : colour }}
          >
            {count ?? "?"}
          </span>
          <span className={styles.label}>{label}</span>
        </span>
      ))}
    </div>
    <RatioBar outcomes={outcomes} />
  </div>
);

/**
 * Shares are weights, not percentages: 6, 3 and 1 take 60, 30 and 10 percent of the space. A share
 * of 0 gets no segment, so the bar stays empty when all are 0.
 */
export const RatioBar = ({ outcomes }: { outcomes: Outcome[] }) => (
  <div className={styles.bar}>
    {outcomes.map(
      ({ label, colour, share }) =>
        share > 0 && <span key={label} style={{ flex: share, background: colour }} />,
    )}
  </div>
);
