import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { FootballStatus, hasBegun } from "../../../core/match_status.ts";
import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import type { PlanMatchModel } from "../models/plan_models.ts";
import styles from "./plan_match_teams.module.css";

/** Who plays, and how it stands. In basketball the guests come first. */
export function PlanMatchTeams({ match }: { match: PlanMatchModel }) {
  const home = { name: match.homeName, logo: match.homeLogo };
  const guest = { name: match.guestName, logo: match.guestLogo };
  const isFootball = match.sportsId === MatchSportsType.football;
  const [left, right] = isFootball ? [home, guest] : [guest, home];
  const score = scoreOf(match);
  return (
    <span className={styles.teams}>
      <span className={`${styles.left} ${styles.name}`}>{left.name}</span>
      <TeamLogoImage src={left.logo} width={30} />
      <span className={styles.score} data-known={score !== null}>
        {score ?? "vs"}
      </span>
      <TeamLogoImage src={right.logo} width={30} />
      <span className={styles.right}>
        <span className={styles.name}>{right.name}</span>
        {!isFootball && "[主]"}
      </span>
    </span>
  );
}

/** Null before the match. */
function scoreOf({ sportsId, status, homeScore90, guestScore90, homeScore, guestScore }: PlanMatchModel) {
  if (sportsId === MatchSportsType.football)
    return hasBegun(FootballStatus, status) ? `${homeScore90 ?? 0}:${guestScore90 ?? 0}` : null;
  return homeScore === null || guestScore === null ? null : `${guestScore}:${homeScore}`;
}
