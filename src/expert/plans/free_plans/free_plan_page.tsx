/*
 * Lists free plans as cards, for one sport if `sportsId` is given. The controller owns the feed,
 * and the page only reads from it: `state` and `refresher` drive the surrounding view, `cards`
 * fill the rows, and a retry goes back through `startOver`.
 */
import { useController } from "../../../kit/use_controller.tsx";
import { CommonAppBar } from "../../../ui/bars/common_app_bar.tsx";
import { ListRows } from "../../../ui/lists/list_rows.tsx";
import { CurrentPart } from "../../../ui/page_states/current_part.tsx";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { PlanCard, trackHomePlanTap } from "../cards/plan_card.tsx";
import { plansFreshMs } from "../plan_feed.ts";
import styles from "./free_plan_page.module.css";
import { LatestPlanListController } from "./latest_plan_list_controller.ts";

/** The latest free plans, one card for each expert. */
export function FreePlanPage({ sportsId }: { sportsId?: number }) {
  const { plans } = useController(LatestPlanListController, () => new LatestPlanListController(sportsId));
  // Rows are keyed by `expertId`, not `planId`, which holds only while `plans.cards` has no expert
  // twice; a second card of the same expert would repeat a key.
  return (
    <div className={styles.page}>
      <CommonAppBar title="免费方案" />
      <CurrentPart of={[plans]} isLive={false} freshMs={plansFreshMs}>
        <PageStateView state={plans.state} refresher={plans.refresher} onRetry={() => plans.startOver()}>
          <div className={styles.list}>
            <ListRows items={plans.cards} rowKey={({ expertId }) => expertId}>
              {(plan) => (
                <div className={styles.row}>
                  <PlanCard plan={plan} onTap={() => trackHomePlanTap(plan)} />
                </div>
              )}
            </ListRows>
          </div>
        </PageStateView>
      </CurrentPart>
    </div>
  );
}
