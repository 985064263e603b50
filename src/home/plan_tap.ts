import { PageTrailService } from "../core/navigation/page_trail.ts";
import { PageType } from "../core/navigation/page_type.ts";
import { trackHomePlanTap } from "../expert/plans/cards/plan_card.tsx";
import type { ExpertPlanModel } from "../expert/plans/models/plan_models.ts";

/** The user opens a plan from a list: what he buys on its page counts as bought from there. */
export function recordPlanTap(plan: ExpertPlanModel, from: PageType = PageType.homeList): void {
  PageTrailService.recordPage(from);
  trackHomePlanTap(plan);
}
