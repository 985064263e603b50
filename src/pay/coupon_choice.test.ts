/*
 * Checks which coupon is chosen, that it alone is marked for the pay sheet, and that a price
 * doesn't fall below 0.
 */
import { expect, test } from "vitest";
import { CouponModel } from "../account/coupons/coupon_models.ts";
import { chooseCoupon, priceWith } from "./coupon_choice.ts";

test("page and pay sheet count the same coupon, which never makes more than free", () => {
  const coupon = (id: number, canUse: number, autoSelect = 0) =>
    CouponModel.create({ id, canUse, autoSelect, gold: id });
  const chosen = (...coupons: CouponModel[]) => {
    const { offered, selected } = chooseCoupon(coupons);
    return [selected?.id, offered.filter(({ autoSelect }) => autoSelect === 1).map(({ id }) => id)];
  };
  // Coupon 1 is proposed but can't be used, so the first usable one is taken.
  expect(chosen(coupon(1, 0, 1), coupon(2, 1), coupon(3, 1))).toEqual([2, [2]]);
  // Of two proposed coupons the last wins.
  expect(chosen(coupon(1, 1), coupon(2, 1, 1), coupon(3, 1, 1))).toEqual([3, [3]]);
  expect(chosen(coupon(1, 0))).toEqual([undefined, []]);
  expect([priceWith(18, coupon(3, 1)), priceWith(2, coupon(3, 1)), priceWith(18, null)]).toEqual([15, 0, 18]);
});
