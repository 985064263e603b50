import type { CouponModel } from "../../account/coupons/coupon_models.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { openCouponTarget } from "../../expert/coupon_target.ts";

/** Leads to what the coupon is for. One that is for many things leads home, to look around. */
export function goAndUse(coupon: CouponModel): void {
  if (!openCouponTarget(coupon)) void AppRouter.push("/home");
}
