import { drawing } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { footballLeagues } from "../world/leagues.ts";

const json = JSON.stringify;

const leagueNamed = (name: string) => footballLeagues.find((league) => league.name === name)!.id;

/** The pictures of the front page: a few words on a colour. */
export const pictureOf = (text: string, shape: "banner" | "menu", hue: number) =>
  `/demo/front.svg?${new URLSearchParams({ text, shape, hue: String(hue) })}`;

export function homeEndpoints(backend: Backend) {
  backend.serve("/demo/front.svg", (query) => {
    const [text, hue] = [query.get("text") ?? "", query.get("hue") ?? "0"];
    return drawing(query.get("shape") === "menu" ? drawMenu(text, hue) : drawBanner(text, hue));
  });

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
        imgUrl: pictureOf("榜", "menu", 352),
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
        imgUrl: pictureOf("免", "menu", 150),
        href: json({ path: "/freePlan" }),
        content: json({ show_type: 1, w: 28, h: 28 }),
      },
    ],
  }));
}

function frontPage() {
  const [premier, spanish, chinese] = ["英超", "西甲", "中超"].map(leagueNamed);
  const banner = (text: string, hue: number, path: string) => ({
    button: "banner",
    title: text,
    imgUrl: pictureOf(text, "banner", hue),
    href: json({ path }),
  });
  const menu = (title: string, hue: number, more: object) => ({
    button: "menu",
    title,
    imgUrl: pictureOf([...title][0]!, "menu", hue),
    ...more,
  });
  return [
    banner("昨天谁看得最准？", 352, "/expert/expertrank"),
    banner("今日免费方案", 215, "/freePlan"),
    menu("英超积分", 265, { content: json({ leagueId: premier, key: "standing" }) }),
    menu("西甲赛程", 12, { content: json({ leagueId: spanish, key: "schedule" }) }),
    menu("专家榜", 30, { href: json({ path: "/expert/expertrank" }) }),
    menu("免费方案", 150, { href: json({ path: "/freePlan" }) }),
    {
      button: "match",
      content: json({
        leagueIds: footballLeagues.filter(({ hot }) => hot).map(({ id }) => id),
        moreTarget: { leagueId: chinese, tab: "schedule" },
      }),
    },
    { button: "live", title: "专家直播", content: json({ type: 1 }) },
    { button: "feed", content: json({ tabs: [{ type: "news" }, { type: "plan" }] }) },
  ];
}

const drawBanner = (
  text: string,
  hue: string,
) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 360 110">
<linearGradient id="g"><stop stop-color="hsl(${hue} 70% 40%)"/><stop offset="1" stop-color="hsl(${Number(hue) + 30} 85% 62%)"/></linearGradient>
<path fill="url(#g)" d="M0 0h360v110H0z"/><g fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="2">
<circle cx="300" cy="55" r="34"/><path d="M300-5v120M360 20h-30v70h30"/></g>
<text x="22" y="62" font-size="23" font-weight="700" font-family="sans-serif" fill="#fff">${escapeXml(text)}</text></svg>`;

const drawMenu = (text: string, hue: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40">
<rect width="40" height="40" rx="13" fill="hsl(${hue} 75% 58%)"/>
<text x="20" y="27" text-anchor="middle" font-size="19" font-weight="700" font-family="sans-serif" fill="#fff">${escapeXml(text)}</text></svg>`;

const escapeXml = (text: string) => text.replace(/[<&]/g, (sign) => `&#${sign.charCodeAt(0)};`);
