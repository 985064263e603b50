import type { ExpertPlanModel } from "./models/plan_models.ts";

/** One plan for each expert, with that expert's further plans folded into it. */
export function mergePlansByKey(plans: readonly ExpertPlanModel[]): ExpertPlanModel[] {
  const byExpert = new Map<string, ExpertPlanModel>();
  for (const plan of plans) {
    const first = byExpert.get(plan.expertId);
    byExpert.set(plan.expertId, first ? { ...first, morePlan: [...first.morePlan, plan] } : plan);
  }
  return [...byExpert.values()];
}
