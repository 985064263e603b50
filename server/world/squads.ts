import { Dice } from "./dice.ts";
import { basketballLeagues, type League, type Team } from "./leagues.ts";
import { type Names, namesIn } from "./regions.ts";
import { remember } from "./remember.ts";

export interface Player {
  id: number;
  name: string;
  /** On the shirt. */
  number: number;
  /** Football: G, D, M, F. Basketball: PG, SG, SF, PF, C. */
  position: string;
  age: number;
  /** Centimetres. */
  height: number;
  /** What a club would pay, in units of 10,000 pounds. */
  worth: number;
}

// Those who start stand first: eleven in the team's formation, and five.
const formations: Record<string, string> = {
  442: "GDDDDMMMMFF",
  4231: "GDDDDMMMMMF",
  41212: "GDDDDMMMMFF",
  433: "GDDDDMMMFFF",
};
const footballBench = "GDDDMMMMFFFG";
const basketballPositions = "PG SG SF PF C PG SG SF PF C SG PF C".split(" ");
/** What football calls them. */
export const positionNames: Record<string, string> = { G: "门将", D: "后卫", M: "中场", F: "前锋" };
const smallest: Record<string, number> = {
  G: 185,
  D: 177,
  M: 170,
  F: 172,
  PG: 183,
  SG: 191,
  SF: 198,
  PF: 203,
  C: 207,
};

const squads = new Map<Team, Player[]>();

/** The players of a team, always the same; the first eleven (in basketball five) usually start. */
export function squadOf(team: Team): Player[] {
  return remember(squads, team, () => signPlayers(team));
}

/** How a football team plays, from the back to the front. */
export const formationOf = (team: Team): string =>
  new Dice(team.id, "formation").pick(Object.keys(formations));

export function coachOf(team: Team): string {
  const dice = new Dice("coach", team.id);
  const { families, givenNames, familyFirst } = namesIn(team.league);
  const [family, given] = [dice.pick(families), dice.pick(givenNames)];
  return familyFirst ? family + given : `${given}·${family}`;
}

/** What a league's players are worth, against those of the five great ones. */
function wealthOf({ league: { region, hot, level1 } }: Team): number {
  if (region === "europe") return hot ? 1 : level1 ? 0.3 : 0.08;
  return hot && !level1 ? 0.3 : level1 ? 0.08 : 0.04;
}

function signPlayers(team: Team): Player[] {
  const dice = new Dice("squad", team.id);
  const names = namesOf(team);
  const wealth = wealthOf(team);
  const numbers = dice.shuffle(Array.from({ length: 38 }, (_, index) => index + 2));
  return positionsOf(team).map((position, index) => ({
    id: team.id * 100 + index + 1,
    name: names[index]!,
    number: position === "G" && index === 0 ? 1 : numbers[index]!,
    position,
    age: dice.int(18, 35),
    height: smallest[position]! + dice.int(0, 12),
    worth: Math.round((dice.int(80, 900) * (index < 11 ? 3 : 1) * wealth) / Math.sqrt(team.rank)) * 5,
  }));
}

const positionsOf = (team: Team): string[] =>
  basketballLeagues.includes(team.league)
    ? basketballPositions
    : [...formations[formationOf(team)]!, ...footballBench];

const namesByTeam = new Map<Team, string[]>();

function namesOf(team: Team): string[] {
  if (!namesByTeam.has(team)) namePlayersOf(team.league);
  return namesByTeam.get(team)!;
}

/**
 * Nobody in a league has the name of another. Those of whom one hears most choose first: they are known by their family's
 * name alone.
 */
function namePlayersOf(league: League): void {
  const { abroad, ...own } = namesIn(league);
  const taken = new Set<string>();
  const squads = league.teams.map((team) => {
    const dice = new Dice("names", team.id);
    const names: string[] = [];
    namesByTeam.set(team, names);
    const withOrder = (of: Names) => ({ ...of, families: dice.shuffle(of.families) });
    const locals = withOrder(own);
    return { dice, names, locals, others: abroad ? withOrder(abroad) : locals };
  });
  const places = positionsOf(league.teams[0]!).map((_, place) => place);
  const inFront = basketballLeagues.includes(league) ? [] : places.splice(0, 11).reverse();
  for (const place of [...inFront, ...places])
    for (const { dice, names, locals, others } of squads) {
      const { familyFirst, families, givenNames } = place % 3 === 2 ? others : locals;
      const family = families[place]!;
      const first = dice.int(0, givenNames.length - 1);
      const inFull = (turn: number) => {
        const given = givenNames[(first + turn) % givenNames.length]!;
        return familyFirst ? family + given : `${given}·${family}`;
      };
      let name = familyFirst ? inFull(0) : family;
      for (let turn = 0; taken.has(name) && turn < givenNames.length; turn++) name = inFull(turn);
      taken.add(name);
      names[place] = name;
    }
}
