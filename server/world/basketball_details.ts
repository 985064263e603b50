import { type BasketballCourse, playedBy, pointsBy, quarterMinutes, sum } from "./basketball.ts";
import { comparedStatistics, rotation } from "./basketball_players.ts";
import { Dice } from "./dice.ts";
import { isBig } from "./leagues.ts";
import { type Match, minutesOf, periodAt, shareOf } from "./match.ts";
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
  const { homeName, awayName, show, color, jcNo, appMatchScore, ...row } = basketballRow(match, now);
  return {
    ...row,
    homeTeamName: homeName,
    homeTeamLogo: logoOf(match.home),
    homeHalfScore: halfScore(match, "home", now),
    awayTeamName: awayName,
    awayTeamLogo: logoOf(match.away),
    awayHalfScore: halfScore(match, "away", now),
    dhUrl: match.animation ? picturePaths.animation : undefined,
  };
}

function halfScore(match: BasketballMatch, side: "home" | "away", now: number): string | undefined {
  const { end } = match.course.periods[2]!;
  return minutesOf(match, now) < end ? undefined : String(sum(pointsBy(match.course, side, end)));
}

const clockText = (share: number) => {
  const seconds = Math.floor((1 - share) * quarterMinutes * 60);
  return [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, "0")).join(":");
};

/** What is left of the running quarter. */
function clockOf(match: BasketballMatch, now: number): string | undefined {
  const minutes = minutesOf(match, now);
  return minutes < 0 ? undefined : clockText(shareOf(periodAt(match.course, minutes), minutes));
}

const moments = [
  "%两分命中",
  "%三分出手，稳稳命中",
  "%抢下篮板",
  "%助攻队友上篮得分",
  "%投篮不中",
  "%犯规",
  "%抢断成功",
];

/** The commentary of each quarter that has begun, the newest line first. */
function commentary(match: BasketballMatch, now: number) {
  const minutes = minutesOf(match, now);
  return playedBy(match.course, minutes).map((period, quarter) => {
    const dice = new Dice(match.id, "commentary", quarter);
    const lines = Array.from({ length: 24 }, (_, index) => {
      const at = period.start + ((index + 0.5) / 24) * (period.end - period.start);
      const isHome = dice.chance(0.5);
      const player = dice.pick(squadOf(isHome ? match.home : match.away).slice(0, rotation)).name;
      const [away, home] = (["away", "home"] as const).map((side) => sum(pointsBy(match.course, side, at)));
      return {
        at,
        id: quarter * 100 + index,
        periodNum: quarter + 1,
        periodNumName: period.name,
        time: clockText(shareOf(period, at)),
        scores: `${away}-${home}`,
        teamType: isHome ? 1 : 2,
        data: dice.pick(moments).replace("%", player),
      };
    });
    const data = lines
      .filter(({ at }) => at <= minutes)
      .reverse()
      .map(({ at, ...line }) => line);
    return { name: period.name, data };
  });
}

/** By how much the home team led, minute by minute of play. */
function trend(match: BasketballMatch, now: number) {
  const minutes = minutesOf(match, now);
  const periods = playedBy(match.course, minutes);
  if (periods.length === 0) return [];
  const dice = new Dice(match.id, "trend");
  const leads = periods.map(({ start, end }) =>
    Array.from({ length: quarterMinutes }, (_, minute) => {
      const at = start + ((minute + 1) / quarterMinutes) * (end - start);
      const [home, away] = (["home", "away"] as const).map((side) => sum(pointsBy(match.course, side, at)));
      return { at, lead: home! - away! + dice.int(-3, 3) };
    })
      .filter(({ at }) => at <= minutes)
      .map(({ lead }) => lead),
  );
  return [
    {
      matchId: match.id,
      count: Math.max(4, periods.length),
      per: quarterMinutes,
      data: JSON.stringify(leads),
    },
  ];
}
