import { format } from "date-fns";
import { zhCN } from "date-fns/locale";
import { dateOf, dayOf, timeOn, timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { experts } from "./experts.ts";
import type { League, Team } from "./leagues.ts";
import type { Course, Fixture, Match } from "./match.ts";
import { regions } from "./regions.ts";

export interface Sport<C extends Course> {
  leagues: League[];
  /** Days from one round of a league to the next. */
  roundDays: number;
  firstLotteryNumber: number;
  /** What a match that isn't played shows. */
  calledOff: { status: number; show: string }[];
  play(fixture: Fixture, dice: Dice): C;
}

/** The id of a day's first, second … match. */
export const matchIdOn = (day: number, number: number): number => day * 10_000 + number;

/** The matches of a sport. A day's matches follow from the seed and the date, whenever one asks. */
export class Calendar<C extends Course> {
  /** By the time of their midnight, which depends on the time zone. */
  private readonly days = new Map<number, Match<C>[]>();

  constructor(
    private readonly sport: Sport<C>,
    private readonly seed: number,
  ) {}

  /** The matches that start on a day, by time. */
  on(day: number): Match<C>[] {
    const midnight = timeOn(day, "0:00");
    let matches = this.days.get(midnight);
    if (!matches) {
      matches = this.arrange(day, this.roundsOn(day));
      this.days.set(midnight, matches);
    }
    return matches;
  }

  find(id: number): Match<C> | undefined {
    return this.on(Math.floor(id / 10_000)).find((match) => match.id === id);
  }

  between(first: number, last: number): Match<C>[] {
    return Array.from({ length: last - first + 1 }, (_, index) => this.on(first + index)).flat();
  }

  /**
   * The matches of a team from one day to another, backwards if that lies before. Only days on which it may play are
   * looked at, so that whoever takes a few has them at once.
   */
  *ofTeam(team: Team, first: number, last: number, against?: Team): Generator<Match<C>> {
    const step = first <= last ? 1 : -1;
    const leagues = this.sport.leagues.filter(({ teams }) => teams.includes(team));
    const isWanted = ({ home, away }: Pick<Fixture, "home" | "away">) =>
      (home === team && (!against || away === against)) || (away === team && (!against || home === against));
    for (let day = first; day !== last + step; day += step) {
      if (!leagues.some((league) => pairsOn(league, day, this.sport.roundDays).some(isWanted))) continue;
      yield* this.on(day).filter(isWanted);
    }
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
      return { league, home: home!, away: away!, start };
    });
    this.days.clear();
    if (count === 0) return;
    const matches = this.arrange(day, fixtures);
    // No filter thins a crowd.
    for (const match of matches) Object.assign(match, { calledOff: undefined, plans: 8 });
    this.days.set(midnight, matches);
  }

  private roundsOn(day: number): Fixture[] {
    const busy = new Set<Team>();
    const pairs = this.sport.leagues.flatMap((league) =>
      pairsOn(league, day, this.sport.roundDays).filter(({ home, away }) => {
        // A team that has a league match today can't also play for the cup.
        const isFree = !busy.has(home) && !busy.has(away);
        busy.add(home).add(away);
        return isFree;
      }),
    );
    // Each region spreads its matches from its first hour to its last, so that something is in play at any time.
    return Object.entries(regions).flatMap(([region, { hours }]) => {
      const dice = new Dice(this.seed, day, region);
      const own = dice.shuffle(pairs.filter(({ league }) => league.region === region));
      const step = (hours.length - 1) / Math.max(1, own.length - 1);
      return own.map((pair, index) => ({ ...pair, start: timeOn(day, hours[Math.round(index * step)]!) }));
    });
  }

  private arrange(day: number, fixtures: Fixture[]): Match<C>[] {
    const weekday = format(dateOf(day), "EEE", { locale: zhCN });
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
        return this.complete(fixture, matchIdOn(day, index + 1), lottery);
      });
  }

  private complete(fixture: Fixture, id: number, lottery: Match["lottery"]): Match<C> {
    const { league, start } = fixture;
    const dice = new Dice(this.seed, id, fixture.home.id);
    const big = isBig(league);
    return {
      id,
      lottery,
      time: timeText(start),
      course: this.sport.play(fixture, dice),
      calledOff: dice.chance(0.01) ? dice.pick(this.sport.calledOff) : undefined,
      plans: dice.chance(big ? 0.9 : 0.1) ? dice.int(1, league.hot ? 12 : 3) : 0,
      intelligence: big && dice.chance(0.6),
      video: dice.chance(league.hot ? 0.6 : 0.15),
      animation: dice.chance(0.7),
      neutralGround: league.cup && dice.chance(0.3) ? `${dice.pick(league.teams).name}体育场` : undefined,
      room: league.hot && dice.chance(0.3) ? { id, host: dice.pick(experts) } : undefined,
      ...fixture,
    };
  }
}

/** Everybody follows it: the lottery takes its matches, and experts write about them. */
const isBig = ({ level1, hot }: League) => level1 || hot;

const padded = (number: number) => String(number).padStart(3, "0");

/**
 * The pairs of a league that meet on a day. In each round everybody meets somebody else (the first team stays in its
 * place, the others move on by one), and the pairs are spread over the days of the round. At home and away take turns.
 */
function pairsOn(league: League, day: number, roundDays: number): Omit<Fixture, "start">[] {
  const { teams } = league;
  const round = Math.floor(day / roundDays);
  const others = teams.length - 1;
  const teamAt = (place: number) => (place === 0 ? teams[0]! : teams[1 + ((place + round) % others)]!);
  return Array.from({ length: teams.length / 2 }, (_, place) => place)
    .filter((place) => Math.floor((place * roundDays * 2) / teams.length) === day % roundDays)
    .map((place) => {
      const [one, other] = [teamAt(place), teamAt(others - place)];
      return (place === 0 ? round : place) % 2 === 0
        ? { league, home: one, away: other }
        : { league, home: other, away: one };
    });
}
