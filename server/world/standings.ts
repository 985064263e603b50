import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import { formatOf } from "./formats.ts";
import { basketballLeagues, footballLeagues, type League } from "./leagues.ts";
import { type Course, phaseOf } from "./match.ts";
import { type TableRow, tableOf } from "./tables.ts";

/** Places of a table that lead somewhere. */
export interface Zone {
  from: number;
  to: number;
  name: string;
  colour: string;
}

export interface Standing {
  /** Of the group or conference; the league's own when there is only one table. */
  name: string;
  rows: TableRow[];
  zones: Zone[];
}

const blue = "#1774FF";
const green = "#17A36B";
const grey = "#8F92A1";

/** The tables of a season after the matches that are over by now; with `ground` only of those at home, or away. */
export function standingsOf<C extends Course>(
  calendar: Calendar<C>,
  league: League,
  season: number,
  now: number,
  ground?: "home" | "away",
): Standing[] {
  const { groups } = formatOf(league, season);
  const over = calendar
    .ofSeason(league, season, dayOf(now))
    .filter((match) => !match.tie && phaseOf(match, now) === "over");
  const isCup = groups.length > 2;
  return groups.map(({ name, teams }) => ({
    name,
    rows: tableOf(teams, isCup ? over.filter(({ group }) => group === name) : over, ground),
    zones: isCup ? [{ from: 1, to: 2, name: "晋级", colour: blue }] : zonesOf(league, teams.length),
  }));
}

function zonesOf(league: League, teams: number): Zone[] {
  if (formatOf(league).trees.length > 0) {
    return [
      { from: 1, to: 6, name: "季后赛", colour: blue },
      { from: 7, to: 10, name: "附加赛", colour: green },
    ];
  }
  const zones: Zone[] = [];
  for (const cup of [...footballLeagues, ...basketballLeagues]) {
    const places = cup === league ? 0 : cup.teams.filter((team) => team.league === league).length;
    if (places > 0) zones.push({ from: 1, to: places, name: cup.name, colour: blue });
  }
  const down = teams >= 16 ? 3 : teams >= 10 ? 2 : 0;
  if (down > 0 && footballLeagues.includes(league)) {
    zones.push({ from: teams - down + 1, to: teams, name: "降级", colour: grey });
  }
  return zones;
}
