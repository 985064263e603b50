/*
 * Holds the titles that the bar of a match page can show: league with kick-off time, or logos with
 * the score. The football and basketball titles differ in logo size and style and leave the rest
 * to ScoreTitle, which lays out both sides around the minute or the state of the match.
 */
import { formatMatchTimeLabel } from "../../../ui/format/date_text.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { MatchFacts, SideFacts } from "../match_facts.ts";
import styles from "./header_titles.module.css";
import { RunningMinute } from "./running_minute.tsx";

interface TitleProps {
  facts: MatchFacts;
}

/** League and time: the head below it tells the rest. */
export const MatchHeaderLeagueTitle = ({ facts: { league, kickoff } }: TitleProps) => (
  <div className={styles.league}>
    <span>{league}</span>
    <time>{formatMatchTimeLabel(kickoff)}</time>
  </div>
);

/** Teams and score, once the head has gone. */
export const FootballHeaderTitle = ({ facts }: TitleProps) => (
  <ScoreTitle facts={facts} logoSize={24} className={styles.football!} />
);

export const BasketballHeaderTitle = ({ facts }: TitleProps) => (
  <ScoreTitle facts={facts} logoSize={20} className={styles.basketball!} />
);

interface ScoreTitleProps extends TitleProps {
  logoSize: number;
  className: string;
}

function ScoreTitle({ facts, logoSize, className }: ScoreTitleProps) {
  const { sides, isCalledOff, minute, stateText } = facts;
  // A match that was called off shows "-" on both sides, even if a score came with it. Otherwise a
  // missing score reads as "0", so "" and "2" stand as 0 and 2, where the open head would write
  // "vs" for an empty left score.
  const scoreOf = ({ score }: SideFacts) => (isCalledOff ? "-" : score || "0");
  const logoOf = ({ logo }: SideFacts) => (
    <AppImage
      src={logo}
      placeholder="assets/images/common/placeholder/placeholder_match_logo.png"
      width={logoSize}
      fit="contain"
    />
  );
  // The minute wins over the state text, as in the open head; the state text shows only while
  // minute is empty.
  return (
    <div className={`${styles.score} ${className}`}>
      {logoOf(sides[0])}
      <span>{scoreOf(sides[0])}</span>
      <span className={`${styles.state} ${minute ? styles.running : ""}`}>
        {minute ? <RunningMinute minute={minute} /> : stateText}
      </span>
      <span>{scoreOf(sides[1])}</span>
      {logoOf(sides[1])}
    </div>
  );
}
