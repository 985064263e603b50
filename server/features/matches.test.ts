/*
 * Tests the football match lists and what a user follows: matches, teams and experts. Requests go
 * straight to the endpoint handlers, by default as one logged-in member. The world reads its time
 * from a variable that the tests set, which lets them jump by hours or months within one backend.
 * Backend and time are renewed before each test, so nothing followed in one test shows up in the
 * next.
 */
import { beforeEach, expect, test } from "vitest";
import { Backend, type Caller } from "../backend.ts";
import type { footballRow } from "../world/match_rows.ts";
import { createWorld } from "../world/world.ts";
import { followEndpoints } from "./follows.ts";
import { matchEndpoints } from "./matches.ts";

type Row = ReturnType<typeof footballRow>;

let backend: Backend;
/**
 * The world gets a function that reads this variable, so assigning it moves the clock of a backend
 * that already exists.
 */
let now: number;

beforeEach(() => {
  // The offset is written out, so the moment is the same in whatever time zone the tests run.
  now = Date.parse("2026-03-07T20:40+08:00");
  backend = new Backend({ world: createWorld({ now: () => now }) });
  matchEndpoints(backend);
  followEndpoints(backend);
});

const member: Caller = { userId: "1000002", headers: {} };
const stranger: Caller = { userId: null, headers: {} };
const ask = <T>(path: string, data: object = {}, caller = member) =>
  backend.endpoints.get(path)!(data, caller) as T;
/**
 * The id means different things by list: a day for schedule and results, channel names for
 * matchCustom.
 */
const football = (list: string, id?: string) => ask<Row[]>(`/match/app-fb-do/${list}`, { id });
const ids = (rows: Row[]) => rows.map(({ id }) => id);

test("each channel and day has its own matches, and they move on with the clock", () => {
  const all = football("matchAll");
  const live = football("matchIng");
  expect(live.length).toBeGreaterThan(2);
  // The status is text, and comparing it as text works here because the codes from 2 to 6 have one
  // digit.
  expect(live.every(({ status }) => "2" <= status && status <= "6")).toBe(true);
  expect(ids(all)).toEqual(expect.arrayContaining(ids(live)));

  const stillToCome = football("matchSchedule", "2026-03-07");
  const finished = football("matchResult", "2026-03-07");
  expect(finished.every(({ status }) => Number(status) >= 7)).toBe(true);
  expect(ids(all)).toEqual(expect.arrayContaining([...ids(finished), ...ids(stillToCome)]));
  // A past day has nothing left to come, and a future day has no results yet.
  expect(football("matchSchedule", "2026-03-06")).toEqual([]);
  expect(football("matchResult", "2026-03-08")).toEqual([]);

  const ofTwoChannels = football("matchCustom", "英超,西甲");
  expect(new Set(ofTwoChannels.map(({ leagueName }) => leagueName))).toEqual(new Set(["英超", "西甲"]));
  expect(() => football("matchSchedule", "soon")).toThrow("日期无效");

  now += 3 * 3_600_000;
  // Three hours later whatever was in play at 20:40 must be among the results of that day.
  expect(ids(football("matchResult", "2026-03-07"))).toEqual(expect.arrayContaining(ids(live)));
});

test("matches begin late in the evening and are still in play after midnight", () => {
  now = Date.parse("2026-03-08T00:20+08:00");
  const yesterdays = football("matchAll").filter(({ matchTime }) => matchTime.startsWith("2026-03-07"));
  expect(yesterdays.length).toBeGreaterThan(0);
  // The day of a match is that of its start, so the live list must reach back over midnight.
  expect(ids(football("matchIng"))).toEqual(expect.arrayContaining(ids(yesterdays)));
});

test("a restless crowd changes every score with every answer", () => {
  const crowd = (order: object) => backend.controls.get("POST /demo/crowd")!.run(order);
  const usual = football("matchSchedule", "2026-03-07");
  crowd({ count: 2000, restless: true });
  const before = football("matchIng");
  // The clock stands still between the two requests, so only the restless crowd can have changed
  // the scores.
  const after = football("matchIng");
  expect(before).toHaveLength(2000);
  expect(ids(after)).toEqual(ids(before));
  // Rows are compared by position, which is valid because the line before has shown that the ids
  // come in the same order.
  expect(after.every(({ homeScore90 }, index) => homeScore90! > before[index]!.homeScore90!)).toBe(true);
  // An empty crowd must bring back exactly the usual matches.
  crowd({ count: 0 });
  expect(football("matchSchedule", "2026-03-07")).toEqual(usual);
});

test("the followed matches are the user's own and those of followed teams", () => {
  const [match, other] = football("matchSchedule", "2026-03-09") as [Row, Row];
  const update = (addOrDel: number, list: number[]) =>
    ask("/user/usr-do/matchFocusUpdate", { addOrDel, list, type: 1 });
  // Follows two matches and drops the second again, so both values of addOrDel are covered and one
  // match remains.
  update(1, [match.id, other.id]);
  update(2, [other.id]);
  expect(ask("/user/usr-do/matchFocusList", { type: 1 })).toEqual({ list: [match.id] });
  // The other type keeps a list of its own, which stays empty.
  expect(ask("/user/usr-do/matchFocusList", { type: 2 })).toEqual({ list: [] });
  expect(ids(football("matchFocus"))).toEqual([match.id]);

  const picker = () => ask<{ focusCnt: number; teamList: { id: number }[] }[]>("/data/app-do/teamForSelect");
  const team = picker()[0]!.teamList[0]!;
  ask("/user/usr-team-focus-do/teamFocusUpdate", { addOrDel: 1, list: [team.id], sportsId: 1 });
  expect(picker()[0]).toMatchObject({
    focusCnt: 1,
    teamList: expect.arrayContaining([{ ...team, focus: 1 }]),
  });
  expect(ask("/user/usr-team-focus-do/myTeamFocusList", { id: 1 })).toEqual([{ ...team, focus: 1 }]);
  // One match was followed by itself, so anything beyond it comes from the followed team.
  expect(football("matchFocus").length).toBeGreaterThan(1);

  now = Date.parse("2026-07-24T00:00+08:00"); // European leagues rest
  expect(football("matchFocus").length).toBeGreaterThan(0);

  const neighbour = { ...member, userId: "1000003" };
  expect(ask("/match/app-fb-do/matchFocus", {}, neighbour)).toEqual([]);
  // The stranger sends the member's id along, but it's the caller that counts, not the data.
  expect(() => ask("/match/app-fb-do/matchFocus", { id: member.userId }, stranger)).toThrow("请先登录");
});

test("followed experts come page by page", () => {
  const experts = (page: number) =>
    ask<{ total: number; rows: { id: string }[] }>("/plan/app-expert-do/my", { data: {}, page, pageSize: 2 });
  ask("/user/app-user-focus/add", { idList: ["1001", "1002", "1003", "1004"], type: 2 });
  ask("/user/app-user-focus/unbind", { expertId: "1002" });
  // Four are followed and one is dropped, so three remain in the order of following: two on the
  // first page, one on the second.
  expect(experts(1).rows.map(({ id }) => id)).toEqual(["1001", "1003"]);
  expect(experts(2).rows.map(({ id }) => id)).toEqual(["1004"]);
  // A page past the end is empty but still tells the total.
  expect(experts(3)).toEqual({ total: 3, rows: [] });
});
