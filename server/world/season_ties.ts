import type { Calendar } from "./calendar.ts";
import { formatOf } from "./formats.ts";
import type { League, Team } from "./leagues.ts";
import { type Course, type Match, phaseOf } from "./match.ts";
import { type Tree, type TreeRound, thirdPlace, winnerOf } from "./tree.ts";

/** Two teams of whom one goes on, with the matches that they play against each other. */
export interface SeasonTie<C extends Course> {
  round: TreeRound;
  place: number;
  matches: Match<C>[];
  /** Undefined until it is decided. */
  winner?: Team;
}

export interface SeasonTree<C extends Course> {
  stage: string;
  /** The ties of each round, from the first round on. */
  rounds: SeasonTie<C>[][];
  third?: SeasonTie<C>;
}

/** The trees of a season as they stand now. */
export function treesOf<C extends Course>(
  calendar: Calendar<C>,
  league: League,
  season: number,
  now: number,
): SeasonTree<C>[] {
  const matches = calendar.ofSeason(league, season).filter(({ tie }) => tie);
  return formatOf(league).trees.map((tree) => {
    const rounds = tree.rounds.map((round) => tiesOf(round, round.name, matches, now));
    const [third] = tiesOf(tree.rounds.at(-1)!, thirdPlace, matches, now);
    return { stage: tree.stage, rounds, third };
  });
}

function tiesOf<C extends Course>(
  round: Tree["rounds"][number],
  name: string,
  all: Match<C>[],
  now: number,
): SeasonTie<C>[] {
  const own = all.filter((match) => match.round === name);
  const places = [...new Set(own.map(({ tie }) => tie!.place))].sort((a, b) => a - b);
  return places.map((place) => {
    const matches = own.filter(({ tie }) => tie!.place === place);
    const over = matches.filter((match) => phaseOf(match, now) === "over");
    return { round, place, matches, winner: winnerOf(round, over) };
  });
}

/** Who plays, as far as one knows by now. */
export function sideOf({ tie, home, away }: Match, side: "home" | "away", now: number): Team | string {
  const team = side === "home" ? home : away;
  if (!tie || tie[`${side}Since`] <= now) return team;
  return tie[`${side}Seed`] ?? "待定";
}
