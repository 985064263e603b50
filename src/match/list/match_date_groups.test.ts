/*
 * Groups matches under a fixed clock, Saturday noon, and compares labels and ids with the order of
 * first appearance.
 */
import { expect, test, vi } from "vitest";
import { groupByDay } from "./match_date_groups.ts";
import { MatchSummaryModel } from "./match_models.ts";

test("matches stand under their days, in the order of the list", () => {
  vi.useFakeTimers({ now: new Date("2026-03-07T12:00+08:00") });
  // Neither "" nor "soon" can be read, so ids 3 and 4 share the "--" group.
  const times = ["2026-03-07 20:00:00", "2026-03-08 01:00:00", "2026-03-07 23:00:00", "", "soon"];
  const matches = times.map((matchTime, id) => MatchSummaryModel.create({ id, matchTime }));
  expect(groupByDay(matches).map(({ label, matches }) => [label, matches.map(({ id }) => id)])).toEqual([
    ["今天 周六", [0, 2]],
    ["03/08 周日", [1]],
    ["--", [3, 4]],
  ]);
});
