/*
 * Builds what the detail pages of a football match show at a given moment: head, timeline,
 * commentary and statistics. The course already holds the whole match, so each view compares its
 * entries with the minutes played, and what lies ahead stays untold. Timeline and commentary lay
 * entries from several sources on one time scale, "at", which orders and cuts them and is then
 * removed; the minute that is shown is a separate text. Statistics combine what the course counts
 * with figures drawn for the whole match and scaled by how much of it was played.
 */
import { Dice } from "./dice.ts";
import { EventKind, type FootballCourse, type FootballEvent, footballSide } from "./football.ts";
import { isBig } from "./leagues.ts";
import { playerIn, substitutionsOf } from "./lineups.ts";
import { type Match, minutesOf, type Period } from "./match.ts";
import { footballRow } from "./match_rows.ts";

type FootballMatch = Match<FootballCourse>;

/** A minute of the match in which something is told: by its place in the course, in minutes after the start. */
interface Told {
  at: number;
}

/**
 * An entry at exactly the current minute is already told. The order of the list stays as it was,
 * so callers may sort before or after.
 */
const toldBy = <T extends Told>(told: T[], minutes: number): T[] => told.filter(({ at }) => at <= minutes);

/** The head of a match's detail page. */
export function footballHead(match: FootballMatch, now: number) {
  // Three members leave the row because they are reshaped here. The running time exists only where
  // show begins with a digit: "63" becomes "63'", any other text gives undefined.
  const { show, status, planCnt, ...row } = footballRow(match, now);
  const isFollowed = isBig(match.league);
  return {
    baseInfo: {
      id: row.id,
      leagueId: row.leagueId,
      nameChsShort: row.leagueName,
      matchTime: row.matchTime,
      status: Number(status),
      dhUrl: row.dhUrl,
      video: row.video,
      homeName: row.homeName,
      homeLogo: row.homeLogo,
      homeRanking: row.homeRanking,
      guestName: row.guestName,
      guestLogo: row.guestLogo,
      guestRanking: row.guestRanking,
    },
    runningTime: /^\d/.test(show) ? `${show}'` : undefined,
    homeScore: row.homeScore90?.toString(),
    homeHalfScore: row.homeScoreHalf?.toString(),
    homeScoreOt: row.homeScoreOt?.toString(),
    homeScorePk: row.homeScorePk?.toString(),
    awayScore: row.guestScore90?.toString(),
    awayHalfScore: row.guestScoreHalf?.toString(),
    awayScoreOt: row.guestScoreOt?.toString(),
    awayScorePk: row.guestScorePk?.toString(),
    planCnt,
    live: true,
    lineup: isFollowed,
    injure: isFollowed,
    plan: planCnt > 0,
    ai: isFollowed,
    data: true,
    info: match.intelligence,
  };
}

/** The events of the timeline, oldest first: what the players did, and where a period ended. */
export function footballTimeline(match: FootballMatch, now: number) {
  const { course } = match;
  // Substitutions come from the line-ups, not from course.events. The periods that pass the filter
  // need a name in periodEnds, or the mark would read "undefined".
  const events = [
    ...course.events.filter(({ kind }) => kind !== EventKind.corner).map(eventMembers(match)),
    ...substitutionsIn(match),
    ...course.periods.filter(({ status }) => status % 2 === 0 || status === 5).map(periodMark(match)),
  ];
  // Sorting is stable, so at equal times events come before substitutions and both before the mark
  // of a period's end: a goal in the last moment stands above the score that includes it.
  return toldBy(
    events.sort((a, b) => a.at - b.at),
    minutesOf(match, now),
  ).map(({ at, ...event }) => event);
}

const eventMembers = (match: FootballMatch) => (event: FootballEvent) => ({
  at: event.at,
  kind: event.kind,
  isHome: Number(event.isHome),
  eventTime: event.minute,
  playerCh: event.player,
  playerId: String(playerIn(match, event).id),
});

/**
 * The player who comes on is playerId and the one who goes off playerId2, in the same order as the
 * two names in playerCh.
 */
const substitutionsIn = (match: FootballMatch) =>
  [match.home, match.away].flatMap((team) =>
    substitutionsOf(match, team).map(({ at, minute, on, off }) => ({
      at,
      kind: 11,
      isHome: Number(team === match.home),
      eventTime: minute,
      playerCh: `${on.name}↑${off.name}↓`,
      playerId: String(on.id),
      playerId2: String(off.id),
    })),
  );

const periodEnds: Record<number, string> = { 2: "中场", 4: "完场", 5: "加时", 6: "点球" };

const periodMark =
  ({ course }: FootballMatch) =>
  ({ status, end }: Period) => {
    // The sides are asked for as of the period's end, not as of now, so the half-time mark keeps
    // its score when more goals follow.
    const [home, away] = [true, false].map((isHome) => footballSide(course, isHome, end));
    // Extra time and the shoot-out show their own scores; the other marks fall back to the running
    // score.
    const member = ({ 5: "extraTimeScore", 6: "shootOutScore" } as const)[status] ?? "score";
    return { at: end, kind: 5, halfScore: `${periodEnds[status]} ${home![member]}-${away![member]}` };
  };

/** "%" stands for the player. */
const eventTexts: Record<number, string[]> = {
  [EventKind.goal]: [
    "球进了！%破门得分。",
    "%禁区内起脚，球进了！",
    "%头球攻门，得分！",
    "%冷静推射远角，球进了！",
  ],
  [EventKind.penalty]: ["点球命中！%一蹴而就。"],
  [EventKind.ownGoal]: ["乌龙球！%不慎将球碰入自家球门。"],
  [EventKind.missedPenalty]: ["点球没有打进！%错失良机。"],
  [EventKind.red]: ["红牌！%被直接罚下。"],
  [EventKind.secondYellow]: ["%两黄变一红，被罚下场。"],
  [EventKind.yellow]: ["%犯规，裁判出示黄牌。", "%拉倒对手，吃到黄牌。"],
  [EventKind.corner]: ["获得角球，%上前主罚。", "%开出角球，被防守方顶出。"],
};

/**
 * Each text follows directly after a team's name, so it has to begin with what the team does.
 */
const quietMoments = [
  "在中场耐心倒脚，寻找机会。",
  "从边路传中，被后卫解围。",
  "加快了节奏，把球推进到前场。",
  "连续逼抢，夺回了球权。",
  "的直塞球力量大了一些，出了底线。",
  "全队退回半场，等待反击。",
  "获得前场任意球，战术配合没有打成。",
  "控制着球权，对手不急于上抢。",
];

/** What the commentators write, the newest line first. */
export function footballCommentary(match: FootballMatch, now: number) {
  const { id, course, home, away } = match;
  // One dice serves the whole commentary, and all lines are written before the cut by time. Which
  // draws are made therefore does not depend on now; a draw added in between shifts those after
  // it.
  const dice = new Dice(id, "commentary");
  const halves = course.periods.filter(({ status }) => status === 2 || status === 4);
  // Two halves of seven lines need 14 texts, and two shuffles of the eight give 16. The first half
  // takes places 0 to 6 and so never repeats itself.
  const moments = [...dice.shuffle(quietMoments), ...dice.shuffle(quietMoments)];
  const quiet = halves.flatMap(({ status, start }, half) =>
    [3, 9, 15, 21, 27, 34, 40].map((from, index) => {
      // A start of 21 and a draw of 2 give minute 23, told at 22.5 minutes into the half, the
      // middle of that minute. It is shown as "23", or as "68" in the second half.
      const minute = from + dice.int(0, 4);
      return {
        at: start + minute - 0.5,
        kind: 0,
        processTime: String(minute + (status === 4 ? 45 : 0)),
        content: dice.pick([home, away]).name + moments[half * 7 + index]!,
      };
    }),
  );
  const events = course.events.map((event) => {
    const { at, kind, minute, player, isHome } = event;
    // For an own goal the side is turned round: with isHome true the line opens with the away
    // team, as the text speaks of the player's own net.
    const team = isHome === (kind !== EventKind.ownGoal) ? home : away;
    // Only the first "%" is replaced, so a text may hold just one.
    const text = dice.pick(eventTexts[kind]!).replace("%", player);
    return { at, kind, processTime: minute, content: `${team.name}：${text}` };
  });
  const changes = [home, away].flatMap((team) =>
    substitutionsOf(match, team).map(({ at, minute, on, off }) => ({
      at,
      kind: 11,
      processTime: minute,
      content: `${team.name}换人：${on.name}换下${off.name}。`,
    })),
  );
  const whistles = halves.flatMap(({ name, start, end }) => [
    { at: start, kind: 48, processTime: "", content: `${name}开始。` },
    { at: end, kind: 5, processTime: "", content: `${name}结束。` },
  ]);
  // The cut comes before the sorting here, and the order is newest first, the reverse of the
  // timeline.
  return toldBy([...quiet, ...events, ...changes, ...whistles], minutesOf(match, now))
    .sort((a, b) => b.at - a.at)
    .map(({ at, ...line }) => line);
}

/** What the statistics of a side follow from. */
interface Play {
  side: ReturnType<typeof footballSide>;
  /** Goals that it has shot itself. */
  shot: number;
  /** How much of the match was played: 1 after the second half. */
  played: number;
  /** How much of the time it had the ball, from 0 to 1. */
  possession: number;
  /**
   * Made afresh for each statistic and side, so that adding a statistic does not change the
   * figures of the others.
   */
  dice: Dice;
}

/** A statistic: its code, its name, and what it counts. */
type Statistic = [kind: number, name: string, value: (play: Play) => number];

/**
 * Draws the figure for the whole match first and then scales it, rounded down: a draw of 6 shows 3
 * at half of the match and 6 at its end. In extra time played exceeds 1, so the result can pass
 * the upper bound.
 */
const grows =
  (least: number, most: number) =>
  ({ played, dice }: Play): number =>
    Math.floor(dice.int(least, most) * played);

const saved = grows(1, 5);
const harmlessFouls = grows(5, 13);

/**
 * Goals count as shots on target, so this figure cannot fall below the goals that the side shot
 * itself.
 */
const onTarget: Statistic = [4, "射正球门", (play) => play.shot + saved(play)];
const offTarget: Statistic = [34, "射偏球门", grows(2, 9)];
const attacks: Statistic = [
  43,
  "进攻",
  ({ possession, played, dice }) => Math.floor((200 * possession + dice.int(-8, 8)) * played),
];
/**
 * Corners stay outside the scaling because they are already counted up to the minute; only the
 * rest is an estimate for the whole match.
 */
const dangerousAttacks: Statistic = [
  44,
  "危险进攻",
  ({ side, possession, played, dice }) =>
    side.corners + Math.floor((70 * possession + dice.int(-6, 6)) * played),
];
const corners: Statistic = [6, "角球", ({ side }) => side.corners];
const reds: Statistic = [13, "红牌", ({ side }) => side.red];
const yellows: Statistic = [11, "黄牌", ({ side }) => side.yellow];
/**
 * Uses no dice, so that the successful passes start from the very same total. Half of the
 * possession over a full match gives 460 passes, of which 0.83, or 381, succeed.
 */
const passes = ({ possession, played }: Play): number => Math.floor(920 * possession * played);

/**
 * Some statistics also stand in the summary. Both places compute them from the same match, code
 * and side, which keeps the two figures alike.
 */
const groups: [title: string, statistics: Statistic[]][] = [
  ["进攻", [attacks, dangerousAttacks, onTarget, offTarget, corners]],
  [
    "组织",
    [
      [25, "传球", passes],
      // Who has the ball more often also loses it less.
      [26, "传球成功", (play) => Math.floor(passes(play) * (0.68 + play.possession * 0.3))],
      [27, "长传", grows(20, 60)],
    ],
  ],
  [
    "防守",
    [
      [28, "抢断", grows(8, 22)],
      [29, "解围", grows(8, 30)],
      [30, "犯规", (play) => play.side.yellow + play.side.red + harmlessFouls(play)],
      yellows,
      reds,
    ],
  ],
];

/**
 * Own goals are left out: they count in the score but are no shot of the side that gains by them.
 */
const isShot = ({ kind }: FootballEvent) => kind === EventKind.goal || kind === EventKind.penalty;

/** Nothing is counted during the breaks. */
function playedBy({ periods }: FootballCourse, minutes: number): number {
  const halves = periods.filter(({ status }) => status === 2 || status === 4 || status === 5);
  // A period yet to come adds 0 and a finished one its full length. With a first half from 0 to
  // 47, minute 55 in the break still counts 47.
  const sum = halves.reduce(
    (total, { start, end }) => total + Math.max(0, Math.min(minutes, end) - start),
    0,
  );
  // 95 minutes of play make 1, and extra time takes it above that.
  return sum / 95;
}

/** The statistics of both sides, in groups, with those of the summary. */
export function footballStatistics(match: FootballMatch, now: number) {
  const minutes = minutesOf(match, now);
  if (minutes < 0) return { topDetail: [], technicDetail: [] };
  const { id, course } = match;
  const played = playedBy(course, minutes);
  // Drawn once for the home side; the guests get the rest, so both add up to 100. It stays fixed
  // during the match.
  const possession = new Dice(id, "possession").int(38, 62);
  const compare = ([kind, technicCn, value]: Statistic) => {
    const [homeData, guestData] = [true, false].map((isHome) =>
      String(
        value({
          side: footballSide(course, isHome, minutes),
          shot: course.events.filter(
            (event) => event.at < minutes && event.isHome === isHome && isShot(event),
          ).length,
          played,
          possession: (isHome ? possession : 100 - possession) / 100,
          dice: new Dice(id, kind, String(isHome)),
        }),
      ),
    );
    return { kind, technicCn, homeData, guestData };
  };
  const topDetail = [attacks, dangerousAttacks, onTarget, offTarget, corners, reds, yellows].map(compare);
  // Possession is added by hand because its two values come from one draw, while compare works out
  // each side separately.
  topDetail.push({
    kind: 14,
    technicCn: "控球率",
    homeData: String(possession),
    guestData: String(100 - possession),
  });
  const technicDetail = groups.map(([title, statistics]) => ({
    title,
    technicDetail: statistics.map(compare),
  }));
  return { topDetail, technicDetail };
}
