/*
 * Checks how a pack's durations, gifts and coupons are chosen. Two functions get packs built from
 * JSON; the controller then runs against a fake backend whose replies the test releases itself, so
 * that an answer can come after the user has moved on.
 */
import { expect, test, vi } from "vitest";
import { Session } from "../../../core/session.ts";
import { slowBackend } from "../../../core/testing/fake_backend.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { ExpertPackModel } from "../models/pack_models.ts";
import { defaultTerm, giftsFor } from "./pack_terms.ts";
import { PackageBuyController } from "./package_buy_controller.ts";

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

// Without a default the second duration wins, and the first takes over when `day2` is 0. A default
// priced 0 gives way too, unless it has a price in points.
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

test("a gift is for the prices between its bounds", () => {
  const payAgainList = [
    { name: "A", min: 50, max: 100 },
    { name: "B", min: 50 },
    { name: "C", min: 100, max: 300 },
  ];
  const names = (price: number) => giftsFor(pack({ payAgainList }), price).map(({ name }) => name);
  // Both bounds count as inside: 50 and 100 each get "A". "B" has no `max` and is left out even at
  // 100.
  expect([names(49), names(50), names(100)]).toEqual([[], ["A"], ["A", "C"]]);
});

test("the user's choice outlives a reload, and coupons for another duration are void", async () => {
  vi.useFakeTimers();
  vi.spyOn(Session, "isSignedIn", "get").mockReturnValue(true);
  const { calls, answer } = slowBackend();
  const page = openController(new PackageBuyController({ packId: 3, buyParams: {} }, () => {}));
  await answer("packDetail", pack());
  page.selectTerm(3);
  expect(calls.map(({ data }) => data)).toMatchObject([{ gold: 88 }, { gold: 220 }]);
  // This coupon answers the request for 88, which the choice of 220 has overtaken, so it must not
  // be selected.
  await answer("canUseCouponList", [{ id: 1, canUse: 1, gold: 50 }]);
  expect(page.coupons.selected).toBeNull();
  await answer("canUseCouponList", [{ id: 2, canUse: 1, gold: 20 }]);
  expect(page.coupons.selected?.id).toBe(2);

  const reload = page.loaded.load();
  await answer("packDetail", pack({ payAgainTime: "" }));
  await reload;
  // A fresh load would offer duration 2; the chosen 3 has to survive the new pack object.
  expect(page.term?.number).toBe(3);
});
