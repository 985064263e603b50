/*
 * Draws what stands below the tappable part of a football card: events by side, then the texts on
 * how the match ended. The open state lives in each row and decides how many events are cut from
 * both sides. The foot becomes a button when there is something to unfold.
 */
import { useState } from "react";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { MatchSummaryModel } from "../match_models.ts";
import { footballResultTexts } from "./football_result.ts";
import { FootballRowEvents } from "./football_row_events.tsx";
import styles from "./football_row_foot.module.css";

/** Of each side, until the rest is asked for. */
const eventsAtFirst = 2;

interface FootballRowFootProps {
  match: MatchSummaryModel;
  hasStarted: boolean;
}

/** The events of a match and how it ended. A tap shows all events or the first ones, and never opens the match. */
export function FootballRowFoot({ match, hasStarted }: FootballRowFootProps) {
  const [isOpen, setIsOpen] = useState(false);
  // Results don't depend on this: a match on neutral ground has its text before the start, too.
  const events = hasStarted ? match.majorEventList : [];
  const home = events.filter(({ isHome }) => isHome === 1);
  // Whatever isn't marked 1 goes to the guests, so no event is lost.
  const guest = events.filter(({ isHome }) => isHome !== 1);
  // The longer side decides: three home events and no guest event are enough for the arrow.
  const hasMore = Math.max(home.length, guest.length) > eventsAtFirst;
  // The total is at least as long as either side, so an open foot cuts nothing off.
  const shown = isOpen ? events.length : eventsAtFirst;
  const results = footballResultTexts(match);
  const content = (
    <>
      {events.length > 0 && (
        <span className={styles.events}>
          <FootballRowEvents events={home.slice(0, shown)} side="home" />
          <span className={styles.arrow}>
            {hasMore && (
              <AppImage src={`assets/images/common/arrow/arrow_${isOpen ? "up" : "down"}.png`} width={10} />
            )}
          </span>
          <FootballRowEvents events={guest.slice(0, shown)} side="guest" />
        </span>
      )}
      {results.length > 0 && (
        <span className={`${styles.results} ${hasStarted ? styles.is_below_counts : ""}`}>
          {results.map((text) => (
            <span key={text}>{text}</span>
          ))}
        </span>
      )}
    </>
  );
  // Nothing to unfold, so no button that would do nothing when tapped.
  if (!hasMore) return <div className={styles.foot}>{content}</div>;
  return (
    <button type="button" className={styles.foot} aria-expanded={isOpen} onClick={() => setIsOpen(!isOpen)}>
      {content}
    </button>
  );
}
