import type { CouponModel } from "../../account/coupons/coupon_models.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { openCouponPack } from "../../expert/packs/open_pack.ts";
import { openExpert } from "../../pages/expert_pages.ts";
import { openPlan } from "../../pages/plan_pages.ts";

/** What a coupon is for, as the backend numbers it. */
const targets = new Map<number, (id: string) => unknown>([
  [1, (id) => openExpert({ expertId: id })],
  [5, (id) => openPlan({ planId: Number(id) })],
  [6, openCouponPack],
]);

/** Leads to what the coupon is for. One that is for many things leads home, to look around. */
export function goAndUse({ conditionType, conditionValue }: CouponModel): void {
  const open = targets.get(conditionType);
  if (open && /^[^,]+$/.test(conditionValue)) void open(conditionValue);
  else void AppRouter.push("/home");
}
