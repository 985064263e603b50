import { type BasketballCourse, basketball } from "./basketball.ts";
import { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import { type FootballCourse, football } from "./football.ts";
import type { Match } from "./match.ts";
import { News } from "./news.ts";
import { Plans } from "./plans.ts";
import { Publications } from "./publications.ts";
import { Rooms } from "./rooms.ts";

/** Asks anew each time, since a test may put another clock in place of the real one. */
const clock = () => Date.now();

export const createWorld = ({ seed = 1, now = clock }: { seed?: number; now?: () => number } = {}) =>
  new World(seed, now);

/** What the demo backend tells about. Two worlds with the same seed and clock are the same. */
export class World {
  readonly football: Calendar<FootballCourse>;
  readonly basketball: Calendar<BasketballCourse>;
  readonly plans = new Plans(this);
  readonly rooms = new Rooms(this);
  readonly news = new News(this);
  readonly publications = new Publications(this);

  private ahead = 0;
  private isRestless = false;
  private extraScore = 0;

  constructor(
    seed: number,
    private readonly clock: () => number,
  ) {
    this.football = new Calendar(football, seed, () => this.now());
    this.basketball = new Calendar(basketball, seed, () => this.now());
  }

  now(): number {
    return this.clock() + this.ahead;
  }

  get today(): number {
    return dayOf(this.now());
  }

  /** The matches of both sports that begin between two times, as far as one knew them at a third. */
  startingBetween(from: number, to: number, asOf: number): Match[] {
    return [...this.football.starting(from, to, asOf), ...this.basketball.starting(from, to, asOf)];
  }

  /** Lets time pass, for tests that can't wait for a goal. */
  skip(minutes: number): void {
    this.ahead += minutes * 60_000;
  }

  /** Fills today with so many matches. A restless crowd is in play, and its scores change with every answer. */
  crowd(count: number, { restless = false } = {}): void {
    this.isRestless = restless;
    this.extraScore = 0;
    this.football.crowd(count, this.now(), restless);
    this.basketball.crowd(count, this.now(), restless);
  }

  /** Goes on top of the scores of the next answer. */
  nextExtraScore(): number {
    if (this.isRestless) this.extraScore++;
    return this.extraScore;
  }
}
