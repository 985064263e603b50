import type { ReactNode } from "react";
import { ShowRuleKey, useShowRule } from "../../../core/config/show_rules.ts";
import { isHexColorText, parseHexColor } from "../../../ui/format/colour.ts";
import { formatDateWithToday } from "../../../ui/format/date_text.ts";
import type { ListedMatch } from "../match_models.ts";
import styles from "./match_row_header.module.css";

interface MatchRowHeaderProps {
  match: ListedMatch;
  lotteryNumber?: string;
  /** Of the state's text, unless the match is over. */
  stateColour: string | undefined;
  isClockRunning: boolean;
  hasLineup?: boolean;
}

/** League, time and lottery number, the state in the middle, and at the end what else there is on the match. */
export function MatchRowHeader({
  match,
  lotteryNumber,
  stateColour,
  isClockRunning,
  hasLineup,
}: MatchRowHeaderProps) {
  return (
    <span className={styles.header}>
      <span className={styles.origin}>
        <span className={styles.league} style={{ color: serverColour(match.leagueColor) }}>
          {match.leagueName}
        </span>
        <span>{formatDateWithToday(match.matchTime, "HH:mm")}</span>
        {lotteryNumber && <span className={styles.lottery}>{lotteryNumber}</span>}
      </span>
      <span style={{ color: match.show === "完" ? "var(--text)" : stateColour }}>
        {match.show}
        {isClockRunning && <span className={styles.minute_mark}>′</span>}
      </span>
      <span className={styles.tags}>
        {hasLineup && <span className={styles.lineup}>阵容</span>}
        {match.intelligence === 1 && <span className={styles.intelligence}>情报</span>}
        {match.planCnt > 0 && <PlanCount>{match.planCntShow}</PlanCount>}
      </span>
    </span>
  );
}

function PlanCount({ children }: { children: ReactNode }) {
  return useShowRule(ShowRuleKey.planCounts) && <span className={styles.plans}>{children}</span>;
}

/** None for a text that is no colour: white, which it stands for elsewhere, can't be read on a card. */
export const serverColour = (text: string): string | undefined =>
  isHexColorText(text) ? parseHexColor(text) : undefined;
