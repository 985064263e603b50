/*
 * Shows one kind of plan in a list that can be pulled to refresh: first the caller's children,
 * then a banner, then the plans or whatever state stands in their place. The index picks the list,
 * which brings its own refresher, rows and row keys, while the plan controller tells its state and
 * retries it. Children and banner stand outside the state view, so they stay in sight while the
 * plans load, fail or turn out empty.
 */
import type { ReactNode } from "react";
import { MarketingPositionTag } from "../../../core/config/marketing_position.ts";
import { PlanCard } from "../../../expert/plans/cards/plan_card.tsx";
import { ListRows } from "../../../ui/lists/list_rows.tsx";
import type { ScrollController } from "../../../ui/lists/scroll_controller.ts";
import { PageBannerSlot } from "../../../ui/marketing/page_banner_slot.tsx";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { LoadingStateView, SkeletonView } from "../../../ui/page_states/state_views.tsx";
import { RefreshList } from "../../../ui/refresh_list/refresh_list.tsx";
import type { MatchPlanController } from "./match_plan_controller.ts";
import styles from "./plan_list_tab_view.module.css";

interface PlanListTabViewProps {
  /**
   * Picks from `plans.lists`, and is also the key that makes React build the rows anew when the
   * kind changes.
   */
  plans: MatchPlanController;
  /** The place of the kind among the others. */
  index: number;
  scroll?: ScrollController;
  /** What stands above the plans, and scrolls with them. */
  children?: ReactNode;
}

/** The plans of one kind. */
export function PlanListTabView({ plans, index, scroll, children }: PlanListTabViewProps) {
  // The `!` checks nothing at run time: an index past the end gives undefined, and reading
  // `list.refresher` would throw.
  const list = plans.lists[index]!;
  // Read once for two uses: the footer shows only on success, so it never stands under a loading
  // or failed list, and the state view picks what to draw.
  const state = plans.stateOf(list);
  return (
    <RefreshList refresher={list.refresher} scroll={scroll} showsFooter={state === LoadingState.success}>
      {children}
      <PageBannerSlot page={MarketingPositionTag.matchPlanPage} className={styles.banner} />
      {/* Many a plan is of several kinds: without a key it would keep its place, and the list begin somewhere. */}
      <div key={index} className={styles.plans}>
        <PageStateView
          state={state}
          loadingView={
            children ? (
              <div className={styles.loading}>
                <LoadingStateView />
              </div>
            ) : (
              <SkeletonView kind="matchDetail" />
            )
          }
          emptyText="暂无方案"
          emptyTopSpacing={40}
          onRetry={() => plans.retry(list)}
        >
          <ListRows items={list.rows} rowKey={list.rowKey}>
            {(plan) => (
              <div className={styles.row}>
                <PlanCard plan={plan} />
              </div>
            )}
          </ListRows>
        </PageStateView>
      </div>
    </RefreshList>
  );
}
