/*
 * Pins down the rules behind a plan's card: the price label, the activity line, the merging of an
 * expert's plans and the reading of a hit record, and also what survives writing a plan to JSON
 * and reading it back. Plans are built through `fromJson`, so the model's defaults and conversions
 * take part in the results. Only the activity test touches the container, where it puts a config
 * store of its own.
 */
import { expect, test } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { Container } from "../../kit/container.ts";
import { mergePlansByKey } from "./merge_plans.ts";
import { ExpertPlanModel } from "./models/plan_models.ts";
import { planTagInfo } from "./plan_activity.ts";
import { formatHitRecord } from "./plan_result_badge.tsx";
import { planPriceLabel } from "./plan_rules.ts";

const plan = (json: object) => ExpertPlanModel.fromJson(json);

// The order of the checks matters: a missing price empties the label before the status is looked
// at. "abc" is a price but no amount, so it counts as 0 without being free. An old price shows
// only when it is higher: 20 against 12.5 does, 10 doesn't.
test.each([
  [{ planStatus: 1 }, "", ""],
  [{ planStatus: 0, price: "0.00" }, "免费", ""],
  [{ planStatus: 0, price: "abc" }, "0钻", ""],
  [{ planStatus: 0, price: "12.50", priceOld: "20" }, "12.5钻", "20钻"],
  [{ planStatus: 0, price: "12.50", priceOld: "10" }, "12.5钻", ""],
  [{ planStatus: 0, price: "12", priceCoupon: "9.9", priceOld: "12" }, "券后9.9钻", "12钻"],
  [{ planStatus: 0, price: "12", buy: true }, "已解锁", ""],
  [{ planStatus: 2, price: "12", buy: true }, "查看", ""],
  [{ price: "12" }, "查看", ""],
])("%j is labelled %s", (json, text, oldPriceText) => {
  expect(planPriceLabel(plan(json), "钻")).toMatchObject({ text, oldPriceText });
});

test("what comes with a plan is told, unless it is switched off", () => {
  const store = Container.put(AppConfigStore, new AppConfigStore());
  const textOf = (json: object) => planTagInfo(plan(json))?.text;
  const forVip = { activityId: 3, vip: true, vipCntTotal: 15, vipCntUsed: 4 };
  expect(textOf(forVip)).toBe("尊贵的VIP会员 今日可免费解锁次数 11");
  // 15 - 16 would be -1; the count stops at 0.
  expect(textOf({ ...forVip, vipCntUsed: 16 })).toContain("次数 0");
  expect(textOf({ activityId: 3, vipEndTime: "2020-01-01 00:00:00" })).toBe("尊敬的用户 您的VIP会员已到期");
  expect(textOf({ activityId: 7 })).toBe("该方案享受VIP不中退款");
  // With this entry the VIP activities 3 and 7 vanish, while 2 doesn't depend on it. 6 is no known
  // activity.
  store.entries = [ResourceConfigItem.create({ button: "vip_config", content: "0" })];
  expect([3, 7, 2, 6].map((activityId) => textOf({ activityId }))).toEqual([
    undefined,
    undefined,
    "该方案享受粉丝不中退款",
    undefined,
  ]);
});

test("a written plan leaves out what is asked for again", () => {
  const json = {
    planId: 7,
    tagList: [null, "A", 3],
    itemShow: [{ status: 1 }],
    pack: { id: 1, num: 10 },
    packList: [{ id: 2, day: 30, price: 88, price1: 88, buy: "1" }],
    hotPlanList: [{ planId: 8 }],
    morePlan: [{ planId: 9 }],
  };
  const read = plan(json);
  expect(read).toMatchObject({ tagList: ["A", "3"], pack: { num: 10 }, morePlan: [] });
  const again = plan(JSON.parse(JSON.stringify(ExpertPlanModel.toJson(read))));
  expect(again).toEqual({
    ...read,
    itemShow: [],
    pack: { ...read.pack, num: 0 },
    packList: [{ ...read.packList[0], day: 0, price: 0 }],
  });
  // The text "1" is read as a number, and a missing `rebuy` stays null instead of becoming 0.
  expect(read.packList[0]).toMatchObject({ buy: 1, price1: 88, rebuy: null });
});

test("the plans of an expert share a card", () => {
  const plans = ["A", "B", "A"].map((expertId, planId) => plan({ planId, expertId }));
  const [first, second] = mergePlansByKey(plans);
  expect([first!.morePlan, second!.morePlan]).toEqual([[plans[2]], []]);
  // Merging must leave its input alone, because `PlanFeed` merges the same rows more than once.
  expect(plans[0]!.morePlan).toEqual([]);
});

// The first pattern takes as few leading digits as it can: 3 and 1, then 10 and 5. Four digits
// need the second, where "08" becomes 8.
test.each([
  ["31", "3中1"],
  ["105", "10中5"],
  ["1008", "10中8"],
  ["5", ""],
])("the record %s reads %s", (code, text) => {
  expect(formatHitRecord(code)).toBe(text);
});
