/*
 * Lists the bets on one match, each with its priced options and the option that comes true.
 * Football and basketball have a builder each. Both read the finished course of the match and take
 * no clock, so `result` is filled in before kick-off too, and a caller has to know when it may be
 * shown. Prices come from the odds text in the course, from a chance turned into a price, or from
 * a fixed figure. The small helpers at the end turn a lead into an option's id, and those ids must
 * match the ones in `options`.
 */
import { type BasketballCourse, expectedLead, sum } from "./basketball.ts";
import { type FootballCourse, footballSide } from "./football.ts";
import type { Match } from "./match.ts";
import { chanceOf, type Outcome, priceOf } from "./odds.ts";
import { remember } from "./remember.ts";

/** One way to play on one match: what can be picked, and what comes true in the end. */
export interface Bet {
  /** Its member in the protocol. */
  play: string;
  /** What it is called. */
  name: string;
  /** The handicap or total. */
  line?: string;
  /**
   * Id, label and price; the price is text.
   */
  options: { i: string; n: string; o: string }[];
  /** The option that comes true; none when the stake is given back. */
  result?: string;
}

/** What is offered on matches whose teams are equally far apart. */
const offered = new Map<string, Bet["options"]>();

export function footballBets(match: Match<FootballCourse>): Bet[] {
  const { odds } = match.course;
  // At infinite minutes each period is over, so the half-time score is present. `score` stops at
  // the end of the second half: goals in extra time and shoot-outs decide no bet.
  const score = (isHome: boolean) => footballSide(match.course, isHome, Number.POSITIVE_INFINITY);
  const [home, away] = [score(true), score(false)];
  const lead = home.score - away.score;
  const halfLead = (home.halfScore ?? 0) - (away.halfScore ?? 0);
  const goals = home.score + away.score;
  // The order of `odds` matters here: outcome, total, handicap. An entry without a line gets "0".
  const [outcome, total, handicap] = odds.map(({ l = "0", o2 }) => ({ line: l, prices: currentPrices(o2) }));
  // A whole goal, so that a draw stays possible: a line of "-0.5" gives "-1", and a home win by
  // one then counts as "p". A level line also gives "-1".
  const givenAway = Number(handicap!.line) <= 0 ? "-1" : "+1";
  // Part of the key under which prices are kept for all matches. Whatever else a `comesTrue` comes
  // to depend on must join that key, or one match would show the prices of another.
  const apart = match.away.rank - match.home.rank;
  const priced = (
    ids: string[],
    text: (id: string) => string,
    comesTrue: (outcome: Outcome, id: string) => number | boolean,
  ) =>
    remember(offered, `${apart} ${ids} ${givenAway}`, () =>
      ids.map((i) => ({ i, n: text(i), o: priceOf(chanceOf(match, (outcome) => comesTrue(outcome, i))) })),
    );
  const scores = "1:0 2:0 2:1 0:0 1:1 2:2 0:1 0:2 1:2".split(" ");
  const final = `${home.score}:${away.score}`;
  return [
    { play: "spf", name: "胜平负", options: named(outcome!.prices, winDrawLoss), result: sideOf(lead) },
    {
      play: "rqSpf",
      name: "让球胜平负",
      line: givenAway,
      options: priced(
        ["s", "p", "f"],
        (id) => `让${winDrawLoss[id]}`,
        ({ home, away }, id) => sideOf(home + Number(givenAway) - away) === id,
      ),
      result: sideOf(lead + Number(givenAway)),
    },
    {
      play: "yp",
      name: "让球",
      line: handicap!.line,
      options: named(handicap!.prices, { s: "主胜", f: "客胜" }),
      result: withoutDraw(lead + Number(handicap!.line), "s", "f"),
    },
    {
      play: "dx",
      name: "进球数",
      line: total!.line,
      options: named(total!.prices, { d: "大球", x: "小球" }),
      result: withoutDraw(goals - Number(total!.line), "d", "x"),
    },
    {
      play: "jqs",
      name: "总进球",
      options: priced(
        "t0 t1 t2 t3 t4 t5 t6 t7".split(" "),
        (id) => (id === "t7" ? "7+" : id.slice(1)),
        ({ home, away }, id) => `t${Math.min(7, home + away)}` === id,
      ),
      result: `t${Math.min(7, goals)}`,
    },
    {
      play: "bqc",
      name: "半全场",
      options: priced(
        "ss sp sf ps pp pf fs fp ff".split(" "),
        (id) => [...id].map((side) => winDrawLoss[side]).join(""),
        ({ home, away }, id) => (sideOf(home - away) === id[1] ? halfTimeChance(home, away, id[0]!) : 0),
      ),
      result: sideOf(halfLead) + sideOf(lead),
    },
    {
      play: "bf",
      name: "比分",
      options: priced(
        [...scores, "other"],
        (id) => (id === "other" ? "其他" : id),
        ({ home, away }, id) => (scores.includes(`${home}:${away}`) ? `${home}:${away}` : "other") === id,
      ),
      result: scores.includes(final) ? final : "other",
    },
  ];
}

/** How likely a side led at half-time when a match has ended so: each goal may have fallen in either half. */
function halfTimeChance(home: number, away: number, leader: string): number {
  // Adds up each split of the goals that leaves `leader` ahead at the break. For 2:1 and "p" these
  // are 0:0 with 1/4 · 1/2 and 1:1 with 2/4 · 1/2, together 3/8.
  let chance = 0;
  for (let first = 0; first <= home; first++)
    for (let other = 0; other <= away; other++)
      if (sideOf(first - other) === leader) chance += halves(home, first) * halves(away, other);
  return chance;
}

/** How likely so many of some goals fall in the first half. */
function halves(goals: number, first: number): number {
  // Counts the ways to choose `first` of the goals, then divides by all ways to spread them over
  // two halves. Two of three goals: 3/1 · 2/2 = 3 ways of 8.
  let ways = 1;
  for (let index = 0; index < first; index++) ways *= (goals - index) / (index + 1);
  return ways / 2 ** goals;
}

/** How far the margin of a basketball match spreads around what is expected. */
const spreadOfMargins = 12;

export function basketballBets(match: Match<BasketballCourse>): Bet[] {
  const { course } = match;
  const home = sum(course.points.home);
  const away = sum(course.points.away);
  // Both sides cost the same, whatever the teams; the order of the keys is the order shown.
  const evenly = (names: Record<string, string>) =>
    Object.entries(names).map(([i, n]) => ({ i, n, o: "1.80" }));
  /** How likely the home team wins by more than that. */
  const above = (margin: number) =>
    1 / (1 + Math.exp((1.7 * (margin - expectedLead(match))) / spreadOfMargins));
  // `above` falls as the margin grows, so `from` must be the lower bound. With an expected lead of
  // 0, a home win by 1 to 5 has a chance of 0.5 − 0.31, about 0.19.
  const between = (from: number, to: number) => priceOf(above(from) - above(to));
  // Margins are home minus away, so away wins are negative. Bounds at half points keep whole
  // margins off the edge, and 99 stands for an open end.
  const margins = [
    { i: "a3", n: "客11+", o: between(-99, -10.5) },
    { i: "a2", n: "客6-10", o: between(-10.5, -5.5) },
    { i: "a1", n: "客1-5", o: between(-5.5, 0) },
    { i: "h1", n: "主1-5", o: between(0, 5.5) },
    { i: "h2", n: "主6-10", o: between(5.5, 10.5) },
    { i: "h3", n: "主11+", o: between(10.5, 99) },
  ];
  // Steps of five points, the last one open: 5 gives 1, 6 gives 2, 11 gives 3, and 23 gives 5, cut
  // to 3.
  const margin = Math.min(3, Math.ceil(Math.abs(home - away) / 5));
  return [
    {
      play: "lqSf",
      name: "胜负",
      options: [
        { i: "f", n: "客胜", o: between(-99, 0) },
        { i: "s", n: "主胜", o: between(0, 99) },
      ],
      result: home > away ? "s" : "f",
    },
    {
      play: "lqRqSf",
      name: "让分胜负",
      line: course.spread,
      options: evenly({ f: "让分客胜", s: "让分主胜" }),
      result: home + Number(course.spread) > away ? "s" : "f",
    },
    {
      play: "lqDx",
      name: "大小分",
      line: course.total,
      options: evenly({ d: "大分", x: "小分" }),
      result: home + away > Number(course.total) ? "d" : "x",
    },
    {
      play: "lqSfc",
      name: "胜分差",
      options: margins,
      result: `${home > away ? "h" : "a"}${margin}`,
    },
  ];
}

const winDrawLoss: Record<string, string> = { s: "胜", p: "平", f: "负" };

const sideOf = (lead: number) => (lead > 0 ? "s" : lead < 0 ? "f" : "p");

/**
 * A level result means the stake goes back: a lead of 1 with a line of "-1" gives 0, hence
 * undefined.
 */
const withoutDraw = (lead: number, more: string, less: string) =>
  lead === 0 ? undefined : lead > 0 ? more : less;

type Price = { i: string; o: string };

/** The opening prices stand before them. */
function currentPrices(text: string): Price[] {
  const prices: Price[] = JSON.parse(text);
  // Six entries for three outcomes leave the last three.
  return prices.slice(prices.length / 2);
}

/**
 * `names` must hold each id in the prices, or a label is undefined.
 */
const named = (prices: Price[], names: Record<string, string>) =>
  prices.map(({ i, o }) => ({ i, n: names[i]!, o }));
