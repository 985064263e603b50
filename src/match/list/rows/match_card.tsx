import type { ReactNode } from "react";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import type { ListedMatch } from "../match_models.ts";
import { openMatchFromList } from "../open_match_from_list.ts";
import styles from "./match_card.module.css";
import { MatchStar } from "./match_star.tsx";

interface MatchCardProps {
  sport: MatchSportsType;
  match: ListedMatch;
  /** The last row of a group keeps no distance to the next one. */
  isLast: boolean;
  /** What stands below the part that opens the match. */
  foot?: ReactNode;
  /** Begins with the header; the line of the teams comes next. */
  children: ReactNode;
}

/** A match in a list: a tap on it opens the match, one on the star follows it. */
export function MatchCard({ sport, match, isLast, foot, children }: MatchCardProps) {
  const look = [
    styles.card,
    sport === MatchSportsType.basketball && styles.basketball,
    !isLast && styles.has_gap,
  ];
  return (
    <article data-match={match.id} className={look.filter(Boolean).join(" ")}>
      <button type="button" className={styles.open} onClick={() => openMatchFromList(sport, match)}>
        {children}
      </button>
      <MatchStar sport={sport} match={match} />
      {foot}
    </article>
  );
}
