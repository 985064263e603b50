import { parseIntOrZero } from "../core/json/schema.ts";
import { openExpert } from "../pages/expert_pages.ts";
import { openPlan } from "../pages/plan_pages.ts";
import { openPackById } from "./packs/open_pack.ts";

/** What a coupon is for, as the backend numbers it. */
const TargetType = { expert: 1, plan: 5, pack: 6 } as const;

interface CouponCondition {
  /** A `TargetType`, or a number of another meaning. */
  conditionType: number;
  /** Ids, with commas between them. */
  conditionValue: string;
}

/** Leads to the one expert, plan or pack that a coupon is for. Gives false when it is for anything else. */
export function openCouponTarget({ conditionType, conditionValue }: CouponCondition): boolean {
  const id = conditionValue.trim();
  if (!/^[^,，]+$/.test(id)) return false;
  const number = parseIntOrZero(id);
  if (conditionType === TargetType.expert) void openExpert({ expertId: id });
  else if (conditionType === TargetType.plan && number > 0) void openPlan({ planId: number });
  else if (conditionType === TargetType.pack && number > 0) void openPackById(number);
  else return false;
  return true;
}
