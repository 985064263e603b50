import { drawing } from "../answers.ts";
import type { Backend, ConfigEntry } from "../backend.ts";
import { timeText } from "../world/days.ts";

const json = JSON.stringify;

/** What the app may show without being asked. */
interface Greetings {
  /** An advert that the next start but one opens with. */
  advert?: boolean;
  /** The version of an online guide. */
  guide?: number;
  /** Pop-ups on several pages, of several priorities. */
  popUps?: boolean;
}

const day = 24 * 60 * 60 * 1_000;

/** A backend greets nobody until it is told to. */
export function greetingEndpoints(backend: Backend): void {
  let greetings: Greetings = {};
  backend.control(
    "POST /demo/greetings",
    '{"advert": true, "guide": 2, "popUps": true}: what the app shows by itself: a picture that it opens with, a new ' +
      "guide, pop-ups on the main tabs",
    (order: Greetings) => {
      greetings = order;
    },
  );

  backend.configure((origin) => ({
    app_launch: greetings.advert ? [advert(origin)] : [],
    guide_img: greetings.guide ? guide(origin, greetings.guide) : [],
    app_start: [dialogConfig(greetings), ...(greetings.popUps ? popUps(origin) : [])],
  }));
  for (const [name, texts] of Object.entries(posters))
    backend.serve(`/greetings/${name}.svg`, () => drawing(poster(texts)));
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
    startTime: timeText(Date.now() - day),
    endTime: timeText(Date.now() + day),
  }),
});

const guide = (origin: string, version: number): ConfigEntry[] =>
  ["guide_1", "guide_2"].map((name) => ({
    imgUrl: `${origin}/greetings/${name}.svg`,
    content: json({ version, duration: 0 }),
  }));

/** What the app may ask by itself. Without pop-ups only an update is left. */
const dialogConfig = ({ popUps }: Greetings): ConfigEntry => ({
  button: "dialog_config",
  content: json({
    dialog: {
      update: { weight: 1 },
      listFocus: { interval: 24 * 60 },
      ...(popUps && {
        pushFocus: { weight: 1, interval: 60, user_interval: 60 },
        vip: { weight: 3 },
        rule: { 2: { duration: 7 * 24 * 60 * 60, text: "7天内不再显示" } },
      }),
    },
  }),
});

/** Most come over the tab that the app opens. */
function popUps(origin: string): ConfigEntry[] {
  const popUp = (name: string, path: string, weight: string, duration = 24 * 60 * 60): ConfigEntry => ({
    button: "app-dialog",
    imgUrl: `${origin}/greetings/${name}.svg`,
    href: json({ path: "/my/about" }),
    extInfo: json({ path, weight, duration, ratio: 0.75 }),
  });
  return [
    popUp("pop_up_3", "比赛", "2.0"),
    popUp("pop_up_1", "比赛", "1.1"),
    popUp("pop_up_2", "比赛", "1.1", 0),
    popUp("pop_up_4", "我的", "1"),
    {
      button: "vip_willend_dialog",
      href: json({ path: "/my/vip" }),
      content: json({ beforeDays: 400, interval: 86_400 }),
    },
  ];
}

interface Poster {
  width: number;
  height: number;
  colour: string;
  lines: [string, string];
}

const posters: Record<string, Poster> = {
  advert: { width: 375, height: 814, colour: "#b3202f", lines: ["会员周", "全部数据模型免费看"] },
  guide_1: { width: 375, height: 487, colour: "#2f6fd6", lines: ["新版本", "比赛页可以自己选频道"] },
  pop_up_1: { width: 300, height: 400, colour: "#c2410c", lines: ["新人礼包", "登录即领三张优惠券"] },
  pop_up_2: { width: 300, height: 400, colour: "#6d28d9", lines: ["积分商城", "紫钻可以换方案了"] },
  pop_up_3: {
    width: 300,
    height: 400,
    colour: "#0f766e",
    lines: ["周末大战", "四场焦点战，专家在直播间等你"],
  },
  pop_up_4: { width: 300, height: 400, colour: "#1d4ed8", lines: ["完善资料", "绑定手机，账号更安全"] },
  guide_2: { width: 375, height: 487, colour: "#1f8a5b", lines: ["更快", "比分每五秒更新一次"] },
};

const poster = ({ width, height, colour, lines: [title, text] }: Poster) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
<rect width="${width}" height="${height}" fill="${colour}"/><circle cx="${width}" cy="0" r="${width * 0.7}" fill="#fff" fill-opacity=".1"/>
<g fill="#fff" font-family="PingFang SC,Noto Sans CJK SC,Noto Sans SC,sans-serif" text-anchor="middle">
<text x="${width / 2}" y="${height * 0.42}" font-size="${width * 0.15}" font-weight="700">${title}</text>
<text x="${width / 2}" y="${height * 0.42 + width * 0.12}" font-size="${width * 0.05}">${text}</text></g></svg>`;
