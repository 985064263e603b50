/*
 * Feeds readFootballOdds with rows built by one helper and checks the three markets it returns, or
 * null. The opening prices are all "1", so a "1" in a result would mean that an opening price was
 * taken for a current one.
 */
import { expect, test } from "vitest";
import { MatchOddsRowModel } from "../match_models.ts";
import { readFootballOdds } from "./football_odds.ts";

/** The prices of one market: the opening ones, all "1", then those given. */
const market = (prices: Record<string, unknown>, values: Partial<MatchOddsRowModel> = {}) => {
  // The letters keep the order in which they are written: s and f give the four prices s 1, f 1, s
  // 1.02, f 0.88. Length and first letter are what tells the markets apart.
  const current = Object.entries(prices).map(([i, o]) => ({ i, o }));
  return MatchOddsRowModel.create({
    c: 1,
    o2: JSON.stringify([...current.map(({ i }) => ({ i, o: "1" })), ...current]),
    ...values,
  });
};
const result = market({ s: "2.15", p: 3.3, f: "3.05" });
const goals = market({ d: "0.95", x: "0.91" }, { l: "2.5" });
const handicap = market({ s: "1.02", f: "0.88" }, { l: "-0.5" });
/**
 * Goals must stand second and the handicap last, since their lines are read by position.
 */
const three = [result, goals, handicap];

test("the current prices stand around the lines", () => {
  expect(readFootballOdds(three)).toEqual({
    result: ["2.15", "3.3", "3.05"],
    handicap: ["1.02", "-0.5", "0.88"],
    goals: ["0.95", "2.5", "0.91"],
  });
});

test("what is missing reads -", () => {
  // The missing price reads "-" and doesn't fall back to the opening "1". The market with z fits
  // none of the three, so the goals stay empty altogether.
  const bare = market({ s: null, f: "0.88" });
  expect(readFootballOdds([result, market({ z: "1" }), bare])).toEqual({
    result: ["2.15", "3.3", "3.05"],
    handicap: ["-", "-", "0.88"],
    goals: ["-", "-", "-"],
  });
});

test("the chosen company is shown, or the first", () => {
  // Company 8 offers all three markets. Company 1 offers just the result in the first call, hence
  // null, and all three in the last.
  const others = three.map((row) => ({ ...row, c: 8 }));
  expect(readFootballOdds([...others, result], 1)).toBeNull();
  expect(readFootballOdds([...others, result])).not.toBeNull();
  expect(readFootballOdds([...others, ...three], 1)).not.toBeNull();
});

test.each([
  ["no odds", []],
  ["a market too many", [...three, result]],
  ["no prices", [result, goals, { ...handicap, o2: "" }]],
  ["broken JSON", [result, goals, { ...handicap, o2: '[{"i":"s"' }]],
  ["another kind of JSON", [result, goals, { ...handicap, o2: '{"i":"s"}' }]],
  ["a list of something else", [result, goals, { ...handicap, o2: "[1,2,3,4]" }]],
])("%s: nothing is shown", (_, rows) => {
  expect(readFootballOdds(rows)).toBeNull();
});
