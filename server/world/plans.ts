import { type Bet, basketballBets, footballBets } from "./bets.ts";
import type { Calendar } from "./calendar.ts";
import { Dice } from "./dice.ts";
import { authors, type Expert, experts, standingIn } from "./experts.ts";
import { type Course, calledOffBy, type Match, minutesSinceStart, phaseOf, publicationOf } from "./match.ts";
import { headPlan, type PlanTexts, type Title, titlesFor } from "./plan_texts.ts";
import { remember } from "./remember.ts";
import type { World } from "./world.ts";

/** What comes with a plan; codes of the protocol. */
export const Activity = {
  none: 0,
  firstOrderRefund: 1,
  fanRefund: 2,
  vipUnlock: 3,
  refund: 4,
  points: 5,
  vipRefund: 7,
} as const;

/** How a pick or a plan ended; codes of the protocol. */
export const PickStatus = { open: 0, hit: 1, missed: 2, cancelled: 3, neither: 4 } as const;

export interface Pick {
  match: Match;
  bet: Bet;
  /** Ids of options, the first choice first. */
  picks: string[];
}

/** An expert's prediction. It follows from its first match and its author, whenever one asks. */
export interface Plan extends PlanTexts {
  id: number;
  expert: Expert;
  sport: 1 | 2;
  picks: Pick[];
  /** Epoch milliseconds, from here on: it comes out, and is sold until then. */
  published: number;
  saleEnd: number;
  /** In 钻; 0 when it is free. */
  price: number;
  oldPrice?: number;
  /** In 紫钻. */
  points: number;
  activity: number;
  /** Who will have read it in the end. */
  readers: number;
}

const hour = 3_600_000;

/** So many days back plans can be looked up, and count for an expert's record. */
const recordDays = 10;

export class Plans {
  private readonly written = new WeakMap<Match[], Map<Match, Plan[]>>();
  /** Of this minute: every row of a list tells its expert's. */
  private records = { minute: 0, byExpert: new Map<Expert, ExpertRecord>() };

  constructor(private readonly world: World) {}

  find(id: number): Plan | undefined {
    const matchId = Math.floor(id / 200);
    const day = Math.floor(matchId / 10_000);
    const sport = Math.floor(id / 100) % 2 === 0 ? 1 : 2;
    return this.on(day, sport).find((plan) => plan.id === id && plan.published <= this.world.now());
  }

  /** Those that are out, from the newest to those of ten days ago. */
  published(isWanted: (plan: Plan) => boolean = () => true): Plan[] {
    const { today } = this.world;
    const days = Array.from({ length: recordDays + 3 }, (_, index) => today + 2 - index);
    const now = this.world.now();
    return days
      .flatMap((day) => [...this.on(day, 1), ...this.on(day, 2)])
      .filter((plan) => plan.published <= now && isWanted(plan))
      .sort((a, b) => b.published - a.published);
  }

  by(expert: Expert): Plan[] {
    return this.published((plan) => plan.expert === expert);
  }

  recordOf(expert: Expert): ExpertRecord {
    const now = this.world.now();
    const minute = Math.floor(now / 60_000);
    if (minute !== this.records.minute) this.records = { minute, byExpert: new Map() };
    const record = this.records.byExpert.get(expert) ?? recordOf(this.by(expert), now);
    this.records.byExpert.set(expert, record);
    return record;
  }

  /** Those about a match that are out. */
  about(matchId: number, sport: 1 | 2): Plan[] {
    const now = this.world.now();
    const plans = this.on(Math.floor(matchId / 10_000), sport, matchId);
    return plans.filter(({ published }) => published <= now);
  }

  /** Those for the matches of a day, or for one of them. */
  private on(day: number, sport: 1 | 2, matchId?: number): Plan[] {
    return sport === 1
      ? this.writtenOn(this.world.football, day, 1, footballBets, matchId)
      : this.writtenOn(this.world.basketball, day, 2, basketballBets, matchId);
  }

  private writtenOn<C extends Course>(
    calendar: Calendar<C>,
    day: number,
    sport: 1 | 2,
    betsOn: (match: Match<C>) => Bet[],
    matchId?: number,
  ): Plan[] {
    const matches = calendar.on(day);
    const pickFor = (match: Match<C>, expert: Expert, dice: Dice): Pick => {
      const bets = betsOn(match);
      const own = bets.find(({ play }) => play === specialities[expert.style]);
      const isDaring = dice.chance(0.15);
      const bet = own && dice.chance(0.7) ? own : dice.pick(bets.filter((one) => isDaring === isHard(one)));
      return { match, bet, picks: picksOf(bet, expert, dice) };
    };
    const written = remember(this.written, matches, () => new Map<Match, Plan[]>());
    return matches.flatMap((match, index) => {
      if (matchId !== undefined && match.id !== matchId) return [];
      return remember(written, match, () => {
        const titles = titlesFor(match);
        return authorsOf(match, sport).map((expert, place) => {
          const dice = new Dice("plan", match.id, expert.id);
          const later = matches
            .slice(index + 1)
            .filter((other) => other.plans > 0 && standingIn(expert, other.league) > 0);
          const next = later.find(({ league }) => league === match.league) ?? later[0];
          const isUnion = next !== undefined && dice.chance(0.15);
          const picks = (isUnion ? [match, next] : [match]).map((one) => pickFor(one, expert, dice));
          const title = titles[place % titles.length]!;
          return { ...write(expert, sport, picks, title, dice), published: publicationOf(match, place) };
        });
      });
    });
  }
}

function authorsOf({ id, plans, league }: Match, sport: 1 | 2): Expert[] {
  if (plans === 0) return [];
  const ofSport = authors.filter((expert) => expert.sport === sport);
  return new Dice("authors", id, sport)
    .shuffle(ofSport)
    .sort((a, b) => standingIn(b, league) - standingIn(a, league))
    .slice(0, plans);
}

/** The way to play on which who is known for it mostly writes. */
const specialities: Record<string, string> = {
  大小球达人: "dx",
  让球高手: "yp",
  大小分达人: "lqDx",
  让分高手: "lqRqSf",
};

const isHard = ({ options }: Bet): boolean => options.length > 3;

function picksOf(bet: Bet, { skill }: Expert, dice: Dice): string[] {
  const { options, result = options[0]!.i } = bet;
  const others = dice.shuffle(options.map(({ i }) => i).filter((id) => id !== result));
  // What hardly anybody expects, an expert foresees as rarely as its odds say.
  const odds = Number(options.find(({ i }) => i === result)!.o);
  const chosen = dice.chance((0.4 + 1.3 * skill) / odds) ? [result, ...others] : [...others, result];
  return chosen.slice(0, options.length > 2 && dice.chance(0.4) ? 2 : 1);
}

function write(
  expert: Expert,
  sport: 1 | 2,
  picks: Pick[],
  titleFor: Title,
  dice: Dice,
): Omit<Plan, "published"> {
  const [{ match, bet }] = picks as [Pick];
  const price = dice.chance(0.25) ? 0 : dice.pick([expert.price, 8, 12.5]);
  const isReduced = price > 0 && dice.chance(0.3);
  const closes = dice.next();
  const { title, ...texts } = headPlan(match, bet, titleFor, dice);
  return {
    ...texts,
    title: picks.length > 1 ? `【二串一】${title}` : title,
    id: (match.id * 2 + sport - 1) * 100 + experts.indexOf(expert),
    expert,
    sport,
    picks,
    // Most are sold until the match begins, some are sold out before, some are still sold during the first half.
    saleEnd: match.start + (closes < 0.1 ? -3 * hour : closes < 0.25 ? hour / 2 : 0),
    price,
    oldPrice: isReduced ? Math.round(price * 1.5) : undefined,
    points: Math.round(price * 10),
    activity: price === 0 || dice.chance(0.45) ? Activity.none : dice.pick([1, 2, 3, 4, 5, 7]),
    readers: dice.int(80, 4000),
  };
}

export function pickStatusAt({ match, bet, picks }: Pick, now: number): number {
  if (calledOffBy(match, now)) return PickStatus.cancelled;
  if (phaseOf(match, now) !== "over") return PickStatus.open;
  if (bet.result === undefined) return PickStatus.neither;
  return picks.includes(bet.result) ? PickStatus.hit : PickStatus.missed;
}

/** A plan for several matches hits with all of them. */
export function planStatusAt({ picks }: Plan, now: number): number {
  const statuses = picks.map((pick) => pickStatusAt(pick, now));
  const { open, hit, missed, cancelled } = PickStatus;
  return [open, missed, cancelled].find((status) => statuses.includes(status)) ?? Math.max(hit, ...statuses);
}

export const isOnSale = (plan: Plan, now: number): boolean =>
  now < plan.saleEnd && planStatusAt(plan, now) === PickStatus.open;

export const secondsToStart = ({ picks }: Plan, now: number): number =>
  Math.max(0, Math.ceil(-60 * minutesSinceStart(picks[0]!.match, now)));

export interface ExpertRecord {
  /** How many plans count. */
  count: number;
  /** In percent: how many of them hit, and what came back for 100 that were staked. */
  hits: number;
  returns: number;
  /** How many hit in a row, up to the last. */
  streak: number;
  /** The longest such row. */
  bestStreak: number;
}

/** "近10中8" */
export const hitsText = ({ hits, count }: ExpertRecord): string =>
  `近${count}中${Math.round((hits * count) / 100)}`;

/** What the last of these plans, the newest first, brought. A row of hits may be longer. */
export function recordOf(plans: readonly Plan[], now: number, last = 10): ExpertRecord {
  const decided = plans
    .map((plan) => ({ plan, status: planStatusAt(plan, now) }))
    .filter(({ status }) => status === PickStatus.hit || status === PickStatus.missed);
  const results = decided.slice(0, last);
  const hits = results.filter(({ status }) => status === PickStatus.hit);
  const share = (sum: number) => (results.length > 0 ? (sum / results.length) * 100 : 0);
  const streaks = decided
    .map(({ status }) => (status === PickStatus.hit ? "+" : "-"))
    .join("")
    .split("-")
    .map(({ length }) => length);
  return {
    count: results.length,
    hits: share(hits.length),
    returns: share(hits.reduce((sum, { plan }) => sum + oddsOf(plan), 0)),
    streak: streaks[0]!,
    bestStreak: Math.max(...streaks),
  };
}

const oddsOf = ({ picks }: Plan): number =>
  picks.reduce((odds, { bet }) => odds * Number(bet.options.find(({ i }) => i === bet.result)?.o ?? 1), 1);
