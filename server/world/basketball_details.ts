/*
 * Builds what a basketball match's page shows at a given moment: a head with the time left, and a
 * live tab with score, commentary, trend and compared statistics. The moment comes in as now, is
 * turned into minutes after the start, and the match's course and plays are cut off there, so a
 * later call shows more of the same match. Commentary reads the single plays, while half-time
 * score and trend read points by quarter; they agree because the plays are built around the same
 * baskets.
 */
import { type BasketballCourse, minutesIn, playedBy, pointsBy, sum } from "./basketball.ts";
import { comparedStatistics } from "./basketball_players.ts";
import { type Play, PlayKind, playsOf } from "./basketball_plays.ts";
import { isBig } from "./leagues.ts";
import { type Match, minutesOf, type Period, periodAt, shareOf } from "./match.ts";
import { basketballRow } from "./match_rows.ts";
import { logoOf, picturePaths } from "./pictures.ts";
import { squadOf } from "./squads.ts";

type BasketballMatch = Match<BasketballCourse>;

/** The head of a match's detail page. */
export function basketballHead(match: BasketballMatch, now: number) {
  const isFollowed = isBig(match.league);
  return {
    ...commonMembers(match, now),
    remainingTime: clockOf(match, now),
    live: true,
    lineup: isFollowed,
    injure: isFollowed,
    plan: match.plans > 0,
    ai: isFollowed,
    data: false,
    info: match.intelligence,
  };
}

/** What the live tab of a match tells. */
export function basketballDetail(match: BasketballMatch, now: number) {
  // Outside statuses 2 to 10 the score below is undefined; within them the row's two totals are
  // merged into its score object.
  const { appMatchScore, homeScore, awayScore, statusId } = basketballRow(match, now);
  return {
    ...commonMembers(match, now),
    appMatchScore: statusId >= 2 && statusId <= 10 ? { ...appMatchScore, homeScore, awayScore } : undefined,
    appMatchTlives: commentary(match, now),
    appMatchTrends: trend(match, now),
    appMatchItems: comparedStatistics(match, now),
  };
}

function commonMembers(match: BasketballMatch, now: number) {
  // The names come back below under other keys, while show, color, jcNo and appMatchScore are held
  // back. Whatever else the row holds, also a member added later, goes out through both callers.
  const { homeName, awayName, show, color, jcNo, appMatchScore, ...row } = basketballRow(match, now);
  return {
    ...row,
    homeTeamName: homeName,
    homeTeamLogo: logoOf(match.home),
    homeHalfScore: halfScore(match, "home", now),
    awayTeamName: awayName,
    awayTeamLogo: logoOf(match.away),
    awayHalfScore: halfScore(match, "away", now),
    dhUrl: match.animation ? `${picturePaths.animation}?sport=2` : undefined,
  };
}

function halfScore(match: BasketballMatch, side: "home" | "away", now: number): string | undefined {
  // Play and breaks alternate, so index 2 is the second quarter. Asking pointsBy for its very end
  // yields two full quarters and no third, however late the call comes.
  const { end } = match.course.periods[2]!;
  return minutesOf(match, now) < end ? undefined : String(sum(pointsBy(match.course, side, end)));
}

/** What is left of a period. */
function clockText(course: BasketballCourse, period: Period, minutes: number): string {
  // With a quarter of a 12-minute period gone, 0.75 * 12 * 60 = 540 seconds are left, shown as
  // 09:00.
  const seconds = Math.floor((1 - shareOf(period, minutes)) * minutesIn(course, period) * 60);
  return [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, "0")).join(":");
}

function clockOf(match: BasketballMatch, now: number): string | undefined {
  const minutes = minutesOf(match, now);
  return minutes < 0 ? undefined : clockText(match.course, periodAt(match.course, minutes), minutes);
}

/** The commentary of each quarter that has begun, the newest line first. */
function commentary(match: BasketballMatch, now: number) {
  const { course } = match;
  const minutes = minutesOf(match, now);
  // Changed inside the map below, which works because playsOf is in order of time and starts with
  // the first play.
  const score = { home: 0, away: 0 };
  const lines = playsOf(match)
    .filter(({ at }) => at <= minutes)
    .map((play, index) => {
      // Must come before the line is built, so that a basket's own line shows the score it led to.
      if (play.kind === PlayKind.basket) score[play.side] += play.value;
      return {
        quarter: play.quarter,
        id: index,
        time: clockText(course, course.periods[play.quarter * 2]!, play.at),
        scores: `${score.away}-${score.home}`,
        teamType: play.side === "home" ? 1 : 2,
        data: textOf(match, play),
      };
    });
  // playedBy keeps the periods of play in order, so its index equals a play's quarter. The filter
  // makes a new array, so reversing it leaves lines as they were for the next quarter.
  return playedBy(course, minutes).map((period, quarter) => ({
    name: period.name,
    data: lines
      .filter((line) => line.quarter === quarter)
      .reverse()
      .map(({ quarter: _, ...line }) => ({ ...line, periodNum: quarter + 1, periodNumName: period.name })),
  }));
}

const throws: Record<number, string> = { 1: "罚球", 2: "两分球", 3: "三分球" };

/**
 * The helper's team depends on the play: an opponent for a free throw, a steal or a block, a
 * team-mate for a basket of 2 or 3.
 */
function textOf(match: BasketballMatch, { kind, side, player, value, helper, rebound }: Play): string {
  const other = side === "home" ? "away" : "home";
  const name = (of: "home" | "away", place: number) => squadOf(match[of])[place]!.name;
  const own = name(side, player);
  if (kind === PlayKind.basket) {
    if (helper === undefined) return `${own}${throws[value]}命中`;
    return value === 1
      ? `${name(other, helper)}犯规，${own}罚球命中`
      : `${name(side, helper)}助攻，${own}${throws[value]}命中`;
  }
  if (kind === PlayKind.steal) return `${own}抢断${name(other, helper!)}`;
  if (kind === PlayKind.turnover) return `${own}失误，球权转换`;
  if (kind === PlayKind.foul) return `${own}防守犯规`;
  const missed =
    helper === undefined
      ? `${own}${throws[value]}不中`
      : `${name(other, helper)}送出封盖，${own}${throws[value]}不中`;
  if (!rebound) return `${missed}，球出界`;
  const kindOfRebound = rebound.side === side ? "前场" : "后场";
  return `${missed}，${name(rebound.side, rebound.player)}抢下${kindOfRebound}篮板`;
}

/** By how much the home team led, minute by minute of play. */
function trend(match: BasketballMatch, now: number) {
  const minutes = minutesOf(match, now);
  const periods = playedBy(match.course, minutes);
  if (periods.length === 0) return [];
  const leads = periods.map((period) => {
    const { start, end } = period;
    const length = minutesIn(match.course, period);
    // Samples the end of each minute of play: 12 minutes spread over 0 to 24 give 2, 4 and so on
    // up to 24, and at minute 5 the first two remain.
    return Array.from({ length }, (_, minute) => start + ((minute + 1) / length) * (end - start))
      .filter((at) => at <= minutes)
      .map((at) => {
        const [home, away] = (["home", "away"] as const).map((side) => sum(pointsBy(match.course, side, at)));
        return home! - away!;
      });
  });
  return [
    {
      matchId: match.id,
      count: Math.max(4, periods.length),
      per: match.course.quarterMinutes,
      data: JSON.stringify(leads),
    },
  ];
}
