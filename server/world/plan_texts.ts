import type { Bet } from "./bets.ts";
import type { Dice } from "./dice.ts";
import type { Match } from "./match.ts";

const titles: ((home: string, away: string, league: string) => string)[] = [
  (home, away) => `${home}主场气势正盛，${away}能否顶住开场半小时？`,
  (home, away) => `${away}连续客场作战，体能是本场最大的变数，${home}有备而来`,
  (home, away, league) => `${league}焦点战：${home}对${away}，数据给出的方向很清楚`,
  (home, away) => `临场信息更新：${home}主力回归，${away}防线告急`,
  (home, away) => `${home}与${away}近期交锋有规律，这一场值得重点关注`,
  (home, away, league) => `${league}精选 ${home} VS ${away}，抢分大战谁更稳`,
  (home) => `${home}不容有失，从阵容和赛程看本场的机会`,
  (_, away) => `别只看排名！${away}这一场被低估了吗？`,
];

const subtitles = ["近期状态正佳，稳字当头", "基本面与数据双重支持", "临场更新，建议赛前半小时查看", "", ""];

const openings = [
  "两队近五次交手各有胜负，场面都不沉闷，但最后二十分钟往往决定走向。",
  "主队最近三个主场都取得了进账，进攻端的效率在联赛里排在前列。",
  "客队一周双赛，中场轮换的空间不大，下半场的跑动数据明显下滑。",
  "从公开训练看，主队会继续沿用上一轮的首发，默契度不成问题。",
];
const reasons = [
  "关键球员的伤停名单已经确认，对阵容的影响比外界想象的要小。",
  "近十场的数据里，这支球队在同级别对手面前的表现非常稳定。",
  "教练在赛前发布会上透露了更主动的打法，节奏会比平时更快。",
  "赔付指数从初盘到现在只有小幅调整，说明市场的判断与我们一致。",
  "裁判的执法尺度偏松，对抗多，身体占优的一方更舒服。",
];

export interface PlanTexts {
  title: string;
  subtitle: string;
  summary: string;
  feeContent: string;
  advert: string;
}

/** What the expert writes about a match. Nothing before `feeContent` gives the picks away. */
export function writePlan(
  { home, away, league, placeOf }: Match,
  bet: Bet,
  picks: string[],
  dice: Dice,
): PlanTexts {
  const names = picks.map((pick) => bet.options.find(({ i }) => i === pick)!.n);
  const [first, second, third] = dice.shuffle(reasons);
  return {
    title: dice.pick(titles)(home.name, away.name, league.name),
    subtitle: dice.pick(subtitles),
    advert: dice.chance(0.2) ? "<p>关注我，每天赛前一小时更新重点场次。</p>" : "",
    summary: `<p>${dice.pick(openings)}</p><p>${first}</p>`,
    feeContent:
      `<p><strong>${home.name} VS ${away.name}</strong></p><p>${second}${third}</p>` +
      "<table><tr><th>球队</th><th>排名</th></tr>" +
      `<tr><td>${home.name}</td><td>${placeOf(home)}</td></tr><tr><td>${away.name}</td><td>${placeOf(away)}</td></tr></table>` +
      `<p>${bet.name}${bet.line ? `（${bet.line}）` : ""}：<span style="color:#e03e4e">${names.join("，次选")}</span></p>`,
  };
}
