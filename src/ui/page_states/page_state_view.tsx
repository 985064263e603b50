import type { ReactNode } from "react";
import type { ScrollController } from "../lists/scroll_controller.ts";
import type { FooterTexts } from "../refresh_list/load_more_footer.tsx";
import type { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import { RefreshList } from "../refresh_list/refresh_list.tsx";
import { UpwardList } from "../refresh_list/upward_list.tsx";
import type { LoadingState } from "./loading_state.ts";
import { LoadingStateView, PageEmptyView, PageFailureView } from "./state_views.tsx";

export interface PageStateViewProps {
  state: LoadingState;
  /** What has been loaded, shown on success. */
  children: ReactNode;
  /** In place of the usual loading view, such as a `SkeletonView`. */
  loadingView?: ReactNode;
  /** In place of the usual empty view with its text and spacing. */
  emptyView?: ReactNode;
  emptyText?: string;
  emptyTopSpacing?: number;
  onRetry?: () => void;
  /** With it the page can be pulled to refresh and, when it has an `onLoadMore`, loads more at its end. */
  refresher?: PullRefreshController;
  /** Of the refreshable list. */
  scroll?: ScrollController;
  /** What the end of the refreshable list says, where it isn't the usual. */
  footer?: Partial<FooterTexts>;
  /** The list rests at its lower end, and older rows come at its upper one. */
  growsUpward?: boolean;
  /** For such a list: the user has come to the newest row, or has left it. */
  onNewestSeen?: (isSeen: boolean) => void;
}

/** The content of a page, or what stands in its place while it is loading, empty or could not be loaded. */
export function PageStateView({
  state,
  refresher,
  scroll,
  footer,
  growsUpward = false,
  onNewestSeen,
  ...views
}: PageStateViewProps) {
  const content = viewOf(state, views);
  if (!refresher) return content;
  if (growsUpward) {
    if (state !== "success") return content;
    return (
      <UpwardList refresher={refresher} scroll={scroll} onNewestSeen={onNewestSeen}>
        {content}
      </UpwardList>
    );
  }
  return (
    <RefreshList refresher={refresher} scroll={scroll} footer={footer} showsFooter={state === "success"}>
      {content}
    </RefreshList>
  );
}

type Views = Omit<PageStateViewProps, "state">;

function viewOf(state: LoadingState, views: Views): ReactNode {
  switch (state) {
    case "loading":
      return views.loadingView ?? <LoadingStateView />;
    case "success":
      return views.children;
    case "failure":
      return <PageFailureView onRetry={views.onRetry} />;
    case "empty":
      return views.emptyView ?? <PageEmptyView text={views.emptyText} topSpacing={views.emptyTopSpacing} />;
  }
}
