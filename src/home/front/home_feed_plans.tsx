import { PlanCard } from "../../expert/plans/cards/plan_card.tsx";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import { recordPlanTap } from "../plan_tap.ts";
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
        <PlanCard plan={plan} statKind={page.planRequest?.searchType} onTap={() => recordPlanTap(plan)} />
      </div>
    )}
  </ListRows>
);
