import { dateOf, dayOf, timeOn, timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { type Expert, takeHost } from "./experts.ts";
import { formatOf } from "./formats.ts";
import { isBig, type League, type Team } from "./leagues.ts";
import type { Course, Fixture, Match } from "./match.ts";
import { Places } from "./places.ts";
import { kickOffs } from "./regions.ts";
import { remember } from "./remember.ts";
import { isKnown, type Pair } from "./season.ts";
import { cupDay, daysOfStep, leagueDay, stepOn } from "./season_days.ts";
import { thirdPlace } from "./tree.ts";

export interface Sport<C extends Course> {
  leagues: League[];
  firstLotteryNumber: number;
  /** Of a day: an id belongs to one sport. */
  firstMatchNumber: number;
  /** Those who comment on matches. */
  hosts: Expert[];
  /** What a match that isn't played shows. */
  calledOff: { status: number; show: string }[];
  play(fixture: Fixture, dice: Dice): C;
}

/** The id of a day's first, second … match. */
export const matchIdOn = (day: number, number: number): number => day * 10_000 + number;

/** A match of which it isn't worked out yet how it goes. */
interface Planned<C extends Course> extends Fixture {
  id: number;
  lottery: Match["lottery"];
  /** Who comments on it, if anybody does. */
  host?: Expert;
  match?: Match<C>;
}

type PairOnDay = Pair & { league: League; day: number };

/** The matches of a sport. A day's matches follow from the seed and the date, whenever one asks. */
export class Calendar<C extends Course> {
  private readonly days = new Map<number, Planned<C>[]>();
  /** Those of a day that were known when somebody last asked. */
  private readonly shown = new Map<number, Match<C>[]>();
  private readonly pairs = new Map<string, PairOnDay[]>();
  private readonly matches = new Map<string, Match<C>[]>();
  private readonly places = new Places(this, () => this.now());
  private crowded: { day: number; matches: Match<C>[] } | undefined;

  constructor(
    private readonly sport: Sport<C>,
    private readonly seed: number,
    private readonly now: () => number,
  ) {}

  /** The matches that start on a day, by time: those of which one knows by now who plays. */
  on(day: number): Match<C>[] {
    if (this.crowded?.day === day) return this.crowded.matches;
    const now = this.now();
    const known = this.plannedOn(day).filter((planned) => isKnown(planned, now));
    let matches = this.shown.get(day);
    if (matches?.length !== known.length) {
      matches = known.map((planned) => this.complete(planned));
      this.shown.set(day, matches);
    }
    return matches;
  }

  find(id: number): Match<C> | undefined {
    return this.on(Math.floor(id / 10_000)).find((match) => match.id === id);
  }

  between(first: number, last: number): Match<C>[] {
    return Array.from({ length: last - first + 1 }, (_, index) => this.on(first + index)).flat();
  }

  /** The matches that begin between two times, as far as one knew them at a third. A crowd isn't among them. */
  starting(from: number, to: number, asOf = this.now()): Match<C>[] {
    const days = Array.from({ length: dayOf(to) - dayOf(from) + 1 }, (_, index) => dayOf(from) + index);
    return days
      .flatMap((day) => this.plannedOn(day))
      .filter((planned) => planned.start >= from && planned.start < to && isKnown(planned, asOf))
      .map((planned) => this.complete(planned));
  }

  /**
   * The matches of a team from one day to another, backwards if that lies before, as for its last ones. How a match goes is
   * worked out only for those that one takes.
   */
  *ofTeam(team: Team, first: number, last = first - memory, against?: Team): Generator<Match<C>> {
    const step = first <= last ? 1 : -1;
    const now = this.now();
    for (let day = first; day !== last + step; day += step) {
      for (const planned of this.plannedOn(day)) {
        const { home, away } = planned;
        const isWanted =
          (home === team && (!against || away === against)) ||
          (away === team && (!against || home === against));
        if (isWanted && isKnown(planned, now)) yield this.complete(planned);
      }
    }
  }

  /**
   * All matches of a season by round and time, also those of which nobody knows yet who will play. The rounds that begin
   * after `lastDay` can be left out: then nobody has to work out how they go.
   */
  ofSeason(league: League, season: number, lastDay = Infinity): Match<C>[] {
    const { steps } = formatOf(league);
    return Array.from({ length: steps }, (_, step) => step)
      .filter((step) => daysOfStep(league, season, step)[0]! <= lastDay)
      .flatMap((step) => this.inStep(league, season, step));
  }

  /** Fills the day of `now` with so many matches, all of them in play if wanted. 0 gives the usual day back. */
  crowd(count: number, now: number, inPlay: boolean): void {
    const day = dayOf(now);
    const midnight = timeOn(day, "0:00");
    const { leagues } = this.sport;
    const fixtures = Array.from({ length: count }, (_, index): Fixture => {
      const league = leagues[index % leagues.length]!;
      const first = Math.floor(index / leagues.length) * 2;
      const [home, away] = [first, first + 1].map((place) => league.teams[place % league.teams.length]!);
      const start = inPlay
        ? Math.max(midnight, now - (index % 40) * 60_000)
        : midnight + (index / count) * 864e5;
      return { league, home: home!, away: away!, start, round: "" };
    });
    const matches = this.arrange(day, fixtures).map((planned) => this.complete(planned));
    // No filter thins a crowd.
    for (const match of matches) Object.assign(match, { calledOff: undefined, plans: 8 });
    this.crowded = count > 0 ? { day, matches } : undefined;
  }

  private plannedOn(day: number): Planned<C>[] {
    return remember(this.days, day, () => this.arrange(day, this.fixturesOn(day)));
  }

  private fixturesOn(day: number): Fixture[] {
    const pairs = this.sport.leagues.flatMap((league) => {
      const { season, step } = stepOn(league, day);
      return this.pairsIn(league, season, step).filter((pair) => pair.day === day);
    });
    return kickOffs.flatMap(({ regions, from, to, bigFirst }) => {
      const dice = new Dice(this.seed, day, from);
      // Cups come last.
      const orderOf = ({ league }: PairOnDay) =>
        3 * regions.indexOf(league.region) + (league.cup ? 2 : Number(isBig(league) !== bigFirst));
      const own = dice
        .shuffle(pairs.filter(({ league }) => regions.includes(league.region)))
        .sort((a, b) => orderOf(a) - orderOf(b));
      return own.map((pair, index) => {
        const quarters = Math.round(4 * (from + ((to - from) * index) / Math.max(1, own.length - 1)));
        return { ...pair, start: timeOn(day, `${Math.floor(quarters / 4) % 24}:${(quarters % 4) * 15}`) };
      });
    });
  }

  /** Who meets in a step of a season, and on which day. */
  private pairsIn(league: League, season: number, step: number): PairOnDay[] {
    return remember(this.pairs, keyOf(league, season, step), () => {
      const { steps, pairs } = formatOf(league, season);
      if (step >= steps) return [];
      const days = daysOfStep(league, season, step);
      const fixtures = pairs(step, (earlier) => this.inStep(league, season, earlier));
      const count = Math.max(fixtures.length, ...fixtures.map(({ tie }) => (tie?.place ?? 0) + 1));
      return fixtures.map((pair, index) => {
        const share = (pair.tie?.place ?? index) / count;
        const day = league.cup ? this.cupDayOf(pair, days, index) : leagueDay(league, days, share);
        return { ...pair, league, day };
      });
    });
  }

  private cupDayOf({ home, away }: Pair, days: number[], index: number): number {
    const first = days.slice(0, 10);
    const around = [first[0]! - 1, ...first, first.at(-1)! + 1];
    const leagueDays = [home, away].flatMap((team) => this.leagueDaysOf(team, around));
    return cupDay(first, leagueDays, index);
  }

  /** On which of some days a team plays in its league. */
  private leagueDaysOf(team: Team, days: number[]): number[] {
    const { league } = team;
    if (league.cup) return [];
    const isOwn = ({ home, away }: Pair) => home === team || away === team;
    return days.filter((day) => {
      const { season, step } = stepOn(league, day);
      return this.pairsIn(league, season, step).some((pair) => pair.day === day && isOwn(pair));
    });
  }

  private inStep(league: League, season: number, step: number): Match<C>[] {
    return remember(this.matches, keyOf(league, season, step), () => {
      const days = new Set(this.pairsIn(league, season, step).map(({ day }) => day));
      return [...days]
        .sort((a, b) => a - b)
        .flatMap((day) => this.plannedOn(day).filter((planned) => planned.league === league))
        .map((planned) => this.complete(planned));
    });
  }

  private arrange(day: number, fixtures: Fixture[]): Planned<C>[] {
    const weekday = timeText(dateOf(day), "EEE");
    const dice = new Dice(this.seed, day, "hosts");
    // Who is on air at midnight isn't asked again.
    const hosts = dice.shuffle(this.sport.hosts.filter((_, index) => index % 2 === day % 2));
    let drawn = 0;
    return fixtures
      .sort((a, b) => a.start - b.start)
      .map((fixture, index) => {
        const number = isBig(fixture.league) ? ++drawn : 0;
        const lottery = {
          jc: number ? `${weekday}${padded(this.sport.firstLotteryNumber + number - 1)}` : undefined,
          dc: index % 3 > 0 ? `单场${padded(index + 1)}` : undefined,
          sfc: number > 0 && number <= 14 ? `十四场${number}` : undefined,
        };
        const host = number > 0 && dice.chance(0.6) ? takeHost(hosts, fixture.league) : undefined;
        return { ...fixture, id: matchIdOn(day, this.sport.firstMatchNumber + index), lottery, host };
      });
  }

  private complete(planned: Planned<C>): Match<C> {
    planned.match ??= this.play(planned);
    return planned.match;
  }

  private play({ id, lottery, host, match: _, ...fixture }: Planned<C>): Match<C> {
    const { league, start, tie } = fixture;
    const dice = new Dice(this.seed, id, fixture.home.id);
    const big = isBig(league);
    return {
      id,
      lottery,
      time: timeText(start),
      course: this.sport.play(fixture, dice),
      // None is played later, so this happens only where no table or tree would lack it.
      calledOff: dice.chance(0.01) && !big && !tie ? dice.pick(this.sport.calledOff) : undefined,
      plans: dice.chance(big ? 0.9 : 0.35) ? (league.hot ? dice.int(4, 16) : dice.int(1, 3)) : 0,
      intelligence: big && dice.chance(0.6),
      video: dice.chance(league.hot ? 0.6 : 0.15),
      animation: dice.chance(0.7),
      neutralGround: league.cup ? neutralGroundFor(fixture, dice) : undefined,
      room: host && { id, host },
      placeOf: (team) => this.places.of(team),
      recordOf: (team) => this.places.recordOf(team),
      ...fixture,
    };
  }
}

/** A final is played where neither side is at home. */
function neutralGroundFor({ league, home, away, round }: Fixture, dice: Dice): string | undefined {
  const others = league.teams.filter((team) => team !== home && team !== away);
  return ["决赛", thirdPlace].includes(round) ? `${dice.pick(others).name}体育场` : undefined;
}

/** In days. Some teams rest for months after the play-offs have begun. */
const memory = 250;

const keyOf = ({ id }: League, season: number, step: number) => `${id} ${season} ${step}`;

const padded = (number: number) => String(number).padStart(3, "0");
