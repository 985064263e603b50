import { type CouponModel, isUsable } from "../account/coupons/coupon_models.ts";

export interface Coupons {
  /** For the pay sheet, which begins with the one that has `autoSelect`, and says why others can't be used. */
  offered: readonly CouponModel[];
  selected: CouponModel | null;
  /** They could not be loaded: the user may have some. */
  areLost: boolean;
}

export const noCoupons: Coupons = { offered: [], selected: null, areLost: false };

/** The page and its pay sheet count the same coupon: the one that the backend proposes, else the first. */
export function chooseCoupon(coupons: readonly CouponModel[]): Coupons {
  const usable = coupons.filter(isUsable);
  const selected = usable.findLast(({ autoSelect }) => autoSelect === 1) ?? usable[0] ?? null;
  return {
    offered: coupons.map((coupon) => ({ ...coupon, autoSelect: Number(coupon === selected) })),
    selected,
    areLost: false,
  };
}

/** A coupon may be worth more than what it is used for. */
export const priceWith = (price: number, coupon: CouponModel | null): number =>
  Math.max(0, price - (coupon?.gold ?? 0));
