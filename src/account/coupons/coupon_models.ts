import { anyAsDecimal, type Infer, int, record, text } from "../../core/json/schema.ts";

/** How a coupon lowers a price: to tenths of it, or by diamonds. */
export const CouponContentType = { discount: 1, reduce: 2 } as const;

/** What stands behind the amount of a coupon; empty for a type that this app doesn't know. */
export const couponUnit = (type: number): string =>
  type === CouponContentType.discount ? "折" : type === CouponContentType.reduce ? "钻" : "";

/** Takes its face value off a price. */
export const CouponModel = record({
  id: int,
  /** 1: chosen from the start when something is paid. */
  autoSelect: int,
  /** 1: can be used for the purchase that the list was asked for. */
  canUse: int,
  condition: text,
  conditionType: int,
  /** The ids of what it is for, separated by commas. */
  conditionValue: text,
  createTime: text,
  endTime: text,
  /** The face value in diamonds. */
  gold: anyAsDecimal,
  name: text,
  /** Why it can't be used. */
  reason: text,
  remark: text,
  /** The face value as it is written, and its unit. */
  typeUpper: text,
  typeLower: text,
  status: int,
});
export type CouponModel = Infer<typeof CouponModel>;

/** For the purchase that the list was asked for. */
export const isUsable = ({ canUse }: CouponModel): boolean => canUse === 1;

export const CouponStatus = { unused: 0, used: 1, invalid: 2 } as const;
