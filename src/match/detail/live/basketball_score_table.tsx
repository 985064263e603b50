/*
 * Builds the table of points per period for a basketball match. The status decides which quarters
 * have a column, and the head and both rows are filled from the same column list, so they can't
 * get out of step. hasScoreTable is the shared test of whether there is a table at all, which the
 * live tab also uses to recognise an empty page.
 */
import { parseIntOrZero } from "../../../core/json/schema.ts";
import { BasketballStatus, hasBegun } from "../../../core/match_status.ts";
import type { BasketballMatchDetailModel, BasketballQuarterScoresModel } from "../basketball_match_detail.ts";
import styles from "./basketball_score_table.module.css";

interface Column {
  title: string;
  away: keyof BasketballQuarterScoresModel;
  home: keyof BasketballQuarterScoresModel;
  /** The state with which the period begins. */
  since: number;
}

const quarters: Column[] = [
  { title: "Q1", away: "awayOne", home: "homeOne", since: 2 },
  { title: "Q2", away: "awayTwo", home: "homeTwo", since: 4 },
  { title: "Q3", away: "awayThree", home: "homeThree", since: 6 },
  { title: "Q4", away: "awayFour", home: "homeFour", since: 8 },
];
/**
 * Its since is that of the first quarter, so the status alone doesn't hold it back; scoreColumns
 * adds it by the points.
 */
const overtime: Column = { title: "QT", away: "awayOt", home: "homeOt", since: 2 };
const total: Column = { title: "总分", away: "awayScore", home: "homeScore", since: 2 };

/** From the first quarter until the end. */
export const hasScoreTable = ({ appMatchScore, statusId }: BasketballMatchDetailModel): boolean =>
  appMatchScore !== null && hasBegun(BasketballStatus, statusId);

/** The columns that a match has by now. */
export function scoreColumns(scores: BasketballQuarterScoresModel, statusId: number): Column[] {
  // Points are text, hence the comparison with "0"; 5 to 3 brings the column in and 5 to 0
  // doesn't.
  const hasOvertime = scores.awayOt !== "0" && scores.homeOt !== "0";
  // With status 4 the quarters since 2 and 4 stay, those since 6 and 8 go, and the total keeps its
  // place at the end: Q1 Q2 总分.
  return [...quarters, ...(hasOvertime ? [overtime] : []), total].filter(({ since }) => statusId >= since);
}

/** The points of both teams in each quarter; the away team stands above. */
export function BasketballScoreTableView({ detail }: { detail: BasketballMatchDetailModel }) {
  const { appMatchScore: scores, statusId, awayTeamName, homeTeamName } = detail;
  // The check of scores is for the type checker, which can't learn from a boolean function that
  // they aren't null.
  if (!scores || !hasScoreTable(detail)) return null;
  const columns = scoreColumns(scores, statusId);
  return (
    <table className={styles.table}>
      <thead>
        <tr>
          <th className={`${styles.team} ${styles.title}`}>球队</th>
          {columns.map(({ title }) => (
            <th key={title} className={styles.title}>
              {title}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        <tr>
          <TeamName name={awayTeamName} />
          {columns.map(({ title, away, home }) => (
            <Score key={title} value={scores[away]} other={scores[home]} />
          ))}
        </tr>
        <tr>
          <TeamName name={homeTeamName} />
          {columns.map(({ title, away, home }) => (
            <Score key={title} value={scores[home]} other={scores[away]} />
          ))}
        </tr>
      </tbody>
    </table>
  );
}

const TeamName = ({ name }: { name: string }) => (
  <th className={styles.team}>
    <span className={styles.name}>{name || "--"}</span>
  </th>
);

/**
 * Only the lower score is marked, so at a tie neither is.
 */
const Score = ({ value, other }: { value: string; other: string }) => (
  <td className={parseIntOrZero(value) < parseIntOrZero(other) ? styles.behind : undefined}>
    {value || "-"}
  </td>
);
