import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import type { League, Team } from "./leagues.ts";
import { type Course, phaseOf, type TeamRecord } from "./match.ts";
import { standingsOf } from "./standings.ts";

/** How the teams of a league stand in some minute. */
interface Known {
  minute: string;
  places: Map<Team, number>;
  records?: Map<Team, TeamRecord>;
}

const recentMatches = 10;

/** Where the teams stand in the tables of their leagues. They are asked for with every row of a list. */
export class Places<C extends Course> {
  private readonly known = new Map<League, Known>();

  constructor(
    private readonly calendar: Calendar<C>,
    private readonly now: () => number,
  ) {}

  of(team: Team): number {
    return this.knownOf(team.league).places.get(team) ?? team.rank;
  }

  /** What a team has made of its last matches in the league. */
  recordOf(team: Team): TeamRecord {
    const known = this.knownOf(team.league);
    known.records ??= this.recordsIn(team.league);
    return known.records.get(team) ?? { won: 0, lost: 0 };
  }

  private knownOf(league: League): Known {
    const minute = `${process.env.TZ} ${Math.floor(this.now() / 60_000)}`;
    let known = this.known.get(league);
    if (known?.minute !== minute) {
      known = { minute, places: this.placesIn(league) };
      this.known.set(league, known);
    }
    return known;
  }

  private placesIn(league: League): Map<Team, number> {
    const now = this.now();
    const standings = standingsOf(this.calendar, league, this.calendar.seasonOn(league, dayOf(now)), now);
    return new Map(
      standings.flatMap(({ rows }) => rows.map(({ team }, index): [Team, number] => [team, index + 1])),
    );
  }

  private recordsIn(league: League): Map<Team, TeamRecord> {
    const now = this.now();
    const season = this.calendar.seasonOn(league, dayOf(now));
    const records = new Map(league.teams.map((team): [Team, TeamRecord] => [team, { won: 0, lost: 0 }]));
    for (const match of this.calendar.ofSeason(league, season, dayOf(now)).toReversed()) {
      if (match.calledOff || phaseOf(match, now) !== "over") continue;
      const { home, away, course } = match;
      for (const team of [home, away]) {
        const record = records.get(team)!;
        if (record.won + record.lost === recentMatches) continue;
        if (course.final.home > course.final.away === (team === home)) record.won++;
        else record.lost++;
      }
    }
    return records;
  }
}
