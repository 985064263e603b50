/*
 * Writes the Chinese text of a plan in three stages: the heading, a summary for everybody, and the
 * paid analysis as HTML. The heading is made while the plan is being written and draws from that
 * plan's own dice. Summary and analysis need the finished plan; they handle its picks one by one
 * and seed their dice from ids and the publication time. Form and places are asked for as of
 * `published`, not the current time.
 */
import type { Bet } from "./bets.ts";
import { timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import type { Team } from "./leagues.ts";
import { type Match, scoreText } from "./match.ts";
import type { Pick, Plan } from "./plans.ts";
import { squadOf } from "./squads.ts";
import { formText, lastMatchesOf, missingIn, placeAt, sportOf } from "./stories.ts";
import type { World } from "./world.ts";

/**
 * `bet` is the name of the bet and not the option chosen, so a title made from these can't give
 * the pick away.
 */
interface Names {
  home: string;
  away: string;
  league: string;
  bet: string;
  /** Of either side, somebody who starts. */
  homeStar: string;
  awayStar: string;
}

export type Title = (names: Names) => string;

/**
 * Plans take these by the author's place modulo their number: with 18 of them, the nineteenth plan
 * of a match (18 % 18 = 0) repeats the first one's title.
 */
const titles: Title[] = [
  ({ home, away, homeStar }) => `${home}对${away}：先看${homeStar}，再看盘口`,
  ({ home, away, league }) => `${league}焦点战：${home}对${away}，数据给出的方向很清楚`,
  ({ home, away, bet }) => `${home}VS${away}，${bet}我选好了`,
  ({ home, away, awayStar }) => `${awayStar}领衔，${away}做客${home}有没有机会？`,
  ({ home, away }) => `${home}与${away}近期战绩对照，有几处值得留意`,
  ({ home, away, league }) => `${league}精选 ${home} VS ${away}，抢分大战谁更稳`,
  ({ home, away }) => `${home}不容有失，从阵容和赛程看${away}的机会`,
  ({ away, home }) => `别只看排名！做客${home}的${away}被低估了吗？`,
  ({ homeStar, awayStar, home }) => `${homeStar}遇上${awayStar}，${home}主场这样看`,
  ({ home, away, bet }) => `${home}对${away}：${bet}怎么选，答案在这里`,
  ({ home, away, bet }) => `写给想看懂${home}对${away}的人：${bet}思路`,
  ({ away, awayStar }) => `${away}有${awayStar}，这场就有得打`,
  ({ home, away }) => `${home}迎战${away}，先看两边的板凳`,
  ({ home, homeStar, away }) => `${away}防得住${homeStar}吗？聊聊${home}的主场`,
  ({ home, away, league }) => `${league}这几场，${home}对${away}最值得研究`,
  ({ home, away, bet }) => `${bet}拆解：${home} VS ${away}`,
  ({ home, away }) => `盘口有点意思，${home}对${away}值得一看`,
  ({ home, away }) => `${home}对${away}：赛程和体能先算一遍`,
];

const subtitles = [
  "稳字当头，一场一场来",
  "基本面与数据双重支持",
  "临场有变化会更新",
  "看完近十场录像写的",
  "",
  "",
];

/**
 * Every plan carries these fields; for a plan on several matches the title gets a prefix later.
 */
export interface PlanTexts {
  title: string;
  subtitle: string;
  advert: string;
}

/** For the plans of a match, which stand in one list: one after the other. */
export const titlesFor = ({ id }: Match): Title[] => new Dice("titles", id).shuffle(titles);

/** What the expert writes above a plan. Nothing of it gives the picks away. */
export function headPlan(match: Match, bet: Bet, titleFor: Title, dice: Dice): PlanTexts {
  const { home, away, league } = match;
  // Both stars are drawn even if the title names neither. The caller goes on drawing from the same
  // dice, so one draw more or less here changes the activity and readers of the plan too.
  const starOf = (team: Team) => squadOf(team)[sportOf(match) === 2 ? dice.int(0, 4) : dice.int(7, 10)]!.name;
  return {
    title: titleFor({
      ...{ home: home.name, away: away.name, league: league.name, bet: bet.name },
      ...{ homeStar: starOf(home), awayStar: starOf(away) },
    }),
    subtitle: dice.pick(subtitles),
    advert: dice.chance(0.2) ? "<p>关注我，每天赛前一小时更新重点场次。</p>" : "",
  };
}

/**
 * Sentences are joined without a separator, so "" stands for one that is left out.
 */
const paragraph = (...sentences: string[]): string => `<p>${sentences.join("")}</p>`;

/** What everybody may read: how the teams come to the match. */
export const summaryOf = ({ picks, published, id }: Plan, world: World): string =>
  picks.map(({ match }) => situationOf(match, published, world)).join("") +
  paragraph(
    new Dice("summary", id).pick([
      "完整的分析和选择在下面。",
      "我的看法写在方案里。",
      "方向已经有了，细节见方案。",
    ]),
  );

function situationOf(match: Match, published: number, world: World): string {
  const { home, away } = match;
  const form = (team: Team) => {
    const last = lastMatchesOf(world, match, team, published);
    return last.length > 0
      ? `${team.name}近${last.length}场${formText(last, team)}`
      : `${team.name}新赛季首次亮相`;
  };
  const missing = [home, away].flatMap((team) => missingIn(match, team).map(({ player }) => player.name));
  return paragraph(
    `${form(home)}，${form(away)}。`,
    missing.length > 0
      ? `伤停方面，${missing.join("、")}确定缺席，都不是首发，对阵容的影响有限。`
      : "两队都没有新的伤停，可以派出最强阵容。",
  );
}

const reasons = [
  "从初盘到现在赔率只有小幅调整，说明市场的判断与我一致。",
  "我把两队的赛程排在一起看过，体能不会是这一场的决定因素。",
  "如果临场首发有大的变化，我会补充到方案里。",
];
const reasonsForFavourite = [...reasons, "这个选择不追求高赔，看重的是稳定。"];
/** Who picks what pays more takes a risk. */
const highestSafePrice = 2;

/** What is paid for: why, and the picks. */
export const analysisOf = ({ picks, published }: Plan, world: World): string =>
  picks.map((pick) => reasonsFor(pick, published, world)).join("");

function reasonsFor({ match, bet, picks }: Pick, published: number, world: World): string {
  const { home, away } = match;
  // Keeps the order of `picks`, first choice first. Each id must come from this bet's own options.
  const options = picks.map((choice) => bet.options.find(({ i }) => i === choice)!);
  // Every choice has to qualify: 1.85 with 2.00 does, 1.85 with 3.20 doesn't.
  const isSafe = options.every(({ o }) => Number(o) <= highestSafePrice);
  const [gains, loses] = sportOf(match) === 2 ? ["得分", "失分"] : ["进球", "失球"];
  const rows = [home, away].map((team) => {
    const last = lastMatchesOf(world, match, team, published);
    // Average per match, scored for true and conceded for false. Without matches the divisor 1
    // gives 0.0 instead of NaN.
    const goals = (own: boolean) =>
      last.reduce((sum, { home, course: { final } }) => {
        // `home` is the earlier match's home side here and hides the outer one. A team that won
        // 1:3 away has isHome false, so own = true adds 3 and own = false adds 1.
        const isHome = home === team;
        return sum + (isHome === own ? final.home : final.away);
      }, 0) / Math.max(1, last.length);
    const place = placeAt(world, match, team, published)?.place;
    return { team, last, place, scored: goals(true).toFixed(1), conceded: goals(false).toFixed(1) };
  });
  const [own, other] = rows as [(typeof rows)[number], (typeof rows)[number]];
  // Cups and the first rounds have no places.
  const hasPlaces = rows.every(({ place }) => place !== undefined);
  // The place cell hangs on the same condition as its heading below; both must change together or
  // the columns shift.
  const cells = rows.map(
    ({ team, place, last, scored, conceded }) =>
      `<tr><td>${team.name}</td>${hasPlaces ? `<td>${place}</td>` : ""}<td>${formText(last, team) || "-"}</td><td>${scored}</td><td>${conceded}</td></tr>`,
  );
  // Either side may have been at home. The text calls this the last meeting, so the list has to
  // run from the newest match back; without a meeting the sentence is dropped.
  const met = lastMatchesOf(world, match, home, published, 30).find(
    (before) => before.home === away || before.away === away,
  );
  // Two choices A and B end up as "A，次选B".
  return [
    paragraph(`<strong>${home.name} VS ${away.name}</strong>`),
    paragraph(
      `${home.name}近${own.last.length}场场均${gains}${own.scored}、${loses}${own.conceded}，${away.name}是${other.scored}和${other.conceded}。`,
      met
        ? `两队上次交手在${timeText(met.start, "M月d日")}，${met.home.name}${scoreText(met.course.final)}${met.away.name}。`
        : "",
      new Dice("analysis", match.id, published).pick(isSafe ? reasonsForFavourite : reasons),
    ),
    `<table><tr><th>球队</th>${hasPlaces ? "<th>排名</th>" : ""}<th>近况</th><th>场均${gains}</th><th>场均${loses}</th></tr>${cells.join("")}</table>`,
    paragraph(
      `${bet.name}${bet.line ? `（${bet.line}）` : ""}：<span style="color:#e03e4e">${options.map(({ n }) => n).join("，次选")}</span>`,
    ),
  ].join("");
}
