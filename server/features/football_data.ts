/*
 * Answers two requests about a football league in a season: its matches grouped by round, and its
 * tables together with its knockout trees. Both turn the league and season of the request into
 * known ones through leagueNamed and seasonNamed. They read the clock once, so all rows of a reply
 * are judged at the same moment.
 */
import type { Backend } from "../backend.ts";
import type { FootballCourse } from "../world/football.ts";
import { formatOf } from "../world/formats.ts";
import { footballLeagues } from "../world/leagues.ts";
import { logoOf } from "../world/pictures.ts";
import { footballSeasonRow } from "../world/season_rows.ts";
import { introductionOf } from "../world/season_texts.ts";
import { type SeasonTree, treesOf } from "../world/season_ties.ts";
import { type Standing, standingsOf, type Zone } from "../world/standings.ts";
import { footballRowMembers } from "../world/tables.ts";
import { leagueNamed, seasonNamed } from "./league_channels.ts";

/** Leagues and cups of football: their tables, schedules and trees. */
export function footballDataEndpoints(backend: Backend): void {
  const { world } = backend;
  const calendar = world.football;
  backend.on("/data/app-do/schedule", ({ leagueId, season }) => {
    const now = world.now();
    const league = leagueNamed(footballLeagues, leagueId);
    const matches = calendar.ofSeason(league, seasonNamed(world, league, season));
    // A Set keeps the order of first appearance, so the rounds come in the order in which ofSeason
    // yields them.
    const rounds = [...new Set(matches.map(({ round }) => round))];
    return rounds.map((round) => {
      // filter makes a new array, so sorting it leaves the list of matches as it was.
      const own = matches.filter((match) => match.round === round).sort((a, b) => a.start - b.start);
      return { round, list: own.map((match) => footballSeasonRow(match, now)) };
    });
  });
  backend.on("/data/app-channel-do/cupStanding", ({ qxbLeagueId, season }) => {
    const now = world.now();
    const league = leagueNamed(footballLeagues, qxbLeagueId);
    const number = seasonNamed(world, league, season);
    const standings = standingsOf(calendar, league, number, now);
    const trees = treesOf(calendar, league, number, now);
    // The format of the league decides this, not the trees just built, and it only changes the
    // heading of the tables.
    const isCup = formatOf(league).trees.length > 0;
    // Tables come before trees, and without standings their entry is left out altogether.
    return {
      introduce: introductionOf(league),
      list: [
        ...(standings.length > 0 ? [{ name: isCup ? "小组赛" : "", list: standings.map(groupMembers) }] : []),
        ...trees.map((tree) => ({ name: tree.stage, road: roadMembers(tree, now) })),
      ],
    };
  });

  // Only a name of one character is shown as a group: "A" becomes "A组", a longer one gives an
  // empty heading.
  const groupMembers = ({ name, rows, zones }: Standing) => ({
    standingList: [
      {
        groupName: name.length === 1 ? `${name}组` : "",
        qualifying: zones.map(zoneMembers),
        teamStanding: rows.map((row, index) => ({
          ...footballRowMembers(row, index),
          teamLogo: logoOf(row.team),
        })),
      },
    ],
  });
}

const zoneMembers = ({ from, to, name, colour }: Zone) => ({
  beginRank: from,
  endRank: to,
  leagueName: name,
  color: colour,
  tagColor: colour,
});

/** The names of the rounds in a reply, by their number of ties. */
const roads: Record<number, string> = {
  16: "roadVs32",
  8: "roadVs16",
  4: "roadVs8",
  2: "roadVs4",
  1: "roadVs",
};

/**
 * Keys each round by its number of ties: 4 ties go under roadVs8. The tie for third place has no
 * key of its own but follows the final under roadVs, which then holds two entries. Rounds need 16,
 * 8, 4, 2 or 1 ties to find their key, and each tie needs at least one match, since its name comes
 * from the first.
 */
function roadMembers({ rounds, third }: SeasonTree<FootballCourse>, now: number) {
  return Object.fromEntries(
    rounds.map((ties) => [
      roads[ties.length],
      [...ties, ...(ties.length === 1 && third ? [third] : [])].map(({ matches, place, winner }) => ({
        name: matches[0]!.round,
        sort: place,
        winTeamId: winner?.id,
        scheduleList: matches.map((match) => footballSeasonRow(match, now)),
      })),
    ]),
  );
}
