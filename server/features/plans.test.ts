/*
 * Tests the plan endpoints and the sale of plan sheets against a real world whose clock the tests
 * move. Each test gets a fresh backend, calls the registered handlers directly as one member, and
 * checks rules that must hold for whatever plans the world contains. Hence the tests look up a
 * suitable plan or issue instead of naming one.
 */
import { beforeEach, expect, test } from "vitest";
import { Backend, type Caller } from "../backend.ts";
import { experts } from "../world/experts.ts";
import { createWorld } from "../world/world.ts";
import type { planDetail, planRow } from "./plan_rows.ts";
import { planSheetEndpoints, planSheetsOf } from "./plan_sheets.ts";
import { planEndpoints } from "./plans.ts";

type Row = ReturnType<typeof planRow>;

let backend: Backend;
let now: number;

beforeEach(() => {
  // Months count from 0, so 2 is March; the time is local.
  now = new Date(2026, 2, 7, 20, 40).getTime();
  // The world gets a function, not a value, so that adding to now later moves its clock too.
  backend = new Backend({ world: createWorld({ now: () => now }) });
  planEndpoints(backend);
});

const member: Caller = { userId: "1000002", headers: {} };
/**
 * T is just a cast, nothing verifies the shape. A path that isn't registered fails here with a
 * TypeError.
 */
const ask = <T>(path: string, data: object) => backend.endpoints.get(path)!(data, member) as T;
const plans = (data: object = {}) =>
  ask<Row[]>("/plan/app-plan-do/lastPlanHot", { data, page: 1, pageSize: 500 });
const detail = (planId: number) =>
  ask<ReturnType<typeof planDetail>>("/plan/app-plan-do/planInfo", { planId });

test("what is paid for is told only when the match is over", () => {
  const { planId } = plans().find(({ price, isCanPay }) => price !== "0" && isCanPay === 1)!;
  // With the g flag, match returns null when nothing fits, so null means that no option is marked
  // as picked. An s of 0 doesn't fit the pattern.
  const picks = () => JSON.stringify(detail(planId).itemShow).match(/"s":[12]/g);
  expect([detail(planId).feeContent, picks()]).toEqual(["", null]);
  // 40 hours on, so that the match is over. Nothing is bought in between: the plan opens through
  // time alone.
  now += 40 * 3_600_000;
  expect(detail(planId)).toMatchObject({ buy: true, isCanPay: 0 });
  expect(picks()).not.toBeNull();
  expect(detail(planId).feeContent).not.toBe("");
});

test("the plans for a match come in the order that their list promises", () => {
  const listed = (name: string, matchId: number) =>
    ask<{ rows: Row[] }>(`/plan/app-plan-match-do/${name}`, {
      data: { matchId: String(matchId), sportsId: "1" },
      page: 1,
      pageSize: 20,
    }).rows;
  // Several plans can be about one match, and the set asks for each match once.
  const matchIds = new Set(plans({ sportsId: 1 }).map(({ matchBries: [match] }) => match!.matchId));
  // parseInt reads the leading number of a tag, 3 from "3连红". The list of streaks leaves out
  // experts without a tag, so there is one to read.
  const lists = [...matchIds].map((id) => ({
    returns: listed("matchPlanBack", id).map(({ expertBackRatio }) => Number(expertBackRatio)),
    streaks: listed("matchPlanRed", id).map(({ tagList: [tag] }) => Number.parseInt(tag!, 10)),
    readers: listed("matchPlan", id).map(({ pv }) => pv),
  }));
  // Lists of one or no row are sorted in any case. This makes sure that at least one match has two
  // or more rows in both the returns and the streaks.
  expect(
    Math.max(...lists.map(({ returns, streaks }) => Math.min(returns.length, streaks.length))),
  ).toBeGreaterThan(1);
  // toSorted copies, so the received order is compared with a sorted one. Equal figures may follow
  // each other.
  for (const figures of lists.flatMap((list) => Object.values(list)))
    expect(figures).toEqual(figures.toSorted((a, b) => b - a));
});

test("an expert's record is that of the plans which one can look up", () => {
  const { expertId, expertWinRatio } = plans()[0]!;
  const history = ask<{ rows: Row[] }>("/plan/app-plan-do/planHistory", {
    data: { expertId },
    page: 1,
    pageSize: 100,
  });
  // Leaves out statuses from 3 upwards, so that they take no place among the ten results counted
  // next.
  const results = history.rows.map(({ planStatus }) => planStatus).filter((status) => status < 3);
  const hits = results.slice(0, 10).filter((status) => status === 1).length;
  // Each hit among ten results is worth 10 percent: 7 hits give "70.0".
  expect(expertWinRatio).toBe((hits * 10).toFixed(1));
});

test("an issue of a plan sheet is sold until its first match begins", () => {
  planSheetEndpoints(backend);
  const { world } = backend;
  // Looked up as a visitor, so no purchase can influence which issue is found.
  const { issueId } = experts
    .flatMap((expert) => planSheetsOf(expert, { user: null, world }))
    .find(({ canBuy }) => canBuy)!;
  const offerTo = (userId: string) =>
    backend.offers.get("planList")!(String(issueId), backend.member({ ...member, userId }));
  // Delivers without a payment, as this test is about who is offered what afterwards.
  offerTo("1000002")!.deliver();
  expect(["1000002", "1000001"].map((userId) => offerTo(userId)?.isBought)).toEqual([true, false]);
  now += 40 * 3_600_000;
  // The buyer still finds the issue after its start, while for the other member there is no offer
  // at all.
  expect(["1000002", "1000001"].map((userId) => offerTo(userId)?.isBought)).toEqual([true, undefined]);
});
