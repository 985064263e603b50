/*
 * Checks which durations of a pack are on sale, which is offered first, what each costs and which
 * gifts belong to a price. The `pack` helper sells all three durations for diamonds, and each case
 * overrides just the fields it is about.
 */
import { expect, test } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { Container } from "../../kit/container.ts";
import { ExpertPackModel } from "../plans/models/pack_models.ts";
import { costOf, defaultTerm, giftsFor, packTerms } from "./pack_terms.ts";

const pack = (json: object = {}) =>
  ExpertPackModel.fromJson({
    id: 3,
    day1: 7,
    price1: 30,
    day2: 30,
    price2: 88,
    day3: 90,
    price3: 220,
    ...json,
  });

// Without a proposal the second duration wins. When the wanted one is off sale, the first that
// remains steps in, but a price of 0 doesn't take it off sale while it still costs points.
test.each([
  [{ defaultPrice: 3 }, 3],
  [{}, 2],
  [{ day2: 0 }, 1],
  [{ defaultPrice: 2, price2: 0 }, 1],
  [{ defaultPrice: 2, price2: 0, points: 1, points2: 880 }, 2],
  [{ day1: 0, day2: 0, day3: 0 }, undefined],
])("of %j the duration %s is offered first", (json, number) => {
  expect(defaultTerm(pack(json))?.number).toBe(number);
});

test("what is sold for 紫钻 alone costs them, and isn't on sale while they are switched off", () => {
  const store = Container.put(AppConfigStore, new AppConfigStore());
  const sold = pack({ price2: 0, points: 1, points2: 880 });
  expect(packTerms(sold).map((term) => costOf(term, "钻"))).toEqual([
    { amount: 30, unit: "钻" },
    { amount: 880, unit: "紫钻" },
    { amount: 220, unit: "钻" },
  ]);
  // With points off, the second duration has neither price nor points and drops out.
  store.entries = [ResourceConfigItem.create({ button: "points_config", content: "0" })];
  expect(packTerms(sold).map(({ number }) => number)).toEqual([1, 3]);
});

test("a gift is for the prices between its bounds", () => {
  const payAgainList = [
    { name: "A", min: 50, max: 100 },
    { name: "B", min: 50 },
    { name: "C", min: 100, max: 300 },
  ];
  // Both bounds count, so 100 fits A and C; B has no upper bound and never matches.
  const names = (price: number) => giftsFor(pack({ payAgainList }), price).map(({ name }) => name);
  expect([names(49), names(50), names(100)]).toEqual([[], ["A"], ["A", "C"]]);
});
