import { articleText } from "./articles.ts";
import { timeOn, timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { authors, type Expert, findExpert, isKnownFor } from "./experts.ts";
import { isBig } from "./leagues.ts";
import type { Match } from "./match.ts";
import { coverOf, portraitOf } from "./pictures.ts";
import { remember } from "./remember.ts";
import { opinion, readersOf, type Story } from "./stories.ts";
import type { World } from "./world.ts";

/** Codes of the protocol. */
export const ArticleKind = { text: 1, video: 3 } as const;

/** Where the clips are that the videos about a sport show. */
export const recordings = {
  1: { landscape: "/demo/videos/football.mp4", portrait: "/demo/videos/football_upright.mp4" },
  2: { landscape: "/demo/videos/basketball.mp4", portrait: "/demo/videos/basketball_upright.mp4" },
};

/** Some write, fewer film. */
export const publishes = ({ id, isNew }: Expert, kind: number) =>
  !isNew && Number(id) % (kind === ArticleKind.video ? 4 : 2) === 1;

const hour = 3_600_000;

/** Something that an expert has published, and the match that it is about. */
export interface Column {
  /** Tells whose it is, what, and of which day. */
  id: number;
  expert: Expert;
  kind: number;
  match: Match;
  /** Epoch milliseconds. */
  at: number;
}

/** What experts publish besides their plans: at most once a day each, and every one about another match. */
export class Publications {
  private readonly columns = new Map<string, Column[]>();
  private readonly stories = new Map<Column, Story>();

  constructor(private readonly world: World) {}

  /** The newest first. Some go back far, some hardly, many have nothing. */
  by(expert: Expert, kind: number): Column[] {
    if (!publishes(expert, kind)) return [];
    const now = this.world.now();
    const days = new Dice("articles", expert.id, kind).int(3, 25);
    return Array.from({ length: days + 1 }, (_, ago) =>
      this.on(this.world.today + 1 - ago, expert.sport, kind),
    )
      .flatMap((columns) => columns.find((column) => column.expert === expert && column.at <= now) ?? [])
      .sort((a, b) => b.at - a.at);
  }

  find(id: number): Column | undefined {
    const expert = findExpert(String(Math.floor(id / 10_000)));
    return expert && this.by(expert, Math.floor(id / 1_000) % 10).find((column) => column.id === id);
  }

  textOf(column: Column): string {
    return articleText(this.world, this.storyOf(column), column.id);
  }

  /** As the app reads it. */
  rowOf(column: Column) {
    const { id, expert, kind, at } = column;
    const { headline, topic } = this.storyOf(column);
    const isVideo = kind === ArticleKind.video;
    const dice = new Dice("article", id);
    // Every third video of an expert lies on its side.
    const shape = isVideo && id % 3 > 0 ? "portrait" : "landscape";
    const hasCover = isVideo || dice.chance(0.8);
    return {
      id,
      type: kind,
      title: headline,
      imgs: hasCover ? coverOf(topic, id, { sport: expert.sport, shape }) : undefined,
      video: isVideo ? recordings[expert.sport][shape] : undefined,
      imgRatio: { portrait: "0.75", landscape: "1.5" }[shape],
      logo: portraitOf(expert),
      publisherName: expert.name,
      publisherId: `9${expert.id}`,
      publishTime: timeText(at),
      pv: `${readersOf(this.storyOf(column), this.world.now(), dice)}浏览`,
      expertId: expert.id,
      isRead: 0,
    };
  }

  private storyOf(column: Column): Story {
    const { match, at, kind } = column;
    return remember(this.stories, column, () => opinion(this.world, match, at, kind === ArticleKind.video));
  }

  /** Each of those who publish has a match of the day for himself, as long as there are enough. */
  private on(day: number, sport: 1 | 2, kind: number): Column[] {
    return remember(this.columns, `${day} ${sport} ${kind}`, () => {
      const calendar = sport === 1 ? this.world.football : this.world.basketball;
      const known = calendar
        .starting(timeOn(day, "0:00"), timeOn(day + 1, "0:00"))
        .filter(({ league, tie, calledOff }) => isBig(league) && !tie && !calledOff);
      const matches = new Dice("subjects", day, kind).shuffle<Match>(known);
      return authors
        .filter((expert) => expert.sport === sport && publishes(expert, kind))
        .slice(0, matches.length)
        .map((expert) => {
          const own = matches.findIndex(({ league }) => isKnownFor(expert, league));
          const [match] = matches.splice(Math.max(0, own), 1) as [Match];
          const dice = new Dice("column", match.id, kind);
          const hours = dice.chance(0.5) ? -dice.int(3, 9) : dice.int(3, 6);
          const at = match.start + hours * hour - dice.int(0, 59) * 60_000;
          return { id: (Number(expert.id) * 10 + kind) * 1_000 + (day % 1_000), expert, kind, match, at };
        });
    });
  }
}
