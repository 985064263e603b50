import { banner } from "../world/pictures.ts";

/** An entry of a configuration list. What a member means depends on the list. */
export interface ConfigEntry {
  /** The entry's key or kind. */
  button?: string;
  title?: string;
  content?: string;
  extInfo?: string;
  imgUrl?: string;
  /** Where a tap leads: a path with arguments as JSON, or an address. */
  href?: string;
  needLogin?: number;
  classId?: string;
}

const json = JSON.stringify;

/** The rules that are on: tags, plan counts, rankings, the three-match block, leagues, picks of bought plans, 钻. */
const showRules = [1, 3, 4, 6, 7, 9, 12];

/** The lists that the app asks for by id. One that doesn't stand here is empty. */
export const configLists = (origin: string): Record<string, ConfigEntry[]> => ({
  app_start: [
    { button: "vip_config", content: "1" },
    { button: "points_config", content: "1" },
    { button: "share_url", content: origin },
    { button: "allow_domain", content: json({ domain: [new URL(origin).hostname] }) },
    { button: "unit_control", extInfo: json({ state: 1, show_log_user: ["100001"] }) },
  ],
  show_rule: [
    // The app opens with the matches until the home page has content.
    { button: "show_rule_0", content: json({ mainTag: "/match" }) },
    ...showRules.map((rule) => ({ button: `show_rule_${rule}` })),
  ],
  // Channels of the match tab; their content names the leagues.
  match_hot: [
    { title: "五大联赛", content: "英超,西甲,意甲,德甲,法甲" },
    { title: "中超", content: "中超" },
  ],
  basket_hot: [
    { title: "NBA", content: "NBA" },
    { title: "CBA", content: "CBA" },
  ],
  // Pictures with a link: this one stands above the third of the day's results.
  app_marking: [
    {
      button: "/matchResultPage",
      classId: "app_marking",
      imgUrl: banner,
      href: json({ path: "/expert/expertrank" }),
      extInfo: json({ position: 2, height: 72, margin: [8, 0, 8, 0] }),
    },
  ],
  app_tabbar_config: [
    { button: "tab", content: json({ iconh: 24, iconTopPadding: 0, iconBottomPadding: 0 }) },
  ],
  homePageConfigV2: [
    { button: "page_config", content: json({ defaultChannelId: "live" }) },
    { button: "channel", title: "直播", content: json({ channelId: "live", rid: "homepage_live" }) },
    {
      button: "channel",
      title: "资讯",
      content: json({ channelId: "news", rid: "homepage_news", classId: 1 }),
    },
  ],
  discoverPageConfig: [
    { button: "channel", title: "视频", content: json({ rid: "homepage_video", sportsId: 0 }) },
    { button: "channel", title: "足球", content: json({ rid: "homepage_foot", sportsId: 1, select: 1 }) },
    { button: "channel", title: "篮球", content: json({ rid: "homepage_bas", sportsId: 2 }) },
    { button: "channel", title: "模型", content: json({ rid: "homepage_model", sportsId: 4 }) },
  ],
});
