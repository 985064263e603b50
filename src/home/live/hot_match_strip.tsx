/*
 * Draws the hot matches as buttons in one of two forms: a lone match gets a single line with both
 * teams, several get two rows each. The header shares its logic between both forms and shows the
 * minute for a match in play, then the experts' rooms or the number of plans. Scores appear only
 * during play; before that their places hold the date and time, or VS. A tap hands the match back
 * to the owner of the strip.
 */
import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { onAir } from "../../live/room/live_room_api.ts";
import { RunningMinute } from "../../match/detail/header/running_minute.tsx";
import { formatDateLabel, formatHourMinute } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage, TeamLogoImage } from "../../ui/images/logo_images.tsx";
import styles from "./hot_match_strip.module.css";
import { type HotMatchModel, isHotMatchOn } from "./hot_matches.ts";

interface HotMatchStripProps {
  matches: readonly HotMatchModel[];
  onTap: (match: HotMatchModel) => void;
}

/** The matches of the day: one fills the width, more are moved sideways. */
export const HotMatchStrip = ({ matches, onTap }: HotMatchStripProps) => {
  // The lone form has its date in the header, as its line has no place for it. With several
  // matches the rows carry date and time themselves.
  const isAlone = matches.length === 1;
  return (
    <section className={styles.strip} data-alone={isAlone} aria-label="热门比赛">
      {matches.map((match) => (
        <button key={match.id} type="button" className={styles.match} onClick={() => onTap(match)}>
          <span className={styles.header}>
            <b>{match.leagueName}</b>
            {isHotMatchOn(match) ? (
              <span className={styles.minute}>
                <PlayTime text={match.matchTime} />
              </span>
            ) : (
              isAlone && <span className={styles.date}>{dateOf(match)}</span>
            )}
            <MatchNote match={match} />
          </span>
          {isAlone ? <Line match={match} /> : <Rows match={match} />}
        </button>
      ))}
    </section>
  );
};

/** A minute, or a word such as 中场. */
const PlayTime = ({ text }: { text: string }) => (/\d/.test(text) ? <RunningMinute minute={text} /> : text);

const dateOf = ({ matchDate }: HotMatchModel) =>
  `${formatDateLabel(matchDate)} ${formatHourMinute(matchDate)}`;

const mostExperts = 3;

/** The experts who talk about it, else how many plans there are. */
function MatchNote({ match: { roomList, planCntShow } }: { match: HotMatchModel }) {
  // Asked before the early return below, because a hook has to run on every render, also when
  // there are rooms and the answer isn't used.
  const showsPlans = useShowRule(ShowRuleKey.planCounts);
  if (roomList.length === 0) return showsPlans && <span className={styles.plans}>{planCntShow}</span>;
  // One room on air is enough for 直播中; otherwise the rooms are announced as 待直播.
  const isLive = roomList.some(({ status }) => status === onAir);
  // An expert with two rooms appears once. The logos also serve as keys below, so they must not
  // repeat.
  const logos = [...new Set(roomList.map(({ expertLogo }) => expertLogo))].filter((logo) => logo !== "");
  // There are never more than three circles. Three logos are all shown; of four, the first two
  // are, and the picture for more takes the third place.
  const shown = logos.length > mostExperts ? logos.slice(0, mostExperts - 1) : logos;
  return (
    <span className={styles.rooms} data-live={isLive}>
      {shown.map((logo) => (
        <span key={logo} className={styles.expert}>
          <ExpertAvatarImage src={logo} diameter={14} />
        </span>
      ))}
      {shown.length < logos.length && (
        <span className={styles.expert}>
          <AppImage src="assets/images/common/expert_avatar_more.png" width={14} />
        </span>
      )}
      <span>{isLive ? "直播中" : "待直播"}</span>
    </span>
  );
}

/** Null before the match, when some lists already say "0". */
function scoreOf(match: HotMatchModel, between: string): string | null {
  // Both scores are needed: with one missing there is no score at all, and the callers show their
  // substitute. A score that comes before play is ignored.
  const { homeScore, guestScore } = match;
  return isHotMatchOn(match) && homeScore !== null && guestScore !== null
    ? `${homeScore}${between}${guestScore}`
    : null;
}

const Line = ({ match }: { match: HotMatchModel }) => (
  <span className={styles.line}>
    <span>{match.homeName}</span>
    <TeamLogoImage src={match.homeLogo} width={18} />
    <b>{scoreOf(match, ":") ?? "VS"}</b>
    <TeamLogoImage src={match.guestLogo} width={18} />
    <span>{match.guestName}</span>
  </span>
);

const Rows = ({ match }: { match: HotMatchModel }) => {
  // Only whether there is a score matters here, so the separator is left empty. Both rows follow
  // this one answer: they show two scores, or the date above and the time below, never a mix.
  const hasScore = scoreOf(match, "") !== null;
  return (
    <span className={styles.rows} data-score={hasScore}>
      <Team
        name={match.homeName}
        logo={match.homeLogo}
        figure={hasScore ? match.homeScore : formatDateLabel(match.matchDate)}
      />
      <Team
        name={match.guestName}
        logo={match.guestLogo}
        figure={hasScore ? match.guestScore : formatHourMinute(match.matchDate)}
      />
    </span>
  );
};

/**
 * The figure is a score, a date or a time, already chosen by the caller for both teams together.
 */
const Team = ({ name, logo, figure }: { name: string; logo: string; figure: string | null }) => (
  <span className={styles.team}>
    <TeamLogoImage src={logo} width={16} />
    <span className={styles.name}>{name}</span>
    <b>{figure}</b>
  </span>
);
