import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import { take } from "./football_form.ts";
import { isBig, type League, type Team } from "./leagues.ts";
import { type Course, phaseOf, type TeamRecord } from "./match.ts";
import { remember } from "./remember.ts";
import { stepOn } from "./season_days.ts";
import { standingsOf } from "./standings.ts";

/** What a record counts. */
const recentMatches = 10;

/** Where the teams stand in the tables of their leagues. They are asked for with every row of a list. */
export class Places<C extends Course> {
  /** What is known in this minute. */
  private minute = 0;
  private places = new Map<League, Map<Team, number>>();
  private records = new Map<Team, TeamRecord>();

  constructor(
    private readonly calendar: Calendar<C>,
    private readonly now: () => number,
  ) {}

  /** Nobody keeps the tables of the small leagues: there a team stands where it is expected to. */
  of(team: Team): number {
    this.forget();
    if (!isBig(team.league)) return team.rank;
    return remember(this.places, team.league, () => this.placesIn(team.league)).get(team)!;
  }

  /** What a team has made of its last matches in the league. */
  recordOf(team: Team): TeamRecord {
    this.forget();
    return remember(this.records, team, () => this.countRecent(team));
  }

  private forget(): void {
    const minute = Math.floor(this.now() / 60_000);
    if (minute === this.minute) return;
    this.minute = minute;
    this.places = new Map();
    this.records = new Map();
  }

  private placesIn(league: League): Map<Team, number> {
    const now = this.now();
    const { season } = stepOn(league, dayOf(now));
    const standings = standingsOf(this.calendar, league, season, now);
    return new Map(
      standings.flatMap(({ rows }) => rows.map(({ team }, index): [Team, number] => [team, index + 1])),
    );
  }

  private countRecent(team: Team): TeamRecord {
    const now = this.now();
    const today = dayOf(now);
    const matches = take(
      recentMatches,
      this.calendar.ofTeam(team, today),
      (match) => match.league === team.league && !match.calledOff && phaseOf(match, now) === "over",
    );
    const won = matches.filter(({ home, course: { final } }) => final.home > final.away === (home === team));
    return { won: won.length, lost: matches.length - won.length };
  }
}
