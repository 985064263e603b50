/*
 * Draws a card of football matches, one button per match, with an optional button for more below
 * them. The list has three states: null keeps room free while loading, an empty list removes the
 * card, and a filled one gives the rows. What stands between the two teams is worked out once per
 * row from the status code and the short text that comes with it, and the row then just places the
 * result.
 */
import { FootballStatus, hasBegun, isClockRunning } from "../../core/match_status.ts";
import { RunningMinute } from "../../match/detail/header/running_minute.tsx";
import type { MatchSummaryModel } from "../../match/list/match_models.ts";
import { MatchTabId, openFootballMatch } from "../../pages/match_pages.ts";
import { formatDayLabel } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { HomeMatchLayout } from "./home_layout_config.ts";
import styles from "./home_match_section.module.css";

interface HomeMatchSectionViewProps {
  /** None while they are on their way. */
  matches: readonly MatchSummaryModel[] | null;
  /** How many there can be: they have their room from the start. */
  limit: number;
  layout: HomeMatchLayout;
  /** Without it there is nothing more to see. */
  onMore?: () => void;
}

/** A few matches that the editors put forward. */
export function HomeMatchSectionView({ matches, limit, layout, onMore }: HomeMatchSectionViewProps) {
  const { marginHorizontal, marginTop, rowHeight, moreText } = layout;
  // Null passes this check, because its length reads as undefined and not 0. So a card that is
  // still loading stays, and one that turns out empty goes, together with its button for more.
  if (matches?.length === 0) return null;
  // The empty block is as high as the full list, so that what follows doesn't jump when the
  // matches come. Three rows of 80 give 3 * 80 + 3 - 1 = 242px: the rows and one pixel between
  // neighbours.
  return (
    <section className={styles.card} style={{ margin: `${marginTop}px ${marginHorizontal}px 0` }}>
      {matches === null && <div style={{ height: limit * rowHeight + limit - 1 }} />}
      {matches?.map((match) => (
        <HomeMatchCard key={match.id} match={match} height={rowHeight} />
      ))}
      {onMore && (
        <button type="button" className={styles.more} onClick={onMore}>
          <AppImage src="assets/images/home/home_match_hot.png" width={16} />
          <span>{moreText}</span>
          <AppImage src="assets/images/common/arrow/data_arrow_right.png" width={10} />
        </button>
      )}
    </section>
  );
}

/**
 * A match with id 0 is drawn like the others, but a tap on it does nothing.
 */
function HomeMatchCard({ match, height }: { match: MatchSummaryModel; height: number }) {
  const { id, leagueName, homeName, homeLogo, guestName, guestLogo } = match;
  const state = stateOf(match);
  return (
    <button
      type="button"
      className={styles.match}
      style={{ height }}
      onClick={() =>
        id !== 0 && openFootballMatch({ id, sportsId: 1, channelId: MatchTabId.data, row: match })
      }
    >
      <span className={styles.league}>{leagueName.trim()}</span>
      <span className={styles.teams}>
        <span className={styles.team}>
          <span>{homeName}</span>
          <Crest src={homeLogo} />
        </span>
        <span className={styles.centre}>
          <b>{state.main}</b>
          {state.note !== "" && (
            <span>{state.isClockRunning ? <RunningMinute minute={state.note} /> : state.note}</span>
          )}
        </span>
        <span className={styles.team}>
          <Crest src={guestLogo} />
          <span>{guestName}</span>
        </span>
      </span>
    </button>
  );
}

/** Its place stays empty when it can't be had. */
const Crest = ({ src }: { src: string }) => (
  <AppImage
    src={src}
    placeholder="assets/images/common/placeholder/placeholder_none.png"
    width={28}
    fit="contain"
  />
);

/** The score once there is one, else when it begins; and how far the match is. */
function stateOf({ status, show, matchTime, homeScore90, guestScore90 }: MatchSummaryModel) {
  const code = Number(status);
  // The text 完 ends a match even when its status code hasn't followed yet: status "1" with 完 reads
  // 已结束 beside the time it began.
  const isOver = code === FootballStatus.finished || show === "完";
  // Also true for a match that is over, which so keeps its score. That is why the note below asks
  // for isOver first.
  const isInPlay = hasBegun(FootballStatus, code);
  return {
    main: isInPlay ? `${homeScore90 ?? 0} - ${guestScore90 ?? 0}` : formatDayLabel(matchTime),
    note: isOver ? "已结束" : isInPlay ? show : "",
    isClockRunning: !isOver && isClockRunning(FootballStatus, code),
  };
}
