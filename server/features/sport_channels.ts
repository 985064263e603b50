/*
 * Supplies the football and basketball channels with their layout, their hot experts and the
 * number of rooms on air. The layout is handed out as configuration, and the app then asks for the
 * experts by the number of a way to be hot. That number is a place in hotWays, which both
 * channelOf and expertHot read, so the two stay in step.
 */
import type { Backend } from "../backend.ts";
import type { ClipArt } from "../drawings/clip_art.ts";
import { type Expert, experts } from "../world/experts.ts";
import { type Invitation, menuPictureOf, portraitOf, posterOf } from "../world/pictures.ts";
import type { ExpertRecord } from "../world/plans.ts";
import { onAir } from "../world/rooms.ts";
import { isFollowing } from "./follows.ts";

const json = JSON.stringify;
const shownExperts = 10;

const hitsOf = ({ hits }: ExpertRecord) => `命中${Math.round(hits)}%`;
/**
 * A single win is no streak: 3 gives 3连红, while 1 falls back to the hit rate.
 */
const streakOf = (record: ExpertRecord) => (record.streak > 1 ? `${record.streak}连红` : hitsOf(record));
/** Nobody is praised for what went wrong. */
const praiseOf = (record: ExpertRecord, { style }: Expert) =>
  record.streak > 1 || record.hits >= 60 ? streakOf(record) : style;

/** The ways to be a hot expert: what counts, and what stands below the name. */
const hotWays: {
  name: string;
  /**
   * The figure orders the list and is not sent; the tag is what the app shows. Figures are not
   * rounded, so 58.9 stands above 58.6 though both read 命中59%.
   */
  tell: (record: ExpertRecord, expert: Expert, readers: number) => [figure: number, tag: string];
}[] = [
  { name: "热门", tell: (record, expert, readers) => [readers, praiseOf(record, expert)] },
  { name: "大咖", tell: (_, { fans, style }) => [fans, style] },
  { name: "命中", tell: (record) => [record.hits, hitsOf(record)] },
  { name: "连红", tell: (record) => [record.streak, streakOf(record)] },
  { name: "回报", tell: ({ returns }) => [returns, `回报${Math.round(returns)}%`] },
];

/** What stands under 足球 and 篮球 of the tab 发现. */
export function sportChannelEndpoints(backend: Backend): void {
  const { world } = backend;

  backend.on("/plan/app-expert-do/expertHot", ({ sportsId, type }, caller) => {
    const user = backend.userOf(caller);
    const liveStateOf = world.rooms.liveStates();
    // Adds up the readers of each expert's published plans; an expert without any counts as 0
    // below.
    const readers = new Map<Expert, number>();
    for (const plan of world.plans.published())
      readers.set(plan.expert, (readers.get(plan.expert) ?? 0) + plan.readers);
    // The app counts from 1, so type 4 is the fourth way, 连红. A number outside the list gets the
    // first way.
    const { tell } = hotWays[type - 1] ?? hotWays[0]!;
    return experts
      .filter(({ sport }) => sport === sportsId)
      .map((expert) => {
        // Each way gets all three arguments and uses what it needs, so a new one can be added to
        // hotWays alone.
        const [figure, tag] = tell(world.plans.recordOf(expert), expert, readers.get(expert) ?? 0);
        return { expert, figure, tag };
      })
      .sort((a, b) => b.figure - a.figure)
      .slice(0, shownExperts)
      .map(({ expert, tag }) => ({
        expertId: expert.id,
        expertName: expert.name,
        expertLogo: portraitOf(expert),
        live: liveStateOf(expert.id),
        tag,
        isFocus: Number(isFollowing(user, expert.id)),
      }));
  });

  backend.on("/plan/app-live/roomSummary", ({ sportsId }) => {
    // Without a sportsId, or with 0, the rooms of all sports count.
    const rooms = world.rooms
      .all()
      .filter((room) => room.status === onAir && (!sportsId || room.sportsId === sportsId));
    return { living: rooms.length > 0, total: rooms.length };
  });

  backend.configure(() => ({
    homepage_foot: channelOf(1, { title: "足球免费方案专区", art: "soccer-ball", hue: 150 }),
    homepage_bas: channelOf(2, { title: "篮球免费方案专区", art: "basketball", hue: 250 }),
  }));
}

/** The kinds of entries and of sections are codes of the protocol. */
function channelOf(sportsId: 1 | 2, banner: Invitation) {
  // The id is the place in hotWays plus one and comes back as the type of expertHot. Reordering
  // the ways changes both together.
  const hotExperts = hotWays.map(({ name }, index) => ({
    id: index + 1,
    name,
    icon: index === 0 ? "hot" : "",
  }));
  // The sections go out in this order, not by number: 9 stands third. Spreading false adds
  // nothing, so param exists for types 1 and 6 alone.
  const sections = [1, 2, 9, 3, 4, 5, 6, 7].map((type) => ({
    type,
    ...(type === 1 && { param: { aspect: 0.3 } }),
    ...(type === 6 && { param: { list: hotExperts } }),
  }));
  // The href is a JSON text with the path and the sport, so that the page opens for the right
  // channel.
  const jumpTo = (path: string) => json({ path, arguments: { sportsId } });
  const entry = (title: string, art: ClipArt, hue: number, path: string) => ({
    button: "3",
    title,
    imgUrl: menuPictureOf(art, hue),
    href: jumpTo(path),
  });
  // The content is turned into text here, so callers pass plain objects; {} goes out as "{}".
  const planTab = (title: string, content: object) => ({ button: "7", title, content: json(content) });
  return [
    { button: "1", content: json({ sportsId, list: sections }) },
    {
      button: "2",
      title: banner.title,
      imgUrl: posterOf(banner),
      href: jumpTo("/freePlan"),
    },
    entry("专家榜", "trophy", 30, "/expert/expertrank"),
    entry("免费方案", "wrapped-gift", 150, "/freePlan"),
    entry("资料库", "open-book", 215, "/data"),
    { button: "4", title: "方案仅供参考，请理性对待", href: "" },
    { button: "4", title: "新专家入驻，首单立减", href: jumpTo("/expert/expertrank") },
    planTab("关注", {}),
    planTab("热门", { searchType: 1, select: 1, insert: 1 }),
    planTab("免费", { searchType: 5 }),
  ];
}
