import { type BasketballCourse, sum } from "./basketball.ts";
import type { Dice } from "./dice.ts";
import { type FootballCourse, footballSide } from "./football.ts";
import type { Match } from "./match.ts";

/** One way to play on one match: what can be picked, and what comes true in the end. */
export interface Bet {
  /** Its member in the protocol. */
  play: string;
  /** What it is called. */
  name: string;
  /** The handicap or total. */
  line?: string;
  options: { i: string; n: string; o: string }[];
  /** The option that comes true; none when the stake is given back. */
  result?: string;
}

export function footballBets(match: Match<FootballCourse>, dice: Dice): Bet[] {
  const { odds } = match.course;
  const score = (isHome: boolean) => footballSide(match.course, isHome, Number.POSITIVE_INFINITY);
  const [home, away] = [score(true), score(false)];
  const lead = home.score - away.score;
  const halfLead = (home.halfScore ?? 0) - (away.halfScore ?? 0);
  const goals = home.score + away.score;
  const [outcome, total, handicap] = odds.map(({ l = "0", o2 }) => ({ line: l, prices: currentPrices(o2) }));
  const givenAway = Number(handicap!.line) <= 0 ? "-1" : "+1";
  const priced = (ids: string[], text: (id: string) => string) =>
    ids.map((i) => ({ i, n: text(i), o: (2.5 + dice.next() * 9).toFixed(2) }));
  const scores = "1:0 2:0 2:1 0:0 1:1 2:2 0:1 0:2 1:2".split(" ");
  const final = `${home.score}:${away.score}`;
  return [
    { play: "spf", name: "胜平负", options: named(outcome!.prices, winDrawLoss), result: sideOf(lead) },
    {
      play: "rqSpf",
      name: "让球胜平负",
      line: givenAway,
      options: priced(["s", "p", "f"], (id) => `让${winDrawLoss[id]}`),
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
      options: priced("t0 t1 t2 t3 t4 t5 t6 t7".split(" "), (id) => (id === "t7" ? "7+" : id.slice(1))),
      result: `t${Math.min(7, goals)}`,
    },
    {
      play: "bqc",
      name: "半全场",
      options: priced("ss sp sf ps pp pf fs fp ff".split(" "), (id) =>
        [...id].map((side) => winDrawLoss[side]).join(""),
      ),
      result: sideOf(halfLead) + sideOf(lead),
    },
    {
      play: "bf",
      name: "比分",
      options: priced([...scores, "other"], (id) => (id === "other" ? "其他" : id)),
      result: scores.includes(final) ? final : "other",
    },
  ];
}

export function basketballBets({ course }: Match<BasketballCourse>, dice: Dice): Bet[] {
  const home = sum(course.points.home);
  const away = sum(course.points.away);
  const evenly = (names: Record<string, string>) =>
    Object.entries(names).map(([i, n]) => ({ i, n, o: (1.7 + dice.next() * 0.3).toFixed(2) }));
  const margins = { a3: "客11+", a2: "客6-10", a1: "客1-5", h1: "主1-5", h2: "主6-10", h3: "主11+" };
  const margin = Math.min(3, Math.ceil(Math.abs(home - away) / 5));
  return [
    {
      play: "lqSf",
      name: "胜负",
      options: evenly({ f: "客胜", s: "主胜" }),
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
      options: evenly(margins),
      result: `${home > away ? "h" : "a"}${margin}`,
    },
  ];
}

const winDrawLoss: Record<string, string> = { s: "胜", p: "平", f: "负" };

const sideOf = (lead: number) => (lead > 0 ? "s" : lead < 0 ? "f" : "p");

const withoutDraw = (lead: number, more: string, less: string) =>
  lead === 0 ? undefined : lead > 0 ? more : less;

type Price = { i: string; o: string };

/** The opening prices stand before them. */
function currentPrices(text: string): Price[] {
  const prices: Price[] = JSON.parse(text);
  return prices.slice(prices.length / 2);
}

const named = (prices: Price[], names: Record<string, string>) =>
  prices.map(({ i, o }) => ({ i, n: names[i]!, o }));
