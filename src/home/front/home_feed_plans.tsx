import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { PlanCard, trackHomePlanTap } from "../../expert/plans/cards/plan_card.tsx";
import type { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import type { HomeFeedChannelController } from "./home_feed_channel_controller.ts";

interface HomeFeedPlansProps {
  page: HomeFeedChannelController;
  /** Above each card. */
  spacing: number;
}

export const HomeFeedPlans = ({ page, spacing }: HomeFeedPlansProps) => (
  <ListRows items={page.plans.cards} rowKey={({ expertId }) => expertId}>
    {(plan) => (
      <div style={{ paddingTop: spacing }}>
        <PlanCard plan={plan} statKind={page.planRequest?.searchType} onTap={() => onPlanTap(plan)} />
      </div>
    )}
  </ListRows>
);

function onPlanTap(plan: ExpertPlanModel): void {
  PageTrailService.recordPage(PageType.homeList);
  trackHomePlanTap(plan);
}
