/*
 * Draws the plans of the feed as cards and records a tap on one.
 */
import { PlanCard } from "../../expert/plans/cards/plan_card.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import { recordPlanTap } from "../plan_tap.ts";
import type { HomeFeedChannelController } from "./home_feed_channel_controller.ts";

export function HomeFeedPlans({ page }: { page: HomeFeedChannelController }) {
  // The cards are keyed by expert, as further plans of an expert join the existing card. The
  // request may be gone while cards remain.
  const { plans, planRequest, layout } = useView(page);
  return (
    <ListRows items={plans.cards} rowKey={({ expertId }) => expertId}>
      {(plan) => (
        <div style={{ paddingTop: layout!.components.feed.itemSpacing }}>
          <PlanCard plan={plan} statKind={planRequest?.searchType} onTap={() => recordPlanTap(plan)} />
        </div>
      )}
    </ListRows>
  );
}
