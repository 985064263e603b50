import { lightFormat } from "date-fns";
import type { Backend, ConfigEntry } from "../backend.ts";

const json = JSON.stringify;

/** What the app may show without being asked. */
interface Greetings {
  /** An advert that the next start but one opens with. */
  advert?: boolean;
  /** The version of an online guide. */
  guide?: number;
}

const day = 24 * 60 * 60 * 1_000;
const timeFromNow = (ms: number) => lightFormat(Date.now() + ms, "yyyy-MM-dd HH:mm:ss");

/** A backend greets nobody until it is told to. */
export function greetingEndpoints(backend: Backend): void {
  let greetings: Greetings = {};
  backend.control(
    "POST /demo/greetings",
    '{"advert": true, "guide": 2}: what the app shows by itself: a picture that it opens with, a new guide',
    (order: Greetings) => {
      greetings = order;
    },
  );

  backend.configure((origin) => ({
    app_launch: greetings.advert ? [advert(origin)] : [],
    guide_img: greetings.guide ? guide(origin, greetings.guide) : [],
  }));
  for (const [name, texts] of Object.entries(posters))
    backend.serve(`/greetings/${name}.svg`, () => ({ type: "image/svg+xml", body: poster(texts) }));
}

const advert = (origin: string): ConfigEntry => ({
  title: "开屏",
  imgUrl: `${origin}/greetings/advert.svg`,
  href: json({
    path: "/customModel",
    arguments: { url: `${origin}/h5/#/vip/center?from=app`, title: "会员中心" },
  }),
  extInfo: json({
    content: "5",
    buttonText: "看看会员权益",
    startTime: timeFromNow(-day),
    endTime: timeFromNow(day),
  }),
});

const guide = (origin: string, version: number): ConfigEntry[] =>
  ["guide_1", "guide_2"].map((name) => ({
    imgUrl: `${origin}/greetings/${name}.svg`,
    content: json({ version, duration: 0 }),
  }));

interface Poster {
  width: number;
  height: number;
  colour: string;
  lines: [string, string];
}

const posters: Record<string, Poster> = {
  advert: { width: 375, height: 814, colour: "#b3202f", lines: ["会员周", "全部数据模型免费看"] },
  guide_1: { width: 375, height: 487, colour: "#2f6fd6", lines: ["新版本", "比赛页可以自己选频道"] },
  guide_2: { width: 375, height: 487, colour: "#1f8a5b", lines: ["更快", "比分每五秒更新一次"] },
};

const poster = ({ width, height, colour, lines: [title, text] }: Poster) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
<rect width="${width}" height="${height}" fill="${colour}"/><circle cx="${width}" cy="0" r="${width * 0.7}" fill="#fff" fill-opacity=".1"/>
<g fill="#fff" font-family="PingFang SC,Noto Sans CJK SC,Noto Sans SC,sans-serif" text-anchor="middle">
<text x="${width / 2}" y="${height * 0.42}" font-size="${width * 0.15}" font-weight="700">${title}</text>
<text x="${width / 2}" y="${height * 0.42 + width * 0.12}" font-size="${width * 0.05}">${text}</text></g></svg>`;
