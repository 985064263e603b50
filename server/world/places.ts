import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import type { League, Team } from "./leagues.ts";
import type { Course } from "./match.ts";
import { standingsOf } from "./standings.ts";

/** Where the teams stand in the tables of their leagues. They are asked for with every row of a list. */
export class Places<C extends Course> {
  private readonly known = new Map<League, { minute: string; places: Map<Team, number> }>();

  constructor(
    private readonly calendar: Calendar<C>,
    private readonly now: () => number,
  ) {}

  of(team: Team): number {
    const minute = `${process.env.TZ} ${Math.floor(this.now() / 60_000)}`;
    let known = this.known.get(team.league);
    if (known?.minute !== minute) {
      known = { minute, places: this.placesIn(team.league) };
      this.known.set(team.league, known);
    }
    return known.places.get(team) ?? team.rank;
  }

  private placesIn(league: League): Map<Team, number> {
    const now = this.now();
    const standings = standingsOf(this.calendar, league, this.calendar.seasonOn(league, dayOf(now)), now);
    return new Map(
      standings.flatMap(({ rows }) => rows.map(({ team }, index): [Team, number] => [team, index + 1])),
    );
  }
}
