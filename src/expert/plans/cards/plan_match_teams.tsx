/*
 * Shows the two teams of a match with their logos and, between them, the score or "vs". `sidesOf`
 * settles who stands left and right, so names, logos and scores have to come from the same pair.
 */
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { FootballStatus, hasBegun } from "../../../core/match_status.ts";
import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import type { PlanMatchModel } from "../models/plan_models.ts";
import { sidesOf } from "../plan_match.ts";
import styles from "./plan_match_teams.module.css";

/** Who plays, and how it stands. */
export function PlanMatchTeams({ match }: { match: PlanMatchModel }) {
  const [left, right] = sidesOf(match);
  // Football goes by its status, so a match that has begun without scores reads 0:0. Other sports
  // need both scores, and 0 counts as one.
  const hasScore =
    match.sportsId === MatchSportsType.football
      ? hasBegun(FootballStatus, match.status)
      : left.score !== null && right.score !== null;
  return (
    <span className={styles.teams}>
      <span className={`${styles.left} ${styles.name}`}>{left.name}</span>
      <TeamLogoImage src={left.logo} width={30} />
      <span className={styles.score} data-known={hasScore}>
        {hasScore ? `${left.score ?? 0}:${right.score ?? 0}` : "vs"}
      </span>
      <TeamLogoImage src={right.logo} width={30} />
      <span className={styles.right}>
        <span className={styles.name}>{right.name}</span>
        {right.mark}
      </span>
    </span>
  );
}
