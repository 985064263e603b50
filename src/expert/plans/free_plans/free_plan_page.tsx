import { useController } from "../../../kit/use_controller.tsx";
import { Analytics } from "../../../platform/analytics.ts";
import { CommonAppBar } from "../../../ui/bars/common_app_bar.tsx";
import { ListRows } from "../../../ui/lists/list_rows.tsx";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { PlanCard, planLabel } from "../cards/plan_card.tsx";
import { mergePlansByKey } from "../merge_plans.ts";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import styles from "./free_plan_page.module.css";
import { LatestPlanListController } from "./latest_plan_list_controller.ts";

/** The latest free plans, one card for each expert. */
export function FreePlanPage({ sportsId }: { sportsId?: number }) {
  const { plans } = useController(LatestPlanListController, () => new LatestPlanListController(sportsId));
  return (
    <div className={styles.page}>
      <CommonAppBar title="免费方案" />
      <PageStateView state={plans.state} refresher={plans.refresher} onRetry={() => plans.startOver()}>
        <div className={styles.list}>
          <ListRows items={mergePlansByKey(plans.rows)} rowKey={({ expertId }) => expertId}>
            {(plan) => (
              <div className={styles.row}>
                <PlanCard plan={plan} onTap={() => trackHomePlanTap(plan)} awaitNavigation />
              </div>
            )}
          </ListRows>
        </div>
      </PageStateView>
    </div>
  );
}

/** For the plans of the home page and of this one. */
export const trackHomePlanTap = (plan: ExpertPlanModel): void =>
  Analytics.trackEvent("home_plan_tap", planLabel(plan));
