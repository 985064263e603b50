import { timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { authors } from "./experts.ts";
import { coverOf, portraitOf } from "./pictures.ts";
import { ArticleKind, publishes, recordings } from "./publications.ts";

const minute = 60_000;
/** Every so often somebody publishes something. */
const paceMs = 47 * minute;

const headlines = [
  "榜首大战今晚打响，两队首发各有一处悬念",
  "连续六轮不败之后，这支升班马做对了什么",
  "官方：联赛第二十轮三场比赛调整开球时间",
  "门将扑出两粒点球，客队十人应战带走一分",
  "伤停更新：主力中卫恢复合练，周末有望进入大名单",
  "冬窗前瞻：谁最需要一名中锋？我们把二十支球队的射门转化率排了一遍，答案和想象的不太一样",
  "雨战",
  "主帅赛后：换人晚了五分钟，责任在我",
  "青训日记：十七岁的边锋第一次随一线队远征",
];
const clips = [
  "一分钟回放：昨晚最漂亮的一次反击",
  "更衣室里的三十秒",
  "这脚任意球绕过了五个人的人墙，还绕过了所有人的判断",
];

const writers = authors.filter((expert) => publishes(expert, ArticleKind.text));
const filmers = authors.filter((expert) => publishes(expert, ArticleKind.video));

/** A newspaper that goes on for ever. Its ids grow with the time. */
export function newsBefore(now: number, id = Number.POSITIVE_INFINITY, count = 20) {
  const newest = Math.floor(now / paceMs);
  const first = Math.min(newest, id - 1);
  return Array.from({ length: count }, (_, index) => newsItem(first - index));
}

export function findNews(id: number, now: number) {
  const newest = Math.floor(now / paceMs);
  return newest - 5_000 < id && id <= newest ? newsItem(id) : undefined;
}

function newsItem(id: number) {
  const dice = new Dice("news", id);
  const isVideo = id % 5 === 3;
  // Most of it comes from the app's own desk, some from its experts.
  const expert = isVideo || dice.chance(0.4) ? dice.pick(isVideo ? filmers : writers) : undefined;
  const titles = isVideo ? clips : headlines;
  return {
    id,
    classId: 1,
    type: isVideo ? ArticleKind.video : 1 + (id % 2),
    title: titles[id % titles.length]!,
    imgs: isVideo || dice.chance(0.85) ? coverOf("preview", id) : undefined,
    imgRatio: "1.5",
    video: isVideo ? recordings.lying : undefined,
    publisherName: expert?.name ?? "赛澜汇体育",
    logo: expert && portraitOf(expert),
    publisherId: expert && `9${expert.id}`,
    expertId: expert?.id,
    publishTime: timeText(id * paceMs),
    pv: dice.chance(0.1) ? undefined : `${dice.int(90, 80_000)}阅读`,
  };
}

const paragraphs = [
  "比赛日的清晨，训练基地的草皮刚刚浇过水。主队连续第三周以同一套阵容热身，客队则迟迟没有公布随队名单。",
  "从数据看，两队最近五场的场均射门相差不到一次，真正拉开差距的是定位球：主队本赛季三分之一的进球来自角球和前场任意球。",
  "“我们不会因为对手是谁而改变自己。”主帅在发布会上说，“但我们会因为下雨而改变鞋钉。”",
  "客队的问题出在右路。边后卫压上之后留下的空当，最近四场里被对手利用了七次，其中两次直接导致失球。",
  "如果比赛进入最后二十分钟仍是平局，板凳厚度会成为决定性的因素。",
];

/** What one reads: some text, a picture, a table that is wider than a phone. */
export function articleText(id: number): string {
  const dice = new Dice("article", id);
  const [first, second, ...others] = dice.shuffle(paragraphs).map((text) => `<p>${text}</p>`);
  const rows = ["主队", "客队"].map((team) => {
    const cells = Array.from({ length: 7 }, () => `<td>${dice.int(0, 18)}</td>`);
    return `<tr><td>${team}</td>${cells.join("")}</tr>`;
  });
  const heads = ["球队", "射门", "射正", "角球", "任意球", "黄牌", "越位", "扑救"].map(
    (name) => `<th>${name}</th>`,
  );
  return `${first}<p><img src="${coverOf("preview", id)}" width="750" alt="赛前的球场"></p>${second}
<h2>最近五场</h2><table><tr>${heads.join("")}</tr>${rows.join("")}</table>${others.join("")}`;
}
