/*
 * Draws a football match as a card: the header, the line with both teams, then counts or odds, and
 * a foot below the part that opens the match. Whether the match has begun is worked out once and
 * handed down, so that the score, the counts and the events of the foot appear together. Before
 * that the row shows "vs" and, where there are any, the odds.
 */
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { FootballStatus, hasBegun, isClockRunning } from "../../../core/match_status.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { MatchSummaryModel } from "../match_models.ts";
import styles from "./football_match_row.module.css";
import { FootballRowCounts } from "./football_row_counts.tsx";
import { FootballRowFoot } from "./football_row_foot.tsx";
import { FootballRowOdds } from "./football_row_odds.tsx";
import { LiveExpertAvatar } from "./live_expert_avatar.tsx";
import { MatchCard } from "./match_card.tsx";
import { MatchRowHeader } from "./match_row_header.tsx";
import { VideoIcon } from "./video_icon.tsx";

interface FootballMatchRowProps {
  match: MatchSummaryModel;
  isLast?: boolean;
}

export function FootballMatchRow({ match, isLast = false }: FootballMatchRowProps) {
  // The status is text in the model, but the ranges below need a number: "4" becomes 4, lies
  // within 2 to 4 and gives the state the brand colour. A text that is no number becomes NaN,
  // fails both comparisons and leaves the state grey.
  const status = Number(match.status);
  // A postponed match, status 11, counts as not begun and keeps its "vs".
  const hasStarted = hasBegun(FootballStatus, status);
  return (
    <MatchCard
      sport={MatchSportsType.football}
      match={match}
      isLast={isLast}
      foot={<FootballRowFoot match={match} hasStarted={hasStarted} />}
    >
      <MatchRowHeader
        match={match}
        lotteryNumber={match.jcMatchNo || match.dcMatchNo || match.sfcMatchNo}
        stateColour={status >= 2 && status <= 4 ? "var(--brand)" : "#aaaaaa"}
        isClockRunning={isClockRunning(FootballStatus, status)}
        hasLineup={match.lineup === 1}
      />
      <span className={styles.teams}>
        <span className={styles.home}>
          <Ranking>{match.homeRanking}</Ranking>
          <span className={styles.name}>{match.homeName}</span>
        </span>
        {hasStarted ? (
          <span className={styles.score}>
            {match.homeScore90}
            <i className={styles.dash} role="img" aria-label="比" />
            {match.guestScore90}
          </span>
        ) : (
          <span className={styles.versus}>vs</span>
        )}
        <span className={styles.guest}>
          <span className={styles.name}>{match.guestName}</span>
          <Ranking>{match.guestRanking}</Ranking>
          <span className={styles.watch}>
            <WatchIcon match={match} isPlaying={hasStarted && status < FootballStatus.finished} />
          </span>
        </span>
      </span>
      {hasStarted ? <FootballRowCounts match={match} /> : <FootballRowOdds match={match} />}
    </MatchCard>
  );
}

/**
 * An empty ranking is returned as it is and draws nothing, so no empty brackets appear.
 */
const Ranking = ({ children }: { children: string }) =>
  children && <span className={styles.ranking}>[{children}]</span>;

/** The best way to watch the match: with an expert, on video or as an animation. */
function WatchIcon({ match, isPlaying }: { match: MatchSummaryModel; isPlaying: boolean }) {
  // Further rooms are not looked at, even if the first one has no expert.
  const room = match.roomList[0];
  // The ring follows the status of the room, not that of the match. Without a logo the video gets
  // its turn, then the animation.
  if (room?.expertLogo) return <LiveExpertAvatar logo={room.expertLogo} isLive={room.status === 1} />;
  if (match.video === 1) return <VideoIcon isLive={isPlaying} />;
  if (match.dhUrl)
    return <AppImage src="assets/images/match/common/match_list_dh.png" width={20} alt="动画" />;
  return null;
}
