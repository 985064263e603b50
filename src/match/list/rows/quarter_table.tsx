import type { BasketballMatchSummaryModel } from "../match_models.ts";
import styles from "./quarter_table.module.css";

/** The points of each quarter that has begun, of the overtime and altogether; the away team stands above. */
export function QuarterTable({ match }: { match: BasketballMatchSummaryModel }) {
  const { statusId, appMatchScore: points, awayScore, homeScore } = match;
  const hasOvertime = points.awayOt !== "0" && points.homeOt !== "0";
  return (
    <span className={styles.table}>
      <Column away={points.awayOne} home={points.homeOne} />
      <Column away={points.awayTwo} home={points.homeTwo} isAhead={statusId < 4} />
      <Column away={points.awayThree} home={points.homeThree} isAhead={statusId < 6} />
      <Column away={points.awayFour} home={points.homeFour} isAhead={statusId < 8} />
      {hasOvertime && <Column away={points.awayOt} home={points.homeOt} />}
      <b className={styles.total}>{awayScore || "-"}</b>
      <b className={styles.total}>{homeScore || "-"}</b>
    </span>
  );
}

interface ColumnProps {
  away: string;
  home: string;
  /** The quarter has yet to come. */
  isAhead?: boolean;
}

const Column = ({ away, home, isAhead }: ColumnProps) => (
  <>
    <span>{isAhead ? "" : away || "-"}</span>
    <span>{isAhead ? "" : home || "-"}</span>
  </>
);
