import { AppConfigStore } from "../../../core/config/config_store.ts";
import { Container } from "../../../kit/container.ts";
import { isPastOrUnreadable } from "../../../ui/format/deadlines.ts";
import { BoughtContent } from "../bought_content.ts";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { PlanActivity } from "../plan_activity.ts";
import { amountOf } from "../plan_rules.ts";

/** What stands above the price: why to buy now, or a cheaper way. */
type UnlockOffer = "vip" | "refund" | "vipRefund" | "freeView" | "pack" | "none";

export function unlockOfferOf(plan: ExpertPlanModel, price: number): UnlockOffer {
  const { isVipConfigOn } = Container.find(AppConfigStore);
  const { vipUnlock, vipRefund, firstOrderRefund, fanRefund, refund } = PlanActivity;
  const { activityId } = plan;
  if (activityId === vipUnlock && isVipConfigOn) return "vip";
  if (activityId === firstOrderRefund || activityId === fanRefund || activityId === refund) return "refund";
  if (activityId === vipRefund && isVipConfigOn) return "vipRefund";
  if (amountOf(plan.price) <= 0) return "freeView";
  return packOfferOf(plan, price) ? "pack" : "none";
}

/** What a plan costs as part of the expert's pack, and what that saves of its `price` on the page; null for nothing. */
export function packOfferOf(
  { pack }: ExpertPlanModel,
  price: number,
): { pricePerPlan: number; saving: number } | null {
  if (!pack || BoughtContent.holdsPack(pack) || pack.day <= 0 || pack.num <= 0) return null;
  const pricePerPlan = Math.trunc(((pack.price / pack.day) * 30) / pack.num);
  const saving = Math.trunc(price - pricePerPlan);
  return saving > 0 ? { pricePerPlan, saving } : null;
}

export const isVipActive = ({ vip, vipEndTime }: ExpertPlanModel): boolean =>
  vip && !isPastOrUnreadable(vipEndTime);

export const isVipExpired = ({ vipEndTime }: ExpertPlanModel): boolean =>
  vipEndTime !== "" && isPastOrUnreadable(vipEndTime);
