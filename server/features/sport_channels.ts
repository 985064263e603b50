import type { Backend } from "../backend.ts";
import type { ClipArt } from "../drawings/clip_art.ts";
import { experts } from "../world/experts.ts";
import { type Invitation, menuPictureOf, portraitOf, posterOf } from "../world/pictures.ts";
import { onAir } from "../world/rooms.ts";
import { isFollowing } from "./follows.ts";

const json = JSON.stringify;
const shownExperts = 10;

/** What stands under 足球 and 篮球 of the tab 发现. */
export function sportChannelEndpoints(backend: Backend): void {
  const { world } = backend;

  /** Each way to be a hot expert has others in front. */
  backend.on("/plan/app-expert-do/expertHot", ({ sportsId, type }, caller) => {
    const user = backend.userOf(caller);
    const liveStateOf = world.rooms.liveStates();
    const ranked = experts
      .filter(({ sport }) => sport === sportsId)
      .map((expert) => ({ expert, record: world.plans.recordOf(expert) }));
    const figure = ({ expert, record }: (typeof ranked)[number]) =>
      [expert.fans, expert.fans, record.count, record.hits, record.streak, record.returns][type] ??
      expert.fans;
    return ranked
      .sort((a, b) => figure(b) - figure(a))
      .slice(0, shownExperts)
      .map(({ expert, record: { streak, hits } }) => ({
        expertId: expert.id,
        expertName: expert.name,
        expertLogo: portraitOf(expert),
        live: liveStateOf(expert.id),
        tag: streak > 1 ? `${streak}连红` : `命中${Math.round(hits)}%`,
        isFocus: Number(isFollowing(user, expert.id)),
      }));
  });

  backend.on("/plan/app-live/roomSummary", ({ sportsId }) => {
    const rooms = world.rooms
      .all()
      .filter((room) => room.status === onAir && (!sportsId || room.sportsId === sportsId));
    return { living: rooms.length > 0, total: rooms.length };
  });

  backend.configure(() => ({
    homepage_foot: channelOf(1, { title: "五大联赛方案专区", art: "soccer-ball", hue: 150 }),
    homepage_bas: channelOf(2, { title: "NBA与CBA方案专区", art: "basketball", hue: 250 }),
  }));
}

/** The kinds of entries and of sections are codes of the protocol. */
function channelOf(sportsId: 1 | 2, banner: Invitation) {
  const hotExperts = ["热门", "大咖", "命中", "连红", "回报"].map((name, index) => ({
    id: index + 1,
    name,
    icon: index === 0 ? "hot" : "",
  }));
  const sections = [1, 2, 9, 3, 4, 5, 6, 7].map((type) => ({
    type,
    ...(type === 1 && { param: { aspect: 0.3 } }),
    ...(type === 6 && { param: { list: hotExperts } }),
  }));
  const entry = (title: string, art: ClipArt, hue: number, path: string) => ({
    button: "3",
    title,
    imgUrl: menuPictureOf(art, hue),
    href: json({ path }),
  });
  const planTab = (title: string, content: object) => ({ button: "7", title, content: json(content) });
  return [
    { button: "1", content: json({ sportsId, list: sections }) },
    {
      button: "2",
      title: banner.title,
      imgUrl: posterOf(banner),
      href: json({ path: "/freePlan" }),
    },
    entry("专家榜", "trophy", 30, "/expert/expertrank"),
    entry("免费方案", "wrapped-gift", 150, "/freePlan"),
    entry("资料库", "open-book", 215, "/data"),
    { button: "4", title: "方案仅供参考，请理性对待", href: "" },
    { button: "4", title: "新专家入驻，首单立减", href: json({ path: "/expert/expertrank" }) },
    planTab("关注", {}),
    planTab("热门", { searchType: 1, select: 1, insert: 1 }),
    planTab("免费", { searchType: 5 }),
  ];
}
