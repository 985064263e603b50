import { timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import type { Expert } from "./experts.ts";
import { coverOf, portraitOf } from "./pictures.ts";

/** Codes of the protocol. */
export const ArticleKind = { text: 1, video: 3 } as const;

/** Where the clips are that every video shows. */
export const recordings = { lying: "/demo/videos/lying.mp4", upright: "/demo/videos/upright.mp4" };

const titles = {
  [ArticleKind.text]: [
    "本周末值得熬夜的三场比赛",
    "盘口突然变了，我会先看这三件事",
    "为什么我不碰杯赛的第一回合",
    "从伤停名单里能读出什么",
    "复盘：昨晚那个丢球，问题不在门将",
    "主场优势还剩多少？用五个赛季的数据说话，兼谈为什么雨天的大球没有想象中那么少",
    "一支保级队的最后十轮",
  ],
  [ArticleKind.video]: [
    "一分钟看懂让球盘",
    "赛前五分钟：首发有变",
    "这个战术角球练了多久",
    "昨晚最离谱的一次回传，以及它之后发生的所有事情",
    "边后卫为什么越踢越靠里",
    "加时赛怎么买",
  ],
};

const minute = 60_000;
const hour = 60 * minute;

/** Some write, fewer film. */
export const publishes = ({ id, isNew }: Expert, kind: number) =>
  !isNew && Number(id) % (kind === ArticleKind.video ? 4 : 2) === 1;

/** What an expert has published, the newest first. Some publish much, some little, many nothing. */
export function articlesOf(expert: Expert, kind: number, now: number) {
  const isVideo = kind === ArticleKind.video;
  const number = Number(expert.id);
  if (!publishes(expert, kind)) return [];
  const dice = new Dice("articles", expert.id, kind);
  const newest = now - (now % hour) - (60 + (number % 60)) * minute; // stays the same for an hour
  const texts = titles[isVideo ? ArticleKind.video : ArticleKind.text];
  return Array.from({ length: dice.int(3, 45) }, (_, index) => {
    const id = (number * 10 + kind) * 100 + index; // tells whose it is, and what
    const shape = isVideo ? dice.pick(["portrait", "landscape", "portrait"] as const) : "landscape";
    const hasCover = isVideo || dice.chance(0.8);
    return {
      id,
      type: isVideo ? ArticleKind.video : ArticleKind.text,
      title: texts[index % texts.length],
      imgs: hasCover ? coverOf("preview", id, { sport: expert.sport, shape }) : undefined,
      video: isVideo ? recordings[shape === "landscape" ? "lying" : "upright"] : undefined,
      imgRatio: { portrait: "0.75", landscape: "1.5" }[shape],
      logo: portraitOf(expert),
      publisherName: expert.name,
      publisherId: `9${expert.id}`,
      publishTime: timeText(newest - index * 9 * hour),
      pv: `${dice.int(40, 60_000)}浏览`,
      expertId: expert.id,
      isRead: 0,
    };
  });
}

export const expertOfArticle = (id: number): string => String(Math.floor(id / 1_000));
export const kindOfArticle = (id: number): number => Math.floor(id / 100) % 10;
