/*
 * Builds the rankings of players and teams in a league from its matches that are over. Each
 * `rank…` function first drops matches that are running, to come or called off, then adds up
 * counts per player or team and hands them to `rank`. Which ranking is wanted is a position in the
 * matching exported array, whose `columns` turn a count into the values shown. Team counts start
 * from the rows of `tableOf`, player counts from events in football and from player lines in
 * basketball.
 */
import { type BasketballCourse, sum } from "./basketball.ts";
import { playerLines } from "./basketball_players.ts";
import { EventKind, type FootballCourse, footballSide } from "./football.ts";
import type { League, Team } from "./leagues.ts";
import { playerIn } from "./lineups.ts";
import { type Match, phaseOf } from "./match.ts";
import { remember } from "./remember.ts";
import { type Player, squadOf } from "./squads.ts";
import { tableOf } from "./tables.ts";

/** One of the rankings that a league has, with what its columns say. */
export interface Ranking<Counted> {
  name: string;
  header: string[];
  /**
   * In the order of `header`. The first value decides the place and whether there is a row at all,
   * the second only breaks ties, so both have to be numeric.
   */
  columns: (count: Counted) => (number | string)[];
}

export interface Ranked {
  team: Team;
  player?: Player;
  values: string[];
}

const longest = 50;

/** The best first; who has nothing to show isn't listed. */
function rank<Counted extends { team: Team; player?: Player }>(
  counted: Iterable<Counted>,
  { columns }: Ranking<Counted>,
): Ranked[] {
  // Averages arrive as strings and are compared as numbers, since as text "9.5" would come before
  // "10.0". Only the first value is tested: a player with a red card but no yellow one is missing
  // from 黄牌 and appears in 红牌.
  return [...counted]
    .map((count) => ({ count, values: columns(count) }))
    .map(({ count: { team, player }, values }) => ({ team, player, values }))
    .filter(({ values }) => Number(values[0]) > 0)
    .sort((a, b) => Number(b.values[0]) - Number(a.values[0]) || Number(b.values[1]) - Number(a.values[1]))
    .slice(0, longest)
    .map((row) => ({ ...row, values: row.values.map(String) }));
}

/**
 * Rounding can create ties, which the total then settles: 61 points in 3 matches and 142 in 7 both
 * give "20.3", and the 142 come first. Without a match the result is 0 instead of a division by
 * zero.
 */
const average = (total: number, matches: number) => (matches === 0 ? 0 : (total / matches).toFixed(1));

const isOver = (now: number) => (match: Match) => !match.calledOff && phaseOf(match, now) === "over";

interface FootballPlayerCount {
  team: Team;
  player: Player;
  /**
   * Includes penalties, which are also counted on their own: two goals from play and one penalty
   * give 3 and 1.
   */
  goals: number;
  penalties: number;
  yellow: number;
  red: number;
}

export const footballPlayerRankings: Ranking<FootballPlayerCount>[] = [
  { name: "进球", header: ["进球", "点球"], columns: ({ goals, penalties }) => [goals, penalties] },
  { name: "黄牌", header: ["黄牌", "红牌"], columns: ({ yellow, red }) => [yellow, red] },
  { name: "红牌", header: ["红牌", "黄牌"], columns: ({ yellow, red }) => [red, yellow] },
];

export function rankFootballPlayers(
  matches: Match<FootballCourse>[],
  now: number,
  ranking: number,
): Ranked[] {
  const counts = new Map<number, FootballPlayerCount>();
  for (const match of matches.filter(isOver(now))) {
    for (const event of match.course.events) {
      // Corners aren't ranked by player, and an own goal must not count as a goal of whoever
      // scored it.
      if (event.kind === EventKind.corner || event.kind === EventKind.ownGoal) continue;
      const player = playerIn(match, event);
      const team = event.isHome ? match.home : match.away;
      const count = counts.get(player.id) ?? { team, player, goals: 0, penalties: 0, yellow: 0, red: 0 };
      counts.set(player.id, count);
      count.goals += Number(event.kind === EventKind.goal || event.kind === EventKind.penalty);
      count.penalties += Number(event.kind === EventKind.penalty);
      count.yellow += Number(event.kind === EventKind.yellow);
      // A second yellow card counts as a red one only, so a player sent off that way has one
      // yellow and one red for the match.
      count.red += Number(event.kind === EventKind.red || event.kind === EventKind.secondYellow);
    }
  }
  // `ranking` has to be a valid index; otherwise `rank` gets undefined and throws.
  return rank(counts.values(), footballPlayerRankings[ranking]!);
}

interface TeamCount {
  team: Team;
  played: number;
  scored: number;
  conceded: number;
  won: number;
}

interface FootballTeamCount extends TeamCount {
  corners: number;
  yellow: number;
  red: number;
}

export const footballTeamRankings: Ranking<FootballTeamCount>[] = [
  {
    name: "进球",
    header: ["进球", "场均"],
    columns: ({ scored, played }) => [scored, average(scored, played)],
  },
  {
    name: "失球",
    header: ["失球", "场均"],
    // Whoever conceded most stands first, and a team that conceded nothing isn't listed.
    columns: ({ conceded, played }) => [conceded, average(conceded, played)],
  },
  {
    name: "角球",
    header: ["角球", "场均"],
    columns: ({ corners, played }) => [corners, average(corners, played)],
  },
  { name: "黄牌", header: ["黄牌", "红牌"], columns: ({ yellow, red }) => [yellow, red] },
];

export function rankFootballTeams(
  { teams }: League,
  matches: Match<FootballCourse>[],
  now: number,
  ranking: number,
): Ranked[] {
  const over = matches.filter(isOver(now));
  const counts = tableOf(teams, over).map((row) => {
    // Teams are compared by identity, so the matches have to hold the same objects as the league.
    const own = over
      .filter(({ home, away }) => home === row.team || away === row.team)
      .map(({ course, home }) => footballSide(course, home === row.team, Number.POSITIVE_INFINITY));
    const total = (member: "corners" | "yellow" | "red") => sum(own.map((side) => side[member]));
    return { ...row, corners: total("corners"), yellow: total("yellow"), red: total("red") };
  });
  return rank(counts, footballTeamRankings[ranking]!);
}

interface BasketballPlayerCount {
  team: Team;
  player: Player;
  /**
   * Counts only matches in which the player was on the court.
   */
  played: number;
  points: number;
  rebounds: number;
  assists: number;
  steals: number;
  blocks: number;
}

const perMatch = (
  name: string,
  member: "points" | "rebounds" | "assists" | "steals" | "blocks",
): Ranking<BasketballPlayerCount> => ({
  name,
  header: ["场均", "总计"],
  // The average ranks and the total breaks ties, the reverse of the football team rankings.
  columns: (count) => [average(count[member], count.played), count[member]],
});

export const basketballPlayerRankings = [
  perMatch("得分", "points"),
  perMatch("篮板", "rebounds"),
  perMatch("助攻", "assists"),
  perMatch("抢断", "steals"),
  perMatch("盖帽", "blocks"),
];

/** What each player did in a match that is over, which doesn't change any more. */
const linesOf = new WeakMap<Match, ReturnType<typeof playerLines>>();

export function rankBasketballPlayers(
  matches: Match<BasketballCourse>[],
  now: number,
  ranking: number,
): Ranked[] {
  const counts = new Map<number, BasketballPlayerCount>();
  for (const match of matches.filter(isOver(now))) {
    // Lines are kept for each match object and not worked out again for a later `now`. That holds
    // only because unfinished matches were filtered out before; a running one would stay frozen at
    // its first state.
    const lines = remember(linesOf, match, () => [
      ...playerLines(match, now, "home"),
      ...playerLines(match, now, "away"),
    ]);
    for (const line of lines) {
      // Who sat out doesn't have his average lowered: 20 points in two of three matches give 10.0,
      // not 6.7.
      if (line.minutesPlayed === "0") continue;
      const team = line.teamType === 1 ? match.home : match.away;
      let count = counts.get(line.playerId);
      if (!count) {
        // Looked up only when a player first appears. His id has to be in the squad of the team
        // that his line belongs to.
        const player = squadOf(team).find(({ id }) => id === line.playerId)!;
        count = { team, player, played: 0, points: 0, rebounds: 0, assists: 0, steals: 0, blocks: 0 };
        counts.set(line.playerId, count);
      }
      count.played++;
      for (const member of ["points", "rebounds", "assists", "steals", "blocks"] as const) {
        count[member] += line[member];
      }
    }
  }
  return rank(counts.values(), basketballPlayerRankings[ranking]!);
}

export const basketballTeamRankings: Ranking<TeamCount>[] = [
  {
    name: "得分",
    header: ["场均", "总分"],
    columns: ({ scored, played }) => [average(scored, played), scored],
  },
  {
    name: "失分",
    header: ["场均", "总分"],
    columns: ({ conceded, played }) => [average(conceded, played), conceded],
  },
  { name: "胜场", header: ["胜场", "场次"], columns: ({ won, played }) => [won, played] },
];

/**
 * The rows of `tableOf` already hold all that these columns need, so nothing is added up here.
 */
export const rankBasketballTeams = (
  { teams }: League,
  matches: Match<BasketballCourse>[],
  now: number,
  ranking: number,
): Ranked[] => rank(tableOf(teams, matches.filter(isOver(now))), basketballTeamRankings[ranking]!);
