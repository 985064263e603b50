/*
 * Hands the backend a function that builds the settings of the home screen: the channel tabs, the
 * front page of the news channel and the tabs for discovery. An entry names its kind in `button`,
 * while its `content` and `href` are JSON texts inside the outer object and so have to be parsed a
 * second time by the reader. The front page comes from a helper that finds leagues by name, which
 * ties this configuration to the names in the list of leagues.
 */
import type { Backend } from "../backend.ts";
import type { ClipArt } from "../drawings/clip_art.ts";
import { footballLeagues } from "../world/leagues.ts";
import { menuPictureOf, posterOf } from "../world/pictures.ts";

const json = JSON.stringify;

/**
 * The `!` expects the name to be in the list. With an unknown one, reading `id` throws, and that
 * happens when the settings are built, not when the module is loaded.
 */
const leagueNamed = (name: string) => footballLeagues.find((league) => league.name === name)!.id;

export function homeEndpoints(backend: Backend) {
  backend.configure(() => ({
    homePageConfigV2: [
      { button: "page_config", content: json({ defaultChannelId: "news" }) },
      { button: "channel", title: "直播", content: json({ channelId: "live", rid: "homepage_live" }) },
      {
        button: "channel",
        title: "资讯",
        content: json({ channelId: "news", rid: "homepage_news", classId: 1 }),
      },
      {
        button: "float_button",
        title: "看看专家榜",
        imgUrl: menuPictureOf("trophy", 352),
        href: json({ path: "/expert/expertrank" }),
        content: json({ show_type: 2, w: 52, h: 52 }),
      },
    ],
    news: frontPage(),
    discoverPageConfig: [
      { button: "channel", title: "视频", content: json({ rid: "homepage_video", sportsId: 0 }) },
      { button: "channel", title: "足球", content: json({ rid: "homepage_foot", sportsId: 1, select: 1 }) },
      { button: "channel", title: "篮球", content: json({ rid: "homepage_bas", sportsId: 2 }) },
      { button: "channel", title: "模型", content: json({ rid: "homepage_model", sportsId: 4 }) },
      {
        button: "float_button",
        title: "免费方案",
        imgUrl: menuPictureOf("wrapped-gift", 150),
        href: json({ path: "/freePlan" }),
        content: json({ show_type: 1, w: 28, h: 28 }),
      },
    ],
  }));
}

function frontPage() {
  // The three constants follow the order of the names, so a name and its constant have to move
  // together.
  const [premier, spanish, chinese] = ["英超", "西甲", "中超"].map(leagueNamed);
  const banner = (title: string, art: ClipArt, hue: number, path: string) => ({
    button: "banner",
    title,
    imgUrl: posterOf({ title, art, hue }),
    href: json({ path }),
  });
  // `more` brings the target, either `content` for a league or `href` for a path. It is spread
  // last, so a key it shared with the members above would win.
  const menu = (title: string, art: ClipArt, hue: number, more: object) => ({
    button: "menu",
    title,
    imgUrl: menuPictureOf(art, hue),
    ...more,
  });
  // The ids in the match entry follow the `hot` flag of the leagues, so changing that flag changes
  // this page too; the target under `moreTarget` is fixed to 中超.
  return [
    banner("昨天谁看得最准？", "trophy", 352, "/expert/expertrank"),
    banner("今日免费方案", "wrapped-gift", 215, "/freePlan"),
    menu("英超积分", "bar-chart", 265, { content: json({ leagueId: premier, key: "standing" }) }),
    menu("西甲赛程", "spiral-calendar", 205, { content: json({ leagueId: spanish, key: "schedule" }) }),
    menu("专家榜", "trophy", 30, { href: json({ path: "/expert/expertrank" }) }),
    menu("免费方案", "wrapped-gift", 150, { href: json({ path: "/freePlan" }) }),
    {
      button: "match",
      content: json({
        leagueIds: footballLeagues.filter(({ hot }) => hot).map(({ id }) => id),
        moreTarget: { leagueId: chinese, tab: "schedule" },
      }),
    },
    { button: "live", title: "专家直播", content: json({ type: 1 }) },
    { button: "feed", content: json({ tabs: [{ type: "news" }, { type: "plan", searchType: 1 }] }) },
  ];
}
