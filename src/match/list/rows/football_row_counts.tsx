/*
 * Draws the line of counts under the teams of a match that has begun. Unknown and zero are treated
 * differently by its parts: a pair of scores shows zeros but needs both sides, while a card badge
 * needs a count above zero.
 */
import type { MatchSummaryModel } from "../match_models.ts";
import styles from "./football_row_counts.module.css";

/** The cards of both sides, and between them the score at half-time and the corners. */
export const FootballRowCounts = ({ match }: { match: MatchSummaryModel }) => (
  <span className={styles.counts}>
    <Cards red={match.homeRed} yellow={match.homeYellow} />
    <span className={styles.middle}>
      <Pair name="半" home={match.homeScoreHalf} guest={match.guestScoreHalf} />
      <Pair name="角" home={match.homeCorner} guest={match.guestCorner} />
    </span>
    <Cards red={match.guestRed} yellow={match.guestYellow} />
  </span>
);

type Count = number | null;

/**
 * 2 and 0 at half-time give "半2-0"; 4 corners against null give nothing, as half a pair would
 * mislead.
 */
const Pair = ({ name, home, guest }: { name: string; home: Count; guest: Count }) =>
  home !== null && guest !== null && <span>{`${name}${home}-${guest}`}</span>;

const Cards = ({ red, yellow }: { red: Count; yellow: Count }) => (
  <span className={styles.cards}>
    <CardBadge count={red} name="红牌" className={styles.red} />
    <CardBadge count={yellow} name="黄牌" className={styles.yellow} />
  </span>
);

interface CardBadgeProps {
  count: Count;
  name: string;
  className?: string;
}

function CardBadge({ count, name, className }: CardBadgeProps) {
  // Covers null and 0 alike, so a side without cards leaves its place empty.
  if (!count) return null;
  return (
    <b role="img" aria-label={`${count}张${name}`} className={className}>
      {count}
    </b>
  );
}
