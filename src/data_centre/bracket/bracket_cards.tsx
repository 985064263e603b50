/*
 * Draws a basketball tie as a card with the away team first, the home team last and the score or
 * VS between them. Two exported cards bring different records into the same shape of two sides and
 * leave the drawing to one shared button. Each works out the loser in its own way, since one goes
 * by the scores and the other by the id of the winner.
 */
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { BasketballStatus } from "../../core/match_status.ts";
import { openMatch } from "../../pages/match_pages.ts";
import { TeamLogoImage } from "../../ui/images/logo_images.tsx";
import type { BasketballScheduleMatchModel } from "../schedule_models.ts";
import type { BracketItemModel } from "./basketball_items.ts";
import styles from "./bracket_cards.module.css";

interface CardSide {
  name: string;
  logo: string;
  score: number | null;
  hasLost: boolean;
}

interface TieCardProps {
  time?: string;
  isBefore?: boolean;
  away: CardSide;
  home: CardSide;
  /** Of the match that a tap opens. */
  matchId?: number;
}

/**
 * The default id 0 disables the button, so a card without a match to open can't be tapped. An
 * empty time still draws its line; only undefined leaves it out.
 */
const TieCard = ({ time, isBefore, away, home, matchId = 0 }: TieCardProps) => (
  <button
    type="button"
    className={`${styles.card} ${time === undefined ? "" : styles.dated}`}
    disabled={matchId < 1}
    onClick={() => openMatch({ id: matchId, sportsId: MatchSportsType.basketball })}
  >
    {time !== undefined && <div className={styles.time}>{time}</div>}
    <div className={styles.teams}>
      <CardTeam {...away} />
      <span className={styles.score}>
        {isBefore ? (
          "VS"
        ) : (
          <>
            <CardScore {...away} /> : <CardScore {...home} />
          </>
        )}
      </span>
      <CardTeam {...home} />
    </div>
  </button>
);

const CardTeam = ({ name, logo, hasLost }: CardSide) => (
  <span className={`${styles.team} ${hasLost ? styles.lost : ""}`}>
    <TeamLogoImage src={logo} />
    {name || "待定"}
  </span>
);

/**
 * A score of 0 is shown as 0; only a missing one becomes a dash.
 */
const CardScore = ({ score, hasLost }: CardSide) => (
  <span className={hasLost ? styles.lower : undefined}>{score ?? "-"}</span>
);

/** A match for one of the last places in the play-offs. */
export function PlayInMatchCard({ match }: { match: BasketballScheduleMatchModel }) {
  const { id, matchTime, statusId, awayName, awayLogo, awayScore, homeName, homeLogo, homeScore } = match;
  // Both scores must be known before they are compared, and a match that isn't finished marks no
  // loser. At 98 to 105 the away team has lost; equal scores mark neither.
  const hasScore = statusId === BasketballStatus.finished && awayScore !== null && homeScore !== null;
  return (
    <TieCard
      time={matchTime}
      isBefore={statusId === BasketballStatus.notStarted}
      away={{ name: awayName, logo: awayLogo, score: awayScore, hasLost: hasScore && awayScore < homeScore }}
      home={{ name: homeName, logo: homeLogo, score: homeScore, hasLost: hasScore && homeScore < awayScore }}
      matchId={id}
    />
  );
}

/** A tie beside the tree, such as the one for third place. */
export function SeriesCard({ item }: { item: BracketItemModel }) {
  // This card has no time and always shows scores. Unless there is exactly one match id, none is
  // passed on and the card stays disabled.
  const { winTeamId, matchIds, awayName, awayLogo, awayScore, homeName, homeLogo, homeScore } = item;
  // While winTeamId is 0, neither team counts as lost.
  const hasLost = (team: number) => winTeamId > 0 && team !== winTeamId;
  return (
    <TieCard
      away={{ name: awayName, logo: awayLogo, score: awayScore, hasLost: hasLost(item.awayTeamId) }}
      home={{ name: homeName, logo: homeLogo, score: homeScore, hasLost: hasLost(item.homeTeamId) }}
      matchId={matchIds.length === 1 ? matchIds[0] : undefined}
    />
  );
}
