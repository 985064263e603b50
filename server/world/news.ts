import { articleText } from "./articles.ts";
import { timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { authors, standingIn } from "./experts.ts";
import { isBig } from "./leagues.ts";
import type { Match } from "./match.ts";
import { coverOf, portraitOf } from "./pictures.ts";
import { ArticleKind, publishes, recordings } from "./publications.ts";
import { remember } from "./remember.ts";
import { preview, readersOf, report, type Story, sportOf } from "./stories.ts";
import type { World } from "./world.ts";

const minute = 60_000;
const hour = 60 * minute;
/** Every so often somebody publishes something. */
const paceMs = 47 * minute;
/** So many pieces back one can read. */
const kept = 5_000;

/** Of so many pieces one looks ahead to a match, one is a video, and all but the first report on a match. */
const edition = 5;
const isPreview = (id: number) => id % edition === 0;
const isFilmed = (id: number) => id % edition === 3;

/** A match is over, and written about, so long after its start. */
const reportMs = 160 * minute;
/** So long before its start it is looked ahead to. */
const previewMs = 5 * hour;

/** A newspaper that goes on for ever. Its ids grow with the time. Each match has one report and one preview at most. */
export class News {
  private readonly stories = new Map<number, Story | null>();

  constructor(private readonly world: World) {}

  before(id = Number.POSITIVE_INFINITY, count = 20) {
    const newest = this.newest;
    const items = [];
    for (let next = Math.min(newest, id - 1); items.length < count && next > newest - kept; next--) {
      const item = this.item(next);
      if (item) items.push(item);
    }
    return items;
  }

  find(id: number) {
    const { newest } = this;
    return newest - kept < id && id <= newest ? this.item(id) : undefined;
  }

  textOf(id: number): string {
    const story = this.storyOf(id);
    return story ? articleText(this.world, story, id) : "";
  }

  private get newest(): number {
    return Math.floor(this.world.now() / paceMs);
  }

  private storyOf(id: number): Story | null {
    return remember(this.stories, id, () => {
      const place = id % edition;
      const begin = (id - place) * paceMs;
      const from = isPreview(id) ? begin + previewMs : begin - reportMs - edition * paceMs;
      const matches = this.world
        .startingBetween(from, from + edition * paceMs, begin)
        .filter(({ calledOff }) => !calledOff)
        .sort((a, b) => weightOf(b) - weightOf(a));
      const match = matches[isPreview(id) ? 0 : place - 1];
      return match ? (isPreview(id) ? preview : report)(this.world, match, id * paceMs) : null;
    });
  }

  private item(id: number) {
    const story = this.storyOf(id);
    if (!story) return undefined;
    const dice = new Dice("news", id);
    const isVideo = isFilmed(id);
    const sport = sportOf(story.match);
    const kind = isVideo ? ArticleKind.video : ArticleKind.text;
    const publishers = authors.filter(
      (expert) =>
        expert.sport === sport && publishes(expert, kind) && standingIn(expert, story.match.league) > 0,
    );
    // Most of it comes from the app's own desk, some from its experts.
    const expert = isVideo || dice.chance(0.4) ? dice.pick(publishers) : undefined;
    return {
      id,
      classId: 1,
      type: isVideo ? ArticleKind.video : 1 + (id % 2),
      title: story.headline,
      imgs: isVideo || dice.chance(0.85) ? coverOf(story.topic, id, { sport }) : undefined,
      imgRatio: "1.5",
      video: isVideo ? recordings[sport].landscape : undefined,
      publisherName: expert?.name ?? "赛澜汇体育",
      logo: expert && portraitOf(expert),
      publisherId: expert && `9${expert.id}`,
      expertId: expert?.id,
      publishTime: timeText(id * paceMs),
      pv: dice.chance(0.1) ? undefined : `${readersOf(story, this.world.now(), dice)}阅读`,
    };
  }
}

/** What most people want to read about. */
const weightOf = ({ league, home, away }: Match): number =>
  (league.hot ? 200 : isBig(league) ? 100 : 0) - home.rank - away.rank;
