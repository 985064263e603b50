/*
 * Checks the pure rules behind a plan's page: which offer stands above the price, what a pack
 * saves, how lines and picks are written and how the countdown reads. Nothing is rendered, and
 * only the offer test needs the config store.
 */
import { expect, test } from "vitest";
import { AppConfigStore } from "../../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../../core/config/resource_api.ts";
import { Container } from "../../../kit/container.ts";
import { ExpertPlanModel, PlayTypeOddsModel } from "../models/plan_models.ts";
import { formatCountdownDigits } from "./locked_plan_countdown.tsx";
import { lineText, orderedOptions, pickMark, playTypes } from "./play_types.ts";
import { packOfferOf, unlockOfferOf } from "./unlock_offer.ts";

const plan = (json: object) => ExpertPlanModel.fromJson({ price: "58", ...json });
/**
 * At 300 for 10 plans, one plan costs 30.
 */
const pack = { id: 1, price: 300, day: 30, num: 10, buy: false };

test("what stands above the price follows the plan and the switches", () => {
  const store = Container.put(AppConfigStore, new AppConfigStore());
  const offers = () =>
    [
      { activityId: 3, price: "0" },
      { activityId: 4 },
      { activityId: 7 },
      { price: "0", pack },
      { pack },
      {},
    ].map((json) => unlockOfferOf(plan(json), 58));
  // The fourth and fifth plans carry the same pack: a price of "0" puts the free view before it.
  expect(offers()).toEqual(["vip", "refund", "vipRefund", "freeView", "pack", "none"]);
  store.entries = [ResourceConfigItem.create({ button: "vip_config", content: "0" })];
  // With the switch at "0" both VIP offers go. The first plan falls back to the free view because
  // its price is "0", the third has nothing left, and the refund stays.
  expect(offers()).toEqual(["freeView", "refund", "none", "freeView", "pack", "none"]);
});

test("a pack is offered when it saves something", () => {
  // 58 for the plan less 30 in the pack saves 28.
  expect(packOfferOf(plan({ pack }), 58)).toEqual({ pricePerPlan: 30, saving: 28 });
  // At 30 the saving is 0, which is no offer. A pack for 580 ends the same way: 580 / 10 = 58.
  expect(packOfferOf(plan({ pack }), 30)).toBeNull(); // with a coupon
  for (const other of [
    { ...pack, buy: true },
    { ...pack, num: 0 },
    { ...pack, price: 580 },
  ])
    expect(packOfferOf(plan({ pack: other }), 58)).toBeNull();
});

// The third value is whether the plan is bought: without it the line reads "?", even where there
// is none. An empty line of a bought plan reads 0.
test.each([
  ["yp", "0", true, "主+0"],
  ["yp", "-0.5", true, "主-0.5"],
  ["rqSpf", "1", true, "+1"],
  ["rqSpf", "1", false, "?"],
  ["spf", "", true, "0"],
  ["lqRqSf", "+3.5", true, "主+3.5"],
  ["lqDx", "210.5", true, "210.5"],
  ["dx", "", false, "?"],
])("the line of %s with %j reads %s", (key, line, buy, text) => {
  const type = playTypes.find((one) => one.key === key)!;
  expect(lineText(type, PlayTypeOddsModel.create({ line }), plan({ buy }))).toBe(text);
});

test("options stand in their order, and picks are marked by their rank", () => {
  const marks = (...picks: [string, number][]) => {
    const block = PlayTypeOddsModel.fromJson({ list: picks.map(([i, s]) => ({ i, s })) });
    const options = orderedOptions(block, ["s", "p", "f"]);
    return options.map((option) => option.i + pickMark(option, options));
  };
  // "x" isn't in the order and drops out before picks are counted, so "s" is the only one and gets
  // 荐. Rank 0 is no pick.
  expect(marks(["f", 0], ["s", 1], ["p", 0], ["x", 2])).toEqual(["s荐", "p", "f"]);
  // With two picks the rank decides: 1 gets 首 and 2 gets 次, whatever their place in the row.
  expect(marks(["f", 2], ["s", 1])).toEqual(["s首", "f次"]);
});

// 3725 is 3600 + 2 * 60 + 5. The last two rows lie on either side of the limit of 99 hours.
test.each([
  [3725, "01:02:05"],
  [0, "00:00:00"],
  [98 * 3600 + 59, "98:00:59"],
  [100 * 3600, "99:60:60"],
])("%i seconds are counted down as %s", (seconds, text) => {
  expect(formatCountdownDigits(seconds).join(":")).toBe(text);
});
