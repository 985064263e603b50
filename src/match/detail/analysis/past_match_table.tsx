/*
 * Draws a list of past matches as a nine-column table, oldest or newest first just as the caller
 * ordered them. The list goes to the table, while the team in focus and the odds moment pass
 * through unchanged to every row. A row takes its outcome words, values and colours from the label
 * functions of past_matches.ts and only lays them out. Nothing here filters, sorts or keeps state,
 * so a new list or moment simply redraws the cells.
 */
import { formatDateWithToday } from "../../../ui/format/date_text.ts";
import { Sideways } from "../cards/sideways.tsx";
import type { AnalysisMatchModel } from "./analysis_models.ts";
import styles from "./past_match_table.module.css";
import {
  type ColouredResultLabel,
  goalsLabel,
  handicapLabel,
  matchResultLabel,
  type OddsMoment,
  resultColour,
} from "./past_matches.ts";

/**
 * One title per cell of a row, in the same order: a column added or moved here needs the same
 * change in the row below. The titles are also the React keys, so they must differ from each
 * other.
 */
const titles = ["日期", "主队", "比分", "客队", "胜负", "让球", "进球", "角球", "红牌"];

interface PastMatchTableProps {
  matches: readonly AnalysisMatchModel[];
  /** The team whose matches they are. */
  focus: number;
  moment: OddsMoment;
}

/**
 * The rest object `view` holds `focus` and `moment`, so a prop added to the table's props reaches
 * the rows without being named here.
 */
export const PastMatchTable = ({ matches, ...view }: PastMatchTableProps) => (
  <Sideways>
    <table className={styles.table}>
      <thead>
        <tr>
          {titles.map((title) => (
            <th key={title}>{title}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {matches.map((match, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows keep nothing
          <AnalysisRecordRowView key={index} match={match} {...view} />
        ))}
      </tbody>
    </table>
  </Sideways>
);

interface AnalysisRecordRowViewProps extends Omit<PastMatchTableProps, "matches"> {
  match: AnalysisMatchModel;
}

/**
 * The score reads home-guest, yet its colour follows `win`, which is told from the side of the
 * team in focus: a 0-2 won away has the colour of a win.
 */
const AnalysisRecordRowView = ({ match, focus, moment }: AnalysisRecordRowViewProps) => (
  <tr>
    <td>
      <span>{match.leagueName}</span>
      <span className={styles.date}>{formatDateWithToday(match.matchTime, "yy/MM/dd")}</span>
    </td>
    <TeamCell name={match.homeName} isFocus={match.homeId === focus} />
    <td>
      <b className={styles.score} style={{ color: resultColour(match.win) }}>
        {scoreText(match.homeScore, match.guestScore)}
      </b>
      <span className={styles.half}>{scoreText(match.homeHalfScore, match.guestHalfScore)}</span>
    </td>
    <TeamCell name={match.guestName} isFocus={match.guestId === focus} />
    <ResultCell result={matchResultLabel(match, focus, moment)} />
    <ResultCell result={handicapLabel(match, moment)} />
    <ResultCell result={goalsLabel(match, moment)} />
    <CountCell home={match.homeCorner} guest={match.guestCorner} />
    <CountCell home={match.homeRed} guest={match.guestRed} />
  </tr>
);

/**
 * A missing score leaves its side blank, so two nulls give "-". A score of 0 stays, because `??`
 * replaces only null and undefined.
 */
const scoreText = (home: number | null, guest: number | null) => `${home ?? ""}-${guest ?? ""}`;

const TeamCell = ({ name, isFocus }: { name: string; isFocus: boolean }) => (
  <td>
    <span className={isFocus ? styles.focus : styles.team}>{name}</span>
  </td>
);

const ResultCell = ({ result: { label, value, colour } }: { result: ColouredResultLabel }) => (
  <td style={{ color: colour }}>
    <span>{label}</span>
    <span className={styles.value}>{value}</span>
  </td>
);

/**
 * The total stands before its parts: 3 and 4 give 7 (3-4).
 */
const CountCell = ({ home, guest }: { home: number; guest: number }) => (
  <td className={styles.count}>
    <span>{home + guest}</span>
    <span className={styles.parts}>
      ({home}-{guest})
    </span>
  </td>
);
