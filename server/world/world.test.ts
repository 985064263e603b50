/*
 * Builds one world from a fixed seed and a fixed clock and checks that what its parts tell about
 * the same match agrees: statistics with events, play-by-play with scores, fans' remarks and
 * articles with the course. The first tests run over many matches and gather every contradiction
 * in a Faults list, which has to be empty at the end, so a failure shows all of them with match
 * and minute. Other tests look at live rooms, headlines and experts' picks. Several also demand
 * that there was something to check, as an empty list would pass.
 */
import { expect, test } from "vitest";
import type { BasketballCourse } from "./basketball.ts";
import { basketballDetail } from "./basketball_details.ts";
import { playerLines } from "./basketball_players.ts";
import { basketballBets, footballBets } from "./bets.ts";
import { dayOf } from "./days.ts";
import { Dice } from "./dice.ts";
import { authors } from "./experts.ts";
import { type FootballCourse, isGoal } from "./football.ts";
import { footballStatistics } from "./football_details.ts";
import { footballIntelligence } from "./intelligence.ts";
import { isBig } from "./leagues.ts";
import { endOf, type Match } from "./match.ts";
import { basketballRow, footballRow } from "./match_rows.ts";
import { analysisOf } from "./plan_texts.ts";
import { ArticleKind } from "./publications.ts";
import { onAir } from "./rooms.ts";
import { report, sportOf } from "./stories.ts";
import { remarkOn } from "./talk.ts";
import { createWorld } from "./world.ts";

/**
 * Neither the time of the run nor chance can change the matches, so a failure can be repeated.
 */
const now = new Date(2026, 11, 16, 21).getTime();
const world = createWorld({ seed: 5, now: () => now });
const yesterday = dayOf(now) - 1;
const minutes = [2, 30, 55, 80, 200];

/** Those in a text, which stay on one line. */
const scores = /(\d+)\u2011(\d+)/g;

/** What is wrong with the matches, so that one sees it all at once. */
class Faults {
  readonly found: string[] = [];

  unless(isTrue: boolean, match: Match, fault: string): void {
    if (!isTrue) this.found.push(`${match.id} ${match.home.name}-${match.away.name}: ${fault}`);
  }
}

/** A bookmaker keeps something, and not too much. */
const isPlausible = ({ options }: { options: { o: string }[] }) => {
  // With odds of 1.90 on both sides the sum is about 1.053 and the payout 0.95, which passes. Two
  // options at 2.00 pay out 1, so the bookmaker would keep nothing, and that fails.
  const payout = 1 / options.reduce((sum, { o }) => sum + 1 / Number(o), 0);
  return payout > 0.8 && payout < 0.97;
};

test("the numbers of a football match go together", () => {
  const faults = new Faults();
  for (const match of world.football.on(yesterday).filter(({ calledOff }) => !calledOff)) {
    for (const bet of footballBets(match))
      faults.unless(isPlausible(bet), match, `${bet.play} ${JSON.stringify(bet.options)}`);
    for (const minute of minutes) {
      const at = match.start + minute * 60_000;
      const row = footballRow(match, at);
      const { topDetail, technicDetail } = footballStatistics(match, at);
      const statistics = [...topDetail, ...technicDetail.flatMap((group) => group.technicDetail)];
      for (const side of ["homeData", "guestData"] as const) {
        // A name that isn't among the statistics throws here instead of adding a fault, so these
        // labels have to change together with those of the statistics.
        const counted = (name: string) =>
          Number(statistics.find(({ technicCn }) => technicCn === name)![side]);
        const isHome = Number(side === "homeData");
        const shot = row.majorEventList.filter(
          (event) => event.isHome === isHome && [1, 7].includes(event.kind),
        );
        const tell = (fault: string) => `${fault} in minute ${minute}`;
        faults.unless(counted("射正球门") >= shot.length, match, tell("more goals than shots on target"));
        faults.unless(
          counted("传球") >= counted("传球成功"),
          match,
          tell("more passes arrive than are played"),
        );
        faults.unless(
          counted("犯规") >= counted("黄牌") + counted("红牌"),
          match,
          tell("more cards than fouls"),
        );
      }
    }
    // The side is part of the key, so players of the same name in both teams don't count as one. A
    // second booking has a kind of its own; whoever appears twice with kind 3 was never sent off
    // for it.
    const booked = match.course.events
      .filter(({ kind }) => kind === 3)
      .map((event) => event.isHome + event.player);
    faults.unless(new Set(booked).size === booked.length, match, "two yellow cards, and still there");
  }
  expect(faults.found).toEqual([]);
});

test("the score of a basketball match rises with baskets only, and its players have thrown them", () => {
  const faults = new Faults();
  for (const match of world.basketball.on(yesterday).filter(({ calledOff }) => !calledOff)) {
    for (const bet of basketballBets(match)) faults.unless(isPlausible(bet), match, bet.play);
    const end = match.start + 200 * 60_000;
    // Each group lists its newest line first, and the comparison below needs them as they were
    // played.
    const lines = basketballDetail(match, end).appMatchTlives.flatMap(({ data }) => data.toReversed());
    lines.reduce((before, { scores, data }) => {
      // Both directions are checked: 10-8 to 12-8 needs a line that ends with 命中, and such a line
      // must not leave the score at 10-8.
      faults.unless((scores !== before) === data.endsWith("命中"), match, `${before} ${scores} ${data}`);
      return scores;
    }, "0-0");
    const { homeScore, awayScore } = basketballRow(match, end);
    // The lines give the visitors' points first: 101 for the home team and 99 for the visitors is
    // 99-101.
    faults.unless(
      lines.at(-1)!.scores === `${awayScore}-${homeScore}`,
      match,
      "the last line has another score",
    );
    for (const player of playerLines(match, end, "home")) {
      const { points, fieldGoalsScored, threePointsScored, freeThrowsScored, personalFouls } = player;
      // Three-pointers are among the field goals already and add just one point more: 8 field
      // goals with 3 of them from afar and 4 free throws make 16 + 3 + 4 = 23.
      const thrown = 2 * fieldGoalsScored + threePointsScored + freeThrowsScored;
      faults.unless(points === thrown && personalFouls <= 5, match, player.playerName);
    }
  }
  expect(faults.found).toEqual([]);
});

/** As every list shows it. */
function scoreAt(match: Match, at: number): string {
  if (sportOf(match) === 2) {
    const { homeScore, awayScore } = basketballRow(match as Match<BasketballCourse>, at);
    return `${homeScore}-${awayScore}`;
  }
  const row = footballRow(match as Match<FootballCourse>, at);
  return `${row.homeScore90! + (row.homeScoreOt ?? 0)}-${row.guestScore90! + (row.guestScoreOt ?? 0)}`;
}

test("what fans write about a match fits its minute", () => {
  const faults = new Faults();
  const matches = [...world.football.on(yesterday), ...world.basketball.on(yesterday)];
  for (const match of matches.filter(({ league, calledOff }) => isBig(league) && !calledOff)) {
    // The extra times lie ten hours before the start and fifteen after it, which brings in the
    // remarks before a match and those long after its end.
    for (const minute of [-600, ...minutes, 900]) {
      const at = match.start + minute * 60_000;
      const score = scoreAt(match, at);
      // The turn is also the index, so 20 turns reach every place in a list of up to 20 lines.
      for (let turn = 0; turn < 20; turn++) {
        const text = remarkOn(match, at, new Dice("fan", turn), turn);
        // Remarks write the score with a non-breaking hyphen and scoreAt with a plain one, so it
        // is put together anew before the comparison.
        const fits =
          [...text.matchAll(scores)].every(([, own, other]) => `${own}-${other}` === score) &&
          (score === "0-0" || !text.includes("还没进球")) &&
          (minute < 900 || !/收工|散了/.test(text));
        faults.unless(fits, match, `${text} in minute ${minute}`);
      }
    }
  }
  expect(faults.found).toEqual([]);
});

test("the goal that decided a match, as its report has it, was scored when nobody led", () => {
  const faults = new Faults();
  for (const match of world.football.between(yesterday - 6, yesterday)) {
    if (match.calledOff) continue;
    const { headline, opening } = report(world, match, endOf(match) + 3_600_000);
    const text = headline + opening;
    // The minute stays text, since added time is written like 45+2 and has to equal the event's
    // own minute.
    const [, minute] = /第([\d+]+)分钟/.exec(text) ?? [];
    const goals = match.course.events.filter(isGoal);
    // The player must be named too, because the minute in the text may belong to something else,
    // such as a red card.
    const decisive = goals.findIndex((goal) => goal.minute === minute && text.includes(goal.player));
    if (decisive < 0 || !/绝杀|制胜球|甩开|险胜/.test(text)) continue;
    const ofHome = goals.slice(0, decisive).filter(({ isHome }) => isHome);
    // The index equals the number of goals before this one, and the score was level if half of
    // them were the home team's. At 1-1 the next goal has index 2 and 2 * 1 = 2; at 1-0 it has
    // index 1, and 2 * 1 differs.
    faults.unless(2 * ofHome.length === decisive, match, text);
  }
  expect(faults.found).toEqual([]);
});

test("a team that has won nothing isn't said to have won", () => {
  const { football } = world;
  const texts = football
    .between(yesterday, yesterday + 2)
    .map((match) => JSON.stringify(footballIntelligence(match, now, football)));
  expect(texts.filter((text) => text?.includes("赢了0场"))).toEqual([]);
  // Shows that a team without a victory does occur in these texts; otherwise the check above would
  // prove nothing.
  expect(texts.join()).toContain("近5场未尝胜绩");
});

test("nobody is in two live rooms at once", () => {
  for (const hours of [0, 2, 4, 12, 14, 16, 23]) {
    const { rooms } = createWorld({ seed: 5, now: () => now + hours * 3_600_000 });
    const hosts = rooms.all().flatMap(({ status, expertName }) => (status === onAir ? expertName : []));
    // Without enough rooms on air the comparison below would hold by itself.
    expect(hosts.length).toBeGreaterThan(3);
    expect(hosts).toEqual([...new Set(hosts)]);
  }
});

test("no headline comes twice within two days, and an article tells the match of its headline", () => {
  const news = world.news.before(undefined, 150);
  const columns = authors.flatMap((expert) =>
    [ArticleKind.text, ArticleKind.video].flatMap((kind) => world.publications.by(expert, kind).slice(0, 5)),
  );
  const published = [...news, ...columns.map((column) => world.publications.rowOf(column))]
    .map(({ title, publishTime }) => ({ title, time: new Date(publishTime).getTime() }))
    .sort((a, b) => a.time - b.time);
  // Works only on the list sorted by time, as each title is compared with its last appearance. A
  // title seen for the first time is measured from 0, so it lies far beyond the two days.
  const last = new Map<string, number>();
  const repeated = published.filter(({ title, time }) => {
    const before = last.get(title) ?? 0;
    last.set(title, time);
    return time - before < 2 * 864e5;
  });
  expect(repeated).toEqual([]);
  // Catches a name in braces that was not filled in, or was filled with a missing value.
  expect(published.filter(({ title }) => /undefined|NaN|[{}]/.test(title))).toEqual([]);

  for (const { id, title } of news.slice(0, 20)) {
    const [text = "", table = ""] = world.news.textOf(id).split("<table>");
    const teams = new Set([...table.matchAll(/<th colspan="5">(.*?)<\/th>/g)].map(([, team]) => team!));
    expect(teams.size, title).toBe(2);
    expect(
      [...teams].some((team) => title.includes(team)),
      title,
    ).toBe(true);
    for (const team of teams) expect(text).toContain(team);
    // Headline and text may tell the score from different sides, so 2 to 1 also matches 1 to 2.
    for (const [score, own, other] of title.matchAll(scores))
      expect(
        [score, `${other}\u2011${own}`].some((one) => text.includes(one)),
        title,
      ).toBe(true);
  }
});

test("no expert calls a pick safe that pays much", () => {
  const prices = world.plans
    .published()
    .slice(0, 200)
    .filter((plan) => plan.picks.length === 1 && analysisOf(plan, world).includes("不追求高赔"))
    .flatMap(({ picks: [pick] }) => pick!.bet.options.filter(({ i }) => pick!.picks.includes(i)))
    .map(({ o }) => Number(o));
  // The maximum of no prices is -Infinity, which would pass the next line.
  expect(prices.length).toBeGreaterThan(0);
  expect(Math.max(...prices)).toBeLessThanOrEqual(2);
});
