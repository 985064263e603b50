import { Dice } from "./dice.ts";
import { basketballLeagues, footballLeagues, type League } from "./leagues.ts";
import { remember } from "./remember.ts";

export interface Expert {
  id: string;
  name: string;
  /** 1 football, 2 basketball. */
  sport: 1 | 2;
  /** What the expert is known for. */
  style: string;
  introduction: string;
  fans: number;
  /** Price of a plan in 钻; 0 for those who give theirs away. */
  price: number;
  /** How much better than the odds the expert's picks are, about 0.5 to 0.75. What that brought stands in `Plans.recordOf`. */
  skill: number;
  /** Has signed up, and not written anything yet. */
  isNew: boolean;
}

// Some names say what somebody is good at: that stands behind them, and the dice choose for the others.
const footballers = `老陈看球 绿茵参谋 临门一脚 球探小北 禁区之狐 数据老周:数据派 赛前一刻:临场派 红牌警告 南看台 夜猫读盘:让球高手 阿K 越位哨
三十年老球迷的深夜读盘手记:让球高手 英超观察:擅长英超 角旗区 冷门猎人:冷门捕手 范叔 德甲档案馆:擅长德甲 亚盘先生:让球高手 大小球实验室:大小球达人
单刀 伤停补时 中超本地人:擅长中超 门柱 西甲女球迷:擅长西甲 点球点 平局大师:冷门捕手 走地老张:临场派 一球成名 战术板 CoachLee 葡超荷甲研究所所长:擅长葡超荷甲
盘口会说话:让球高手 欧冠之夜:擅长欧冠 替补席 双红主任:稳健派 更衣室消息:临场派 小胖说球 主场龙 意甲老炮儿:擅长意甲 倒三角 日职K联双料观察员:擅长日职联韩K联`;
const basketballers = `篮下风云 三分雨 二层看台 盖帽 挡拆教授 让分研究员:让分高手 第六人 CBA老兵:擅长CBA 大分先生:大小分达人 压哨绝杀与他的数据朋友们:数据派 快攻 罚球线
欧篮小站:擅长欧篮联 空接 内线老黄 东部西部都看一点:擅长NBA 大洋彼岸:擅长NBA 阿杰`;

const newcomer = "刚刚入驻还没来得及发方案的荷甲边路速度爱好者小林";
const longIntroduction =
  "从小学三年级开始看球，踢过校队替补左后卫，后来因为膝伤改行写球评。看荷甲十二年，每个周末至少完整看三场，赛后会把两队边路的推进次数和传中落点一笔一笔记下来。不喜欢追热门，也不喜欢把话说满：没把握的比赛就不写。第一篇方案正在准备，欢迎先关注，开赛前见。";

const styles = {
  1: "擅长英超 擅长西甲 擅长德甲 擅长中超 大小球达人 让球高手 冷门捕手 稳健派 数据派 临场派".split(" "),
  2: "擅长NBA 擅长CBA 大小分达人 让分高手 数据派 稳健派".split(" "),
};
const careers = "前职业球员 资深体育记者 数据分析师 青训教练 业余联赛裁判 资深球迷".split(" ");
const habits =
  "理由写清楚，选择交给你 首发公布后再看一遍 看完录像才动笔 重视伤停与赛程 用模型说话，不凭感觉 红黑都复盘".split(
    " ",
  );

/** Some names are short and some long, as people choose them. */
export const experts: Expert[] = [
  ...footballers.split(/\s/).map((entry) => ({ entry, sport: 1 as const })),
  ...basketballers.split(/\s/).map((entry) => ({ entry, sport: 2 as const })),
  { entry: `${newcomer}:擅长荷甲`, sport: 1 as const },
].map(({ entry, sport }, index) => {
  const [name, known] = entry.split(":") as [string, string?];
  const dice = new Dice("expert", name);
  const style = dice.pick(styles[sport]);
  const career = dice.pick(careers);
  return {
    id: String(1001 + index),
    name,
    sport,
    style: known ?? style,
    introduction:
      name === newcomer
        ? longIntroduction
        : `${name.includes("球迷") ? "资深球迷" : career}，${dice.pick(habits)}。`,
    fans: Math.round(10 ** (1.5 + dice.next() * 4)),
    price: dice.pick([0, 18, 28, 38, 58, 88]),
    skill: 0.45 + dice.next() * 0.3,
    isNew: name === newcomer,
  };
});

const leagues = [...footballLeagues, ...basketballLeagues];
const specialities = new Map<Expert, League[]>();

/** The leagues for which somebody is known. */
const leaguesOf = (expert: Expert): League[] =>
  remember(specialities, expert, () =>
    leagues.filter(({ name }) => `${expert.name} ${expert.style}`.includes(name)),
  );

/** Who is known for a league writes about it first of all. */
export const isKnownFor = (expert: Expert, league: League): boolean => leaguesOf(expert).includes(league);

/** How gladly one reads him about a league: 2 when he is known for it, 1 when he isn't for another. */
export function standingIn(expert: Expert, league: League): number {
  if (isKnownFor(expert, league)) return 2;
  return Number(leaguesOf(expert).every(({ cup }) => cup)); // a cup alone keeps nobody busy
}

/** Who comments on a match: of those whom one gladly hears about its league, the one who has waited longest. */
export function takeHost(waiting: Expert[], league: League): Expert {
  const next = waiting.findIndex((expert) => standingIn(expert, league) > 0);
  const [host] = waiting.splice(Math.max(0, next), 1);
  waiting.push(host!);
  return host!;
}

export const findExpert = (id: unknown): Expert | undefined => experts.find((expert) => expert.id === id);

/** Those who write plans, sell packs and comment on matches. */
export const authors = experts.filter(({ isNew }) => !isNew);

/** Those who talk in rooms of their own, whatever is played. */
export const talkers = authors.filter((_, index) => index % 7 === 0).slice(0, 4);

/** Those who comment on matches. */
export const hostsOf = (sport: 1 | 2): Expert[] =>
  authors.filter((expert) => expert.sport === sport && !talkers.includes(expert));
