import type { FetchPage, PageRules } from "../../ui/page_states/loaded_pages.ts";
import { LoadedPagesForUser } from "../../ui/page_states/loaded_pages_for_user.ts";
import { mergePlansByKey } from "./merge_plans.ts";
import type { ExpertPlanModel } from "./models/plan_models.ts";

/** Who comes back to plans after this long finds them loaded anew: what was on sale no longer is. */
export const plansFreshMs = 60_000;

type FeedRules = Pick<PageRules<ExpertPlanModel>, "pageSize" | "onPull">;

/** Plans of many experts, page by page. */
export class PlanFeed extends LoadedPagesForUser<ExpertPlanModel> {
  private merged: { of: readonly ExpertPlanModel[]; cards: readonly ExpertPlanModel[] } = {
    of: [],
    cards: [],
  };

  constructor(fetch: FetchPage<ExpertPlanModel>, onChange: () => void, rules: FeedRules = {}) {
    const countShown = (plans: readonly ExpertPlanModel[]) => mergePlansByKey(plans).length;
    super(fetch, onChange, { ...rules, rowKey: ({ planId }) => planId, countShown });
  }

  /** One for each expert, with that expert's further plans folded into it. */
  get cards(): readonly ExpertPlanModel[] {
    if (this.merged.of !== this.rows) this.merged = { of: this.rows, cards: mergePlansByKey(this.rows) };
    return this.merged.cards;
  }
}
