import type { ReactNode, Ref } from "react";
import type { MarketingPositionTag } from "../../../core/config/marketing_position.ts";
import { PageBannerSlot } from "../../../ui/marketing/page_banner_slot.tsx";
import { DrawnInTurn } from "../../../ui/page_states/drawn_in_turn.tsx";
import type { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { SkeletonView } from "../../../ui/page_states/state_views.tsx";
import type { PullRefreshController } from "../../../ui/refresh_list/pull_refresh_controller.ts";
import styles from "./tab_frame.module.css";

interface TabFrameProps {
  /** For what is only kept current while the user sees it. */
  ref?: Ref<HTMLDivElement>;
  state: LoadingState;
  refresher: PullRefreshController;
  onRetry: () => void;
  /** The editors' place above the cards. */
  banner?: MarketingPositionTag;
  emptyText?: string;
  /** The cards, from top to bottom. */
  children: ReactNode;
}

/** What a tab of a match stands in: it can be pulled to refresh, and says what it waits for. */
export const TabFrame = ({ ref, banner, children, ...states }: TabFrameProps) => (
  <div ref={ref} className={styles.tab}>
    <PageStateView {...states} loadingView={<SkeletonView kind="matchDetail" />} emptyTopSpacing={80}>
      <div className={styles.cards}>
        {banner && <PageBannerSlot page={banner} className={styles.banner} />}
        <DrawnInTurn>{children}</DrawnInTurn>
      </div>
    </PageStateView>
  </div>
);
