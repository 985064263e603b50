/*
 * Draws a basketball match as a card: the header, both teams with the away side first, and a last
 * line for the lottery number and the two score figures. The status is read in two ways, one
 * choosing between quarter scores and recent records, the other deciding whether the figures show.
 * MatchCard adds the tap that opens the match and the star.
 */
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { BasketballStatus, hasBegun, isClockRunning } from "../../../core/match_status.ts";
import type { BasketballMatchSummaryModel } from "../match_models.ts";
import styles from "./basketball_match_row.module.css";
import { MatchCard } from "./match_card.tsx";
import { MatchRowHeader, serverColour } from "./match_row_header.tsx";
import { QuarterTable } from "./quarter_table.tsx";
import { VideoIcon } from "./video_icon.tsx";

interface BasketballMatchRowProps {
  match: BasketballMatchSummaryModel;
  isLast?: boolean;
}

export function BasketballMatchRow({ match, isLast = false }: BasketballMatchRowProps) {
  const { statusId } = match;
  // Not the opposite of hasScore. A match that is put off, with status 13, is neither ahead nor
  // begun, so it shows the recent records and the score figures together.
  const isAhead = statusId === BasketballStatus.notStarted;
  // Also makes the video icon live, besides choosing the quarter table.
  const hasScore = hasBegun(BasketballStatus, statusId);
  return (
    <MatchCard sport={MatchSportsType.basketball} match={match} isLast={isLast}>
      <MatchRowHeader
        match={match}
        stateColour={serverColour(match.color)}
        isClockRunning={isClockRunning(BasketballStatus, statusId)}
      />
      <span className={styles.teams}>
        <span className={styles.names}>
          <Team name={match.awayName} position={match.awayPosition} />
          <Team name={match.homeName} position={match.homePosition} isHome />
        </span>
        {hasScore ? (
          <QuarterTable match={match} />
        ) : (
          <span className={styles.records}>
            <span>{match.awayInfoRecentRecord}</span>
            <span>{match.homeInfoRecentRecord}</span>
          </span>
        )}
        {match.video === 1 && (
          <span className={styles.video}>
            <VideoIcon isLive={hasScore} />
          </span>
        )}
      </span>
      {(!isAhead || match.jcNo) && (
        <span className={styles.lines}>
          <span>{match.jcNo}</span>
          {!isAhead && (
            <span>
              分差 {match.matchPursueScore}　总分 {match.matchScore}
            </span>
          )}
        </span>
      )}
    </MatchCard>
  );
}

interface TeamProps {
  name: string;
  position: string;
  isHome?: boolean;
}

/**
 * The home side is marked because it stands second here. An empty position takes its brackets with
 * it.
 */
const Team = ({ name, position, isHome }: TeamProps) => (
  <span className={styles.team}>
    <span className={styles.name}>{name}</span>
    {position && <span className={styles.note}>[{position}]</span>}
    {isHome && <span className={styles.note}>[主]</span>}
  </span>
);
