import type { ReactNode } from "react";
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
  return (
    <PageStateView
      state={loaded.state}
      refresher={loaded.refresher}
      onRetry={() => loaded.startOver()}
      {...views}
    >
      {loaded.data != null && children(loaded.data)}
    </PageStateView>
  );
}
