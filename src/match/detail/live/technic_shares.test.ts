/*
 * Checks that bad statistics are dropped one by one, and which of the rest are shown with what
 * share.
 */
import { expect, test } from "vitest";
import { TechnicResult } from "./football_live_models.ts";
import { comparableStats, homeShareOf } from "./technic_shares.ts";

test("one malformed statistic leaves the others", () => {
  const read = TechnicResult.fromJson({
    topDetail: [{ kind: 4, homeData: "3", guestData: "1" }, { kind: "4" }],
    technicDetail: [{ technicDetail: [{ technicCn: "角球", homeData: 5 }] }, "射门", { title: "防守" }],
  });
  expect(read.topDetail.map(({ kind }) => kind)).toEqual([4]);
  expect(read.technicDetail).toEqual([
    { title: "", technicDetail: [] },
    { title: "防守", technicDetail: [] },
  ]);
});

/**
 * Both teams have a value here, which keeps the group shown: whether the tested statistic stays
 * then depends on it alone.
 */
const fouls = { kind: 20, technicCn: "犯规", homeData: "5", guestData: "3" };

// "55%" against "45%" is even because neither text is read as a number: 0 + 0 gives 0.5. It still
// stays, since only "-" and "0" count as no value.
test.each([
  ["3", "1", 0.75, true],
  ["0", "7", 0, true],
  ["0", "0", 0.5, false],
  ["-", "7", 0, false],
  ["55%", "45%", 0.5, true],
])("%s against %s", (homeData, guestData, share, isComparable) => {
  const stat = { kind: 4, technicCn: "射正", homeData, guestData };
  expect(homeShareOf(stat)).toBe(share);
  expect(comparableStats([fouls, stat])).toEqual(isComparable ? [fouls, stat] : [fouls]);
});

test("a group shows once both teams have something in it", () => {
  const cards = { kind: 11, technicCn: "黄牌", homeData: "0", guestData: "2" };
  expect(comparableStats([cards])).toEqual([]);
  expect(comparableStats([cards, fouls])).toEqual([cards, fouls]);
});
