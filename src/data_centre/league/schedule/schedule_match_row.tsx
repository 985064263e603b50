/*
 * Turns football and basketball matches into rows of the same frame, with the time, both teams and
 * a result between them. The frame expects ready texts and a left and right side, so each row
 * formats its own time and decides who stands where. The result parts choose between a score, a
 * status text and a placeholder. Both rows are memoised with `isSameRecord` as the comparison,
 * which decides whether new props cause a redraw.
 */
import { memo } from "react";
import { isSameRecord } from "../../../core/json/json_text.ts";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { BasketballStatus, FootballStatus, hasBegun } from "../../../core/match_status.ts";
import { basketballStatusText, footballStatusText } from "../../../match/detail/status_texts.ts";
import { openMatch } from "../../../pages/match_pages.ts";
import { formatDateWithToday } from "../../../ui/format/date_text.ts";
import type { BasketballScheduleMatchModel, ScheduleMatchModel } from "../../schedule_models.ts";
import { hasRealTeams } from "../../team_names.ts";
import styles from "./match_row.module.css";
import { MatchRowFrame, ResultScore } from "./match_row_frame.tsx";

/** A match of a football schedule; one whose teams are known opens its page. */
export const ScheduleMatchRow = memo(function ScheduleMatchRow({ match }: { match: ScheduleMatchModel }) {
  const { matchId, matchTime, homeName, guestName } = match;
  // Both conditions are needed to open the match; otherwise no tap handler is passed and the frame
  // disables the button.
  const isOpen = matchId > 0 && hasRealTeams(match);
  return (
    <MatchRowFrame
      time={["MM-dd", "HH:mm"].map((pattern) => formatDateWithToday(matchTime, pattern))}
      left={{ name: homeName, logo: match.homeLogo }}
      right={{ name: guestName, logo: match.guestLogo }}
      onTap={isOpen ? () => openMatch({ id: matchId, sportsId: MatchSportsType.football }) : undefined}
    >
      <FootballResult match={match} />
    </MatchRowFrame>
  );
}, isSameRecord);

/**
 * The order of the checks matters: the status is settled first, so a score sent for a match that
 * has not begun is not shown. Extra time and penalties each need both numbers, and since they are
 * tested against null, a 0 still counts as a score.
 */
function FootballResult({ match }: { match: ScheduleMatchModel }) {
  const { homeScore90, guestScore90, homeScoreOt, guestScoreOt, homeScorePk, guestScorePk } = match;
  const status = match.status ?? 0;
  if (status === FootballStatus.notStarted) return "vs";
  if (!hasBegun(FootballStatus, status)) return footballStatusText(status);
  if (homeScore90 === null || guestScore90 === null) return "未知";
  return (
    <>
      <ResultScore left={homeScore90} right={guestScore90} />
      {homeScoreOt !== null && guestScoreOt !== null && (
        <span className={styles.extra}>
          加{homeScoreOt}-{guestScoreOt}
        </span>
      )}
      {homeScorePk !== null && guestScorePk !== null && (
        <span className={styles.extra}>
          点{homeScorePk}-{guestScorePk}
        </span>
      )}
    </>
  );
}

/** A match of a basketball schedule, the guests on the left. */
export const BasketballScheduleMatchRow = memo(function BasketballScheduleMatchRow({
  match,
}: {
  match: BasketballScheduleMatchModel;
}) {
  const { id, matchTime, homeName, homeLogo, awayName, awayLogo } = match;
  // The time is already text here, unlike in football. "05-01 19:30" gives "05-01" and "19:30";
  // any words between the first and the last are dropped, and without a space the second line is
  // empty.
  const [date = "", ...rest] = matchTime.split(" ");
  return (
    <MatchRowFrame
      time={[date, rest.at(-1) ?? ""]}
      left={{ name: awayName, logo: awayLogo }}
      right={{ name: homeName, logo: homeLogo }}
      onTap={id > 0 ? () => openMatch({ id, sportsId: MatchSportsType.basketball }) : undefined}
    >
      <BasketballResult match={match} />
    </MatchRowFrame>
  );
}, isSameRecord);

function BasketballResult({ match }: { match: BasketballScheduleMatchModel }) {
  const { statusId, homeScore, awayScore } = match;
  const isAhead = statusId === BasketballStatus.notStarted;
  // Tested against null so that a score of 0 is shown. One missing side is enough to fall through
  // to the text below.
  if (!isAhead && homeScore !== null && awayScore !== null) {
    // The guests stand on the left, so 98 for them and 102 for the hosts reads 98-102, in the
    // colour for a left side that is behind.
    return <ResultScore left={awayScore} right={homeScore} separator="-" />;
  }
  // A match that has not started gives false and so "vs". One that has, but lacks a score, shows
  // its status text, or "vs" if that text is empty.
  return <span className={styles.state}>{(!isAhead && basketballStatusText(statusId ?? 0)) || "vs"}</span>;
}
