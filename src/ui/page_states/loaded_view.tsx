import { type ReactNode, useMemo } from "react";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import type { Loaded } from "./loaded.ts";
import { PageStateView, type PageStateViewProps } from "./page_state_view.tsx";

export type LoadedViewProps = Omit<
  PageStateViewProps,
  "state" | "children" | "refresher" | "growsUpward" | "onNewestSeen"
>;

/** Shows what a page has loaded. */
export function LoadedView<T>({
  of: loaded,
  children,
  ...views
}: LoadedViewProps & { of: Loaded<T>; children: (data: NonNullable<T>) => ReactNode }) {
  // What a service has loaded may stand on two open pages, and each is pulled by itself.
  const refresher = useMemo(() => new PullRefreshController({ onRefresh: () => loaded.refresh() }), [loaded]);
  return (
    <PageStateView state={loaded.state} refresher={refresher} onRetry={() => loaded.startOver()} {...views}>
      {loaded.data != null && children(loaded.data)}
    </PageStateView>
  );
}
