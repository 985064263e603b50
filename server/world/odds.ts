import type { Dice } from "./dice.ts";
import type { Fixture } from "./match.ts";

const companyId = 1;

/** Whose odds the lists show. */
export const oddsCompanies = [{ id: companyId, d: 2, name: "平均", line: "" }];

/** The three markets that a row shows: the outcome, the number of goals and the handicap. */
export function offerOdds({ home, away }: Fixture, dice: Dice) {
  const homeWins = Math.min(0.66, Math.max(0.14, 0.42 + (away.rank - home.rank) * 0.02));
  const handicap = Math.round((homeWins - 0.4) * 8) / 4;
  return [
    { c: companyId, p: 1, o2: prices({ s: homeWins, p: 0.26, f: 0.74 - homeWins }, dice) },
    { c: companyId, p: 2, l: dice.pick(["2", "2.5", "3"]), o2: prices({ d: 0.5, x: 0.5 }, dice) },
    { c: companyId, p: 3, l: String(-handicap), o2: prices({ s: 0.5, f: 0.5 }, dice) },
  ];
}

/** Opening prices first, then the current ones, as a text of JSON. */
function prices(probabilities: Record<string, number>, dice: Dice): string {
  const priced = () =>
    Object.entries(probabilities).map(([i, probability]) => ({
      i,
      o: (0.92 / probability + dice.next() * 0.1).toFixed(2),
    }));
  return JSON.stringify([...priced(), ...priced()]);
}
