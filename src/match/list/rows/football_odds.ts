import { anyAsText, type Infer, listOf, record, text } from "../../../core/json/schema.ts";
import type { MatchOddsRowModel } from "../match_models.ts";

/** `i` is the outcome's letter. The opening prices come first, then the current ones. */
const Prices = listOf(record({ i: text, o: anyAsText }));
type Prices = Infer<typeof Prices>;

/** Handicap and goals have their line in the middle, the result the odds of a draw. */
type FootballOdds = Record<"result" | "handicap" | "goals", [string, string, string]>;

/** The odds of one company, or of the first in the list; null unless it offers all three markets. */
export function readFootballOdds(
  rows: readonly MatchOddsRowModel[],
  companyId = rows[0]?.c,
): FootballOdds | null {
  const offered = rows.filter(({ c }) => c === companyId);
  const markets = offered.map(({ o2 }) => tryReadPrices(o2));
  if (markets.length !== 3 || !markets.every((prices) => prices !== null)) return null;
  // Prices tell their market by their letters. A line tells none: goals stand second, the handicap last.
  const result = currentPrices(markets.findLast((prices) => prices.length === 6));
  const handicap = currentPrices(markets.findLast((prices) => isMarketOf("sf", prices)));
  const goals = currentPrices(markets.findLast((prices) => isMarketOf("dx", prices)));
  return {
    result: [result("s"), result("p"), result("f")],
    handicap: [handicap("s"), offered[2]!.l || "-", handicap("f")],
    goals: [goals("d"), offered[1]!.l || "-", goals("x")],
  };
}

function tryReadPrices(json: string): Prices | null {
  try {
    return Prices.fromJson(JSON.parse(json));
  } catch {
    return null;
  }
}

const isMarketOf = (letters: string, prices: Prices) =>
  prices.length === 4 && prices[0]!.i !== "" && letters.includes(prices[0]!.i);

const currentPrices =
  (prices: Prices = []) =>
  (letter: string): string =>
    prices.findLast(({ i }) => i === letter)?.o || "-";
