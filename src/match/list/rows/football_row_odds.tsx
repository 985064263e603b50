/*
 * Draws three columns of prices from the odds rows of a match, or nothing if a condition fails. It
 * listens to the config store, so a change of the switch or of the company reaches rows already on
 * screen.
 */
import { AppConfigStore } from "../../../core/config/config_store.ts";
import { Container } from "../../../kit/container.ts";
import { useView } from "../../../kit/use_controller.tsx";
import type { MatchSummaryModel } from "../match_models.ts";
import { readFootballOdds } from "./football_odds.ts";
import { footballResultTexts } from "./football_result.ts";
import styles from "./football_row_odds.module.css";

/** The odds of a match that hasn't begun, when they are switched on. */
export function FootballRowOdds({ match }: { match: MatchSummaryModel }) {
  // While no company is known, the undefined id makes readFootballOdds take the company of the
  // first row.
  const { showsOdds, oddsCompanyId } = useView(Container.find(AppConfigStore), "odds");
  // Stricter than "not begun": a postponed match, status "11", gets no odds. The cheap checks come
  // first and spare parsing the prices.
  const odds = showsOdds && match.status === "1" && readFootballOdds(match.oddsList, oddsCompanyId);
  if (!odds) return null;
  const isAboveResults = footballResultTexts(match).length > 0;
  return (
    <span className={`${styles.odds} ${isAboveResults ? styles.is_above_results : ""}`}>
      {Object.entries(odds).map(([market, [first, middle, last]]) => (
        <span key={market} className={styles.market}>
          <span>{first}</span>
          <span className={market === "result" ? undefined : styles.line}>{middle}</span>
          <span>{last}</span>
        </span>
      ))}
    </span>
  );
}
