/*
 * Tests the league data through a backend whose clock is the variable `now`, so that a test walks
 * through a season by assigning to it. A fresh backend is built before each test, and requests go
 * straight to the registered handlers without a signed-in user. The tests count rounds, matches
 * and victories, and compare matches in the season lists with the same ones in the lists of their
 * day. They also check that a winner is named exactly when a tie or a series is decided.
 */
import { beforeEach, expect, test } from "vitest";
import { Backend } from "../backend.ts";
import type { basketballRow, footballRow } from "../world/match_rows.ts";
import type { basketballSeasonRow, footballSeasonRow } from "../world/season_rows.ts";
import { createWorld } from "../world/world.ts";
import { basketballDataEndpoints } from "./basketball_data.ts";
import { followEndpoints } from "./follows.ts";
import { footballDataEndpoints } from "./football_data.ts";
import { leagueChannelEndpoints } from "./league_channels.ts";
import { matchEndpoints } from "./matches.ts";

type Match = ReturnType<typeof footballSeasonRow>;
type Slot = { sort: number; winTeamId?: number; scheduleList: Match[] };
type Stage = { name: string; road?: Record<string, Slot[]>; list?: { standingList: [Table] }[] };
type Table = { groupName: string; teamStanding: { totalCount: number; integral: number; teamId: number }[] };

const dayMs = 864e5;
/**
 * Months count from 0, so this is 30 December 2026, 20:00 local time. The league has to be under
 * way then, because the first test expects some matches to be over.
 */
const start = new Date(2026, 11, 30, 20).getTime();
let now: number;
let backend: Backend;

beforeEach(() => {
  now = start;
  // The world gets a function, not a number, so later assignments to `now` reach it without a new
  // backend. Resetting `now` first keeps one test's journey out of the next.
  backend = new Backend({ world: createWorld({ now: () => now }) });
  for (const addTo of [
    basketballDataEndpoints,
    followEndpoints,
    footballDataEndpoints,
    leagueChannelEndpoints,
    matchEndpoints,
  ]) {
    addTo(backend);
  }
});

/**
 * `T` is merely asserted: nothing checks the shape of the answer here. A path that nobody
 * registered fails at the `!` with a TypeError.
 */
const ask = <T>(path: string, data: object = {}) =>
  backend.endpoints.get(path)!(data, { userId: null, headers: {} }) as T;

type Channel = { leagueId: number; leagueName: string; seasonList: string[]; seasonIdList: number[] };
const channel = (path: string, name: string) =>
  ask<Channel[]>(path).find(({ leagueName }) => leagueName === name)!;

/**
 * Works on the first season that the channel lists. The league's id goes in under two names so
 * that one scope serves both requests.
 */
function football(name: string) {
  const { leagueId, seasonList } = channel("/data/app-do/leagueChannel", name);
  const scope = { leagueId, qxbLeagueId: leagueId, season: seasonList[0] };
  const rounds = ask<{ round: string; list: Match[] }[]>("/data/app-do/schedule", scope);
  const { list: stages } = ask<{ list: Stage[] }>("/data/app-channel-do/cupStanding", scope);
  return { season: seasonList[0], rounds, stages, matches: rounds.flatMap(({ list }) => list) };
}

/** The same match in the list of its day. */
function listed<Row extends { id: number }>(path: string, id: number, matchTime: string): Row | undefined {
  // The first ten characters of the time are the day, as in `2027-04-15`. Results and schedule of
  // that day are both searched, so the caller need not know whether the match is over.
  const day = matchTime.slice(0, 10);
  const rows = ["matchResult", "matchSchedule"].flatMap((list) => ask<Row[]>(`${path}/${list}`, { id: day }));
  return rows.find((row) => row.id === id);
}

test("a league has 38 rounds, and its table counts what is over", () => {
  const { rounds, stages, matches } = football("英超");
  // 38 rounds of 10 make 380 matches, which is 20 × 19: each of 20 teams receives each other team
  // once. The set drops repeated pairings, so a size of 380 shows that there are none.
  expect(rounds.map(({ list }) => list.length)).toEqual(Array(38).fill(10));
  const pairs = matches.map(({ homeName, guestName }) => `${homeName}-${guestName}`);
  expect(new Set(pairs).size).toBe(380);
  const [
    {
      standingList: [table],
    },
  ] = stages[0]!.list as [{ standingList: [Table] }];
  // A match counts in the rows of both its teams, hence the factor 2: with 50 matches over, the
  // sum has to be 100.
  const played = table.teamStanding.reduce((sum, { totalCount }) => sum + totalCount, 0);
  expect(played).toBe(2 * matches.filter(({ status }) => status === 7).length);
  expect(played).toBeGreaterThan(0);
});

test.each([
  ["欧冠", "2027-04-15", "2027-06-30"],
  ["亚冠精英", "2027-03-01", "2027-06-30"],
  ["100城杯", "2026-11-15", "2027-03-08"],
])("%s shows no more than one can know, and ends with a winner", (name, first, last) => {
  const champions = new Set<number>();
  // With a time and no zone, the first text is read as local time; the bare date in `last` is read
  // as midnight UTC. `now` is the loop variable itself, so each step moves the backend's clock by
  // three days.
  for (now = Date.parse(`${first}T20:00`); now < Date.parse(last); now += 3 * dayMs) {
    const { stages, matches } = football(name);
    // Just the last twelve entries with a positive `matchId` are compared, which limits the
    // requests made at each step.
    for (const match of matches.filter(({ matchId }) => matchId > 0).slice(-12)) {
      const row = listed<ReturnType<typeof footballRow>>("/match/app-fb-do", match.matchId, match.matchTime)!;
      const { homeName, homeScore90, guestScorePk, matchTime } = row;
      expect(match).toMatchObject({
        homeName,
        homeScore90,
        guestScorePk,
        matchTime,
        status: Number(row.status),
      });
    }
    // A stage without a `road` yields an empty list of rounds and passes unchecked.
    for (const { road } of stages) {
      const rounds = Object.values(road ?? {});
      rounds.forEach((slots, index) => {
        const teams = slots.flatMap(({ scheduleList: [match] }) => [match!.homeId, match!.guestId]);
        for (const { winTeamId, scheduleList } of slots) {
          const isOver = scheduleList.every(({ status }) => status === 7);
          // A tie can have several matches. The winner must be there when all of them have status
          // 7, and must be missing as long as one has not: this catches a result given away too
          // early as well as one that comes late.
          expect(winTeamId !== undefined).toBe(isOver);
        }
        // Whoever won in the round before must already stand in this one. This relies on `road`
        // listing its rounds in the order of play; undecided slots are skipped, and the first
        // round has nothing before it.
        for (const { winTeamId } of index > 0 ? rounds[index - 1]! : []) {
          if (winTeamId) expect(teams).toContain(winTeamId);
        }
      });
      // Most steps may find no winner here. The set only has to hold one at the end, so the span
      // of dates must reach past the deciding match.
      const champion = road?.roadVs?.[0]?.winTeamId;
      if (champion) champions.add(champion);
    }
  }
  expect(champions.size).toBeGreaterThan(0);
});

type Item = {
  roundName: string;
  winTeamId?: number;
  homeScore?: number;
  awayScore?: number;
  matchIds: number[];
};

test("the play-offs are series that end with the fourth victory", () => {
  const { leagueId, seasonIdList } = channel("/basketball/app-basketball-data-do/data_basketball", "NBA");
  const on = <T>(name: string) =>
    ask<T>(`/basketball/app-basketball-data-do/${name}`, { leagueId, seasonId: String(seasonIdList[0]) });
  const seen = new Set<number>();
  // Months count from 0, so this runs from 28 June up to but not including 25 July 2027: nine
  // looks, three days apart.
  for (now = new Date(2027, 5, 28).getTime(); now < new Date(2027, 6, 25).getTime(); now += 3 * dayMs) {
    const items = on<Item[]>("bracketTree");
    // 15 series make a full bracket of 16 teams: 8 + 4 + 2 + 1.
    expect(items).toHaveLength(15);
    for (const { winTeamId, homeScore = 0, awayScore = 0, matchIds } of items) {
      // A series at 4:2 must have a winner and six matches, one at 3:3 must have none. Missing
      // scores count as 0, so a series not yet begun passes with `most` 0.
      const most = Math.max(homeScore, awayScore);
      expect(most).toBeLessThanOrEqual(4);
      expect(winTeamId !== undefined).toBe(most === 4);
      if (winTeamId) expect(matchIds).toHaveLength(homeScore + awayScore);
      seen.add(most);
    }
    const schedule = on<{ appTeamMatchInfo: ReturnType<typeof basketballSeasonRow>[] }[]>("schedule");
    // Only the last group of the schedule is compared with the day lists. Scores are compared as
    // texts, so that `102` as a number and as a string count as equal.
    for (const match of schedule.at(-1)!.appTeamMatchInfo) {
      const row = listed<ReturnType<typeof basketballRow>>(
        "/basketball/app-bb-do",
        match.id,
        match.matchTime,
      )!;
      expect(match).toMatchObject({ statusId: row.statusId, homeName: row.homeName });
      expect(String(match.homeScore)).toBe(String(row.homeScore));
    }
  }
  // Each stage of a series, from no victory to the fourth, must have been seen at some step;
  // otherwise the checks above could pass without meeting a decided series. The default sort
  // compares texts, which is enough for single digits.
  expect([...seen].sort()).toEqual([0, 1, 2, 3, 4]);
});
