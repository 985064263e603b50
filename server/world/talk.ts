/*
 * Builds lists of short remarks by fans that suit a match at a given time, and takes one of them
 * by its turn. The state of the match decides which list is built: called off, not begun, or under
 * way in one of two sports, and both sports share the remarks for a match that is over. A course
 * already holds what happens later, so goals, points, cards and substitutions are cut off at the
 * current minute, and the final score is used only after the end. Nothing is kept between calls;
 * what varies comes from the time, the dice and the turn.
 */
import { type BasketballCourse, pointsBy, sum } from "./basketball.ts";
import { timeText } from "./days.ts";
import type { Dice } from "./dice.ts";
import { EventKind, type FootballCourse, type FootballEvent, footballSide, isGoal } from "./football.ts";
import type { Team } from "./leagues.ts";
import { substitutionsOf } from "./lineups.ts";
import { calledOffBy, endOf, type Match, minutesOf, periodAt, phaseOf, scoreText } from "./match.ts";
import { squadOf } from "./squads.ts";
import { marginOf, sportOf, whenText } from "./stories.ts";

/**
 * What a fan writes about a match at some time. It names its teams and players, and fits its score and minute. Remarks
 * with neighbouring turns differ.
 */
export function remarkOn(match: Match, now: number, dice: Dice, turn = dice.int(0, 999)): string {
  // The remainder keeps any turn inside the list: with the 16 lines before a match, turn 17 gives
  // index 1. No branch may return an empty list, and the shortest, after a red card, has two
  // lines, so turns 4 and 5 still differ.
  const remarks = remarksOn(match, now, dice);
  return remarks[turn % remarks.length]!;
}

function remarksOn(match: Match, now: number, dice: Dice): string[] {
  // This comes first because a match that was called off must get neither a preview nor remarks on
  // its course.
  if (calledOffBy(match, now)) {
    const { home, away } = match;
    return [
      `${home.name}对${away.name}怎么不${sportOf(match) === 2 ? "打" : "踢"}了`,
      "白等了",
      "等官方通知吧",
    ];
  }
  // From here on the sport decides which course the match has, and the casts below rely on that.
  if (phaseOf(match, now) === "before") return before(match, now, dice);
  return sportOf(match) === 2
    ? onBasketball(match as Match<BasketballCourse>, now, dice)
    : onFootball(match as Match<FootballCourse>, now, dice);
}

function before(match: Match, now: number, dice: Dice): string[] {
  const { home, away, start, league, placeOf } = match;
  const isBasketball = sportOf(match) === 2;
  // Shuffled so that the favour doesn't go to the home side each time. The star is taken from the
  // same team, as a later line tells the rival to mark him.
  const [team, rival] = dice.shuffle([home, away]) as [Team, Team];
  const star = squadOf(team)[isBasketball ? dice.int(0, 4) : dice.int(7, 10)]!.name;
  const when = whenText(start, now);
  return [
    `${home.name}那场是${timeText(start, "HH:mm")}吧`,
    `${home.name}首发会不会轮换`,
    isBasketball ? `${away.name}客场能赢吗` : `${away.name}客场能拿分吗`,
    `就等${home.name}对${away.name}了`,
    `${star}能首发吗`,
    `我看好${team.name}`,
    `${when}最想看${league.name}的${home.name}对${away.name}`,
    `${star}最近状态可以的`,
    `有人买了${home.name}对${away.name}的方案吗`,
    `${when}${home.name}对${away.name}，谁一起看`,
    `${rival.name}得看住${star}`,
    `${team.name}排第${placeOf(team)}，${rival.name}排第${placeOf(rival)}，不好说`,
    isBasketball ? `${home.name}主场，先看第一节再说` : `${home.name}主场，先看十分钟再说`,
    `感觉${home.name}对${away.name}会很胶着`,
    isBasketball ? `${star}${when}能砍多少分` : `${star}要是能早点进球就好看了`,
    `${rival.name}球迷先来报个到`,
  ];
}

/** The last minutes in which one still talks about a goal. */
const freshMinutes = 6;

/** Right after a goal everybody writes. In basketball one scores too often for that. */
export function hasJustScored(match: Match, now: number): boolean {
  const minutes = minutesOf(match, now);
  // A goal at 30 counts from 30 until just before 32. The first condition keeps out goals that the
  // course holds but nobody has seen yet.
  const isFresh = ({ at }: FootballEvent) => at <= minutes && minutes - at < 2;
  return (
    sportOf(match) === 1 &&
    (match as Match<FootballCourse>).course.events.some((event) => isGoal(event) && isFresh(event))
  );
}

function onFootball(match: Match<FootballCourse>, now: number, dice: Dice): string[] {
  const { home, away, course } = match;
  const minutes = minutesOf(match, now);
  // Goals in extra time are added to the score, as the lists of matches do; without them a remark
  // would contradict the score shown.
  const [own, other] = [true, false].map((isHome) => {
    const { score, extraTimeScore = 0 } = footballSide(course, isHome, minutes);
    return score + extraTimeScore;
  }) as [number, number];
  const score = scoreText({ home: own, away: other });
  const lead = Math.abs(own - other);
  const ahead = own > other ? home : other > own ? away : undefined;
  // When nobody leads this is the home team, which the line about substitutions in the second half
  // then names.
  const behind = ahead === home ? away : home;
  const past = course.events.filter(({ at }) => at <= minutes);
  if (phaseOf(match, now) === "over") return afterwards(match, now);

  // The last match in the list is the latest one only because the events stand in order of time.
  const latest = past.findLast((event) => isGoal(event) || event.kind === EventKind.red);
  // After a goal at 30, minute 31 brings a remark on it with a chance of 0.9 and minute 33 with
  // 0.6; from 36 on the talk is general again.
  if (latest && minutes - latest.at < freshMinutes && dice.chance(hasJustScored(match, now) ? 0.9 : 0.6)) {
    const team = latest.isHome ? home : away;
    if (latest.kind === EventKind.red) return [`${latest.player}这张红牌没得说`, `${team.name}少一人了，难`];
    if (latest.kind === EventKind.ownGoal)
      return ["乌龙了……", `${latest.player}太倒霉了`, `${score}，这球送的`];
    return [
      `${latest.player}！！！`,
      `进了！${score}`,
      `${latest.player}这球漂亮`,
      `${team.name}牛`,
      `第${latest.minute}分钟，${latest.player}，记住这个进球`,
    ];
  }

  const { status } = periodAt(course, minutes);
  if (status === 3)
    return [
      `半场${score}`,
      "中场休息，去倒杯水",
      ahead ? `${behind.name}下半场得攻出来了` : "下半场应该会放开踢",
      `上半场${dice.pick([home, away]).name}踢得更顺`,
    ];
  if (status === 6) return ["点球大战了，不敢看", "门将加油", "心脏受不了"];
  // Counted from the real start of the second half, so a longer first half doesn't bring it
  // forward: with a start at 62 it holds after 97.
  const isLate = status === 4 && minutes > course.periods[2]!.start + 35;
  const player = onPitch(match, dice.pick([home, away]), minutes, dice);
  const lines = [
    `${player}跑得真勤快`,
    `${player}这脚传球可以`,
    `${player}刚才那下差一点`,
    "裁判尺度有点松",
    "这个角球防得太松了",
    `给${player}传啊`,
  ];
  if (own + other < 3) lines.push("节奏有点慢", "门将今天状态不错");
  else lines.push("这场进球真多");
  if (status === 5) lines.push("加时了，体能见真章", "两边都跑不动了");
  // Exactly one case applies: 3-0 is settled, 2-1 names both teams, 1-1 waits for the next goal.
  // The line that no goal has come yet is reached only at 0-0, after minute 30.
  if (lead > 2) lines.push(`${score}，没悬念了`);
  else if (ahead)
    lines.push(`${ahead.name}稳住`, `${behind.name}中场丢球太多`, `${score}，${behind.name}还有机会`);
  else if (own > 0) lines.push(`${score}，谁再进一个谁赢`);
  else if (minutes > 30) lines.push("到现在还没进球，急");
  if (isLate) lines.push("最后几分钟了", ahead ? `${behind.name}全压上去了` : "感觉要平了");
  else if (status === 4) lines.push(`${behind.name}该换人了`);
  return lines;
}

/** One of those in front who is still playing. */
function onPitch(match: Match<FootballCourse>, team: Team, minutes: number, dice: Dice): string {
  // Substitutions hold the player himself and are compared as objects, whereas events hold only
  // his name.
  const off = substitutionsOf(match, team).flatMap((change) => (change.at <= minutes ? [change.off] : []));
  const gone = match.course.events.filter(
    ({ at, kind }) => at <= minutes && (kind === EventKind.red || kind === EventKind.secondYellow),
  );
  const left = squadOf(team)
    .slice(5, 11)
    .filter((player) => !off.includes(player) && !gone.some((event) => event.player === player.name));
  return dice.pick(left).name;
}

function onBasketball(match: Match<BasketballCourse>, now: number, dice: Dice): string[] {
  const { home, away, course } = match;
  const minutes = minutesOf(match, now);
  const [own, other] = (["home", "away"] as const).map((side) => sum(pointsBy(course, side, minutes))) as [
    number,
    number,
  ];
  const score = scoreText({ home: own, away: other });
  const ahead = own > other ? home : other > own ? away : undefined;
  const behind = ahead === home ? away : home;
  const lead = Math.abs(own - other);
  if (phaseOf(match, now) === "over") return afterwards(match, now);
  const period = periodAt(course, minutes);
  // Odd numbers stand for breaks here, but overtime is played, so it is left out by its name.
  if (period.status % 2 === 1 && period.name !== "加时")
    return [
      `${period.name}，${score}`,
      "趁休息去拿瓶水",
      ahead ? `${ahead.name}领先${lead}分` : "打平了，好看",
    ];
  const player = squadOf(dice.pick([home, away]))[dice.int(0, 4)]!.name;
  const lines = [
    `${player}今天手感怎么样`,
    `${player}这个背身单打可以`,
    "又一个失误，稳一点啊",
    "罚球得罚进啊",
    `${player}这个挡拆打得漂亮`,
    `防${player}得有人协防`,
    "篮板！篮板！",
    "这也吹？",
  ];
  // A lead of 15 calls for a time-out and one of 7 to 14 for calm. Below that, 50-48 is called
  // close, but 8-6 adds nothing because only 14 points have been scored.
  if (ahead && lead >= 15) lines.push(`${lead}分了，${behind.name}叫暂停吧`, `${ahead.name}今天太准了`);
  else if (ahead && lead > 6) lines.push(`${ahead.name}稳住`, `${score}，${behind.name}追得上`);
  else if (own + other > 20) lines.push(`${score}，咬得很紧`, ahead ? "就差一两个球" : "又打平了");
  if (period.name === "第四节" && lead <= 8) lines.push("最后一节了，谁先手软谁输");
  return lines;
}

function afterwards(match: Match, now: number): string[] {
  const { home, away, course } = match;
  const result = `${home.name}${scoreText(course.final)}${away.name}`;
  const margin = marginOf(match, home);
  // One says goodbye only within an hour of the end; later the list simply starts with the next
  // lines.
  const farewells = now - endOf(match) < 3_600_000 ? ["看完了，收工", "散了散了，下一场见"] : [];
  if (margin === 0)
    return [
      ...farewells,
      `${result}，握手言和`,
      `${away.name}客场打平可以接受`,
      `${home.name}主场没赢有点可惜`,
      "平局，谁都不痛快",
      `我还以为${home.name}能赢`,
      `${away.name}这一分拿得不容易`,
      "买平的朋友出来走两步",
      `两队踢得都还行，${result}也算合理`,
      `${home.name}最后那几脚太急了`,
      `${away.name}这场拼得真凶`,
    ];
  const [winner, loser] = margin > 0 ? [home, away] : [away, home];
  const isClear = Math.abs(margin) >= (sportOf(match) === 2 ? 15 : 3);
  return [
    ...farewells,
    ...(isClear
      ? [`${loser.name}这场完全没状态`, `${winner.name}赢得太轻松了`]
      : [`${loser.name}还是差口气`, `${loser.name}输得有点冤`]),
    `${result}，${winner.name}赢得不冤`,
    `${loser.name}回去好好看录像吧`,
    `恭喜${winner.name}`,
    `${result}，这场没白看`,
    `${winner.name}球迷可以乐几天了`,
    `${loser.name}下一场得换个打法`,
    `早说了别小看${winner.name}`,
    "有集锦吗，前面没看到",
  ];
}
