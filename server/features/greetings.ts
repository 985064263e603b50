/*
 * Decides what the app shows by itself: an opening picture, a guide and pop-ups. A control order
 * sets the shared greetings, and the function given to backend.configure reads them whenever it
 * runs and builds the entries from them. Until an order comes, only the dialog settings with their
 * update part are filled in.
 */
import type { Backend, ConfigEntry } from "../backend.ts";
import { timeText } from "../world/days.ts";
import { type Invitation, posterOf } from "../world/pictures.ts";

/**
 * Entries carry href, content and extInfo as strings, so nested data has to be turned into JSON
 * before it goes in.
 */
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
      // An order replaces the former one and isn't merged with it: {"guide": 2} after {"advert":
      // true} turns the advert off, and {} turns everything off.
      greetings = order;
    },
  );

  // A guide of 0 counts as none. app_start has its dialog settings in either case, with the
  // pop-ups after them.
  backend.configure((origin) => ({
    app_launch: greetings.advert ? [advert(origin)] : [],
    guide_img: greetings.guide ? guide(origin, greetings.guide) : [],
    app_start: [dialogConfig(greetings), ...(greetings.popUps ? popUps(origin) : [])],
  }));
}

/**
 * The period runs from a day before to a day after the moment of the call, so an advert built now
 * is within its dates.
 */
const advert = (origin: string): ConfigEntry => ({
  title: "开屏",
  imgUrl: origin + posterOf(posters.advert),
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

/**
 * Both pictures carry the same version, which makes them pages of one guide.
 */
const guide = (origin: string, version: number): ConfigEntry[] =>
  [posters.newVersion, posters.faster].map((poster) => ({
    imgUrl: origin + posterOf(poster),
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
  // The duration is in seconds, a day unless given; the shop passes 0 instead. The weight is text,
  // as in "1.1".
  const popUp = (poster: Invitation, path: string, weight: string, duration = 24 * 60 * 60): ConfigEntry => ({
    button: "app-dialog",
    imgUrl: origin + posterOf(poster),
    href: json({ path: "/my/about" }),
    extInfo: json({ path, weight, duration, ratio: 0.75 }),
  });
  // Three of these share a tab, two of them even a weight, so both different and equal priorities
  // occur. The last entry has another shape: its terms stand in content, and it has no picture.
  return [
    popUp(posters.weekend, "比赛", "2.0"),
    popUp(posters.welcome, "比赛", "1.1"),
    popUp(posters.shop, "比赛", "1.1", 0),
    popUp(posters.profile, "我的", "1"),
    {
      button: "vip_willend_dialog",
      href: json({ path: "/my/vip" }),
      content: json({ beforeDays: 400, interval: 86_400 }),
    },
  ];
}

/**
 * The sizes must stand above posters, which spreads them as soon as the module loads.
 */
const popUpSize = { width: 300, height: 400 };
const guideSize = { width: 375, height: 487 };

/**
 * satisfies checks each poster against Invitation but keeps the exact keys, so a misspelt
 * posters.name doesn't compile.
 */
const posters = {
  advert: { title: "会员周", text: "全部数据模型免费看", art: "crown", hue: 352, width: 375, height: 814 },
  newVersion: { title: "新版本", text: "比赛页可以自己选频道", art: "rocket", hue: 215, ...guideSize },
  faster: { title: "更快", text: "比分每五秒更新一次", art: "high-voltage", hue: 150, ...guideSize },
  welcome: { title: "新人礼包", text: "登录即领三张优惠券", art: "wrapped-gift", hue: 10, ...popUpSize },
  shop: { title: "积分商城", text: "紫钻可以换方案了", art: "gem-stone", hue: 262, ...popUpSize },
  weekend: {
    title: "周末大战",
    text: "四场焦点战，专家在直播间等你",
    art: "stadium",
    hue: 175,
    ...popUpSize,
  },
  profile: { title: "完善资料", text: "绑定手机，账号更安全", art: "shield", hue: 225, ...popUpSize },
} satisfies Record<string, Invitation>;
