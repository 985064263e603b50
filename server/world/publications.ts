import { articleText } from "./articles.ts";
import { timeOn, timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { authors, type Expert, findExpert } from "./experts.ts";
import { isBig } from "./leagues.ts";
import type { Match } from "./match.ts";
import { coverOf, portraitOf } from "./pictures.ts";
import { remember } from "./remember.ts";
import { opinion, type Story } from "./stories.ts";
import type { World } from "./world.ts";

/** Codes of the protocol. */
export const ArticleKind = { text: 1, video: 3 } as const;

/** Where the clips are that every video shows. */
export const recordings = { lying: "/demo/videos/lying.mp4", upright: "/demo/videos/upright.mp4" };

/** Some write, fewer film. */
export const publishes = ({ id, isNew }: Expert, kind: number) =>
  !isNew && Number(id) % (kind === ArticleKind.video ? 4 : 2) === 1;

const hour = 3_600_000;

type Article = ReturnType<typeof articleOf>;

/** What experts publish besides their plans: at most once a day each, and every one about another match. */
export class Publications {
  private readonly subjects = new Map<string, Match[]>();
  private readonly stories = new Map<string, Story>();

  constructor(private readonly world: World) {}

  /** The newest first. Some go back far, some hardly, many have nothing. */
  by(expert: Expert, kind: number): Article[] {
    if (!publishes(expert, kind)) return [];
    const days = new Dice("articles", expert.id, kind).int(3, 45);
    return Array.from({ length: days + 1 }, (_, ago) => this.on(this.world.today + 1 - ago, expert, kind))
      .filter((article) => article !== undefined)
      .sort((a, b) => b.publishTime.localeCompare(a.publishTime));
  }

  find(id: number): Article | undefined {
    const expert = findExpert(String(Math.floor(id / 10_000)));
    return expert && this.by(expert, Math.floor(id / 1_000) % 10).find((article) => article.id === id);
  }

  textOf({ id }: Article): string {
    return articleText(this.world, this.stories.get(keyOf(id))!, id);
  }

  private on(day: number, expert: Expert, kind: number): Article | undefined {
    const match = this.subjectsOn(day, expert, kind);
    if (!match) return undefined;
    const dice = new Dice("column", match.id, kind);
    const hours = dice.chance(0.5) ? -dice.int(3, 9) : dice.int(3, 6);
    const at = match.start + hours * hour - dice.int(0, 59) * 60_000;
    if (at > this.world.now()) return undefined;
    // Tells whose it is, what, and of which day.
    const id = (Number(expert.id) * 10 + kind) * 1_000 + (day % 1_000);
    const story = remember(this.stories, keyOf(id), () =>
      opinion(this.world, match, at, kind === ArticleKind.video),
    );
    return articleOf(id, expert, kind, story);
  }

  /** Each of those who publish has a match of the day for himself. */
  private subjectsOn(day: number, { id, sport }: Expert, kind: number): Match | undefined {
    const matches = remember(this.subjects, `${process.env.TZ} ${day} ${sport} ${kind}`, () => {
      const calendar = sport === 1 ? this.world.football : this.world.basketball;
      const known = calendar
        .starting(timeOn(day, "0:00"), timeOn(day + 1, "0:00"))
        .filter(({ league, tie, calledOff }) => isBig(league) && !tie && !calledOff);
      return new Dice("subjects", day, kind).shuffle<Match>(known);
    });
    const colleagues = authors.filter((expert) => expert.sport === sport && publishes(expert, kind));
    return matches[colleagues.findIndex((expert) => expert.id === id)];
  }
}

const keyOf = (id: number): string => `${process.env.TZ} ${id}`;

function articleOf(id: number, expert: Expert, kind: number, { headline, topic, at }: Story) {
  const isVideo = kind === ArticleKind.video;
  const dice = new Dice("article", id);
  const shape = isVideo ? dice.pick(["portrait", "landscape", "portrait"] as const) : "landscape";
  const hasCover = isVideo || dice.chance(0.8);
  return {
    id,
    type: kind,
    title: headline,
    imgs: hasCover ? coverOf(topic, id, { sport: expert.sport, shape }) : undefined,
    video: isVideo ? recordings[shape === "landscape" ? "lying" : "upright"] : undefined,
    imgRatio: { portrait: "0.75", landscape: "1.5" }[shape],
    logo: portraitOf(expert),
    publisherName: expert.name,
    publisherId: `9${expert.id}`,
    publishTime: timeText(at),
    pv: `${dice.int(40, 60_000)}浏览`,
    expertId: expert.id,
    isRead: 0,
  };
}
