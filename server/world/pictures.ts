import type { ClipArt } from "../drawings/clip_art.ts";
import type { Topic } from "../drawings/covers.ts";
import type { Poster } from "../drawings/posters.ts";
import type { League, Team } from "./leagues.ts";

/** Where the pictures are that `features/pictures.ts` draws. */
export const picturePaths = {
  portrait: "/demo/portrait.svg",
  player: "/demo/player.svg",
  cover: "/demo/cover.svg",
  scene: "/demo/scene.svg",
  poster: "/demo/poster.svg",
  menu: "/demo/menu.svg",
  /** The page that follows a match on a drawn pitch: here every match has the same ball. */
  animation: "/demo/animation.svg",
} as const;

export const logoOf = ({ id }: Team) => `/demo/logo/${id}.svg`;

export const leagueLogoOf = ({ id }: League) => `/demo/league/${id}.svg`;

interface Person {
  id: number | string;
  name?: string;
  /** Only players have one. */
  position?: string;
}

/** Whom their names call women, and some others. */
const women = /女|妈妈|小澜|阿宁|小葵|Momo|小北|赛前一刻|欧冠之夜|替补席|三分雨|罚球线/;

const looksOf = ({ id, name = "" }: Person) => (women.test(name) ? `id=${id}&hair=long` : `id=${id}`);

/** Of an expert, a player or whoever else has a number. */
export const portraitOf = (person: Person) =>
  person.position ? `${picturePaths.player}?id=${person.id}` : `${picturePaths.portrait}?${looksOf(person)}`;

/** So many pictures there are of each topic. */
const coversOfTopic = 24;

/** Stands over articles and videos. `id` makes the pictures of one topic differ. */
export const coverOf = (
  topic: Topic,
  id: number,
  { sport = 1, shape = "landscape" }: { sport?: 1 | 2; shape?: "landscape" | "portrait" } = {},
) => `${picturePaths.cover}?topic=${topic}&sport=${sport}&shape=${shape}&look=${id % coversOfTopic}`;

interface Scene {
  sport: number;
  host?: Person;
  match?: { home: Team; away: Team };
}

/** What there is to be seen of a live room or of a match on air before it is opened. */
export function sceneOf({ sport, host, match }: Scene): string {
  const teams = match ? [match.home.id, match.away.id] : [];
  if (sport === 2) teams.reverse(); // there the guests come first
  return `${picturePaths.scene}?sport=${sport}&teams=${teams}${host ? `&${looksOf(host)}` : ""}`;
}

export type Invitation = Pick<Poster, "title" | "art" | "hue"> & Partial<Poster>;

/** Invites to something: a banner, unless its size says otherwise. */
export function posterOf(invitation: Invitation): string {
  const poster: Poster = { text: "", width: 360, height: 110, ...invitation };
  const query = Object.entries(poster).map(([name, value]) => [name, String(value)]);
  return `${picturePaths.poster}?${new URLSearchParams(query)}`;
}

/** Invites to the ranking of the experts. */
export const rankingBanner = posterOf({
  title: "昨天谁看得最准？",
  text: "看看专家战绩榜",
  art: "trophy",
  hue: 352,
  height: 72,
});

/** Stands above an entry of a menu. */
export const menuPictureOf = (art: ClipArt, hue: number) => `${picturePaths.menu}?art=${art}&hue=${hue}`;
