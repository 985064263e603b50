import type { Dice } from "./dice.ts";
import type { Fixture } from "./match.ts";
import { remember } from "./remember.ts";

const companyId = 1;

/** Whose odds the lists show. */
export const oddsCompanies = [{ id: companyId, d: 2, name: "平均", line: "" }];

/** What may bring a side a goal: how often at most, and how likely it is each time. */
export const goalChances = { tries: 6, home: 0.25, away: 0.2, perRank: 0.008, penalty: 0.1, ownGoal: 0.04 };

/** How likely it is that a try of a side becomes a goal. */
export function scoringOf({ home, away }: Pick<Fixture, "home" | "away">, isHome: boolean): number {
  const advantage = (away.rank - home.rank) * goalChances.perRank;
  return isHome ? goalChances.home + advantage : goalChances.away - advantage;
}

/** A score that a match may end with, and how likely it is. */
export interface Outcome {
  home: number;
  away: number;
  chance: number;
}

// Both by how far the teams of a match are apart.
const outcomes = new Map<number, Outcome[]>();
const winners = new Map<number, [home: number, away: number]>();

const outcomesOf = (match: Pick<Fixture, "home" | "away">): Outcome[] =>
  remember(outcomes, match.away.rank - match.home.rank, () => {
    const [home, away] = [true, false].map((isHome) => goalsOf(scoringOf(match, isHome)));
    return home!.flatMap((one, goals) =>
      away!.map((other, others) => ({ home: goals, away: others, chance: one * other })),
    );
  });

/** How likely a side gets no goal, one, two … */
function goalsOf(scoring: number): number[] {
  const { tries, penalty, ownGoal } = goalChances;
  const chances = [...Array.from({ length: tries }, () => scoring), penalty, ownGoal];
  return chances.reduce(
    (known, chance) =>
      Array.from(
        { length: known.length + 1 },
        (_, goals) => (known[goals] ?? 0) * (1 - chance) + (known[goals - 1] ?? 0) * chance,
      ),
    [1],
  );
}

/** How likely something comes true; `share` tells with which outcomes, or with how much of them. */
export const chanceOf = (
  match: Pick<Fixture, "home" | "away">,
  share: (outcome: Outcome) => number | boolean,
): number => outcomesOf(match).reduce((sum, outcome) => sum + Number(share(outcome)) * outcome.chance, 0);

/** What is paid for 1 when it comes true, as a text: the bookmaker keeps a part. */
export const priceOf = (chance: number, extra = 0): string =>
  Math.min(99, Math.max(1.04, 0.9 / chance + extra)).toFixed(2);

/** The three markets that a row shows: the outcome, the number of goals and the handicap. */
export function offerOdds(match: Fixture, dice: Dice) {
  const [s, f] = remember(winners, match.away.rank - match.home.rank, () => [
    chanceOf(match, ({ home, away }) => home > away),
    chanceOf(match, ({ home, away }) => home < away),
  ]);
  const handicap = Math.round((s - f) * 8) / 4;
  return [
    { c: companyId, p: 1, o2: prices({ s, p: 1 - s - f, f }, dice) },
    { c: companyId, p: 2, l: dice.pick(["2.5", "2.75", "3"]), o2: prices({ d: 0.5, x: 0.5 }, dice) },
    { c: companyId, p: 3, l: String(-handicap), o2: prices({ s: 0.5, f: 0.5 }, dice) },
  ];
}

/** Opening prices first, then the current ones, as a text of JSON. */
function prices(chances: Record<string, number>, dice: Dice): string {
  const priced = () =>
    Object.entries(chances).map(([i, chance]) => ({ i, o: priceOf(chance, dice.next() * 0.1) }));
  return JSON.stringify([...priced(), ...priced()]);
}
