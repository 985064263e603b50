import type { ReactNode } from "react";
import { ListRows } from "../lists/list_rows.tsx";
import type { LoadedPages } from "./loaded_pages.ts";
import type { LoadedViewProps } from "./loaded_view.tsx";
import { PageStateView } from "./page_state_view.tsx";

/** `LoadedPages`, or a `LoadedConversation`, whose list grows upward. */
interface PagesToShow<T>
  extends Pick<LoadedPages<T>, "state" | "rows" | "rowKey" | "refresher" | "startOver"> {
  growsUpward?: boolean;
  seeNewest?: (isSeen: boolean) => void;
}

interface LoadedPagesViewProps<T> extends LoadedViewProps {
  of: PagesToShow<T>;
  /** For the space around the rows. */
  className?: string;
  children: (row: T, index: number) => ReactNode;
}

/** Shows a list that is loaded page by page, row by row. */
export function LoadedPagesView<T>({ of: loaded, className, children, ...views }: LoadedPagesViewProps<T>) {
  return (
    <PageStateView
      state={loaded.state}
      refresher={loaded.refresher}
      onRetry={() => loaded.startOver()}
      growsUpward={loaded.growsUpward}
      onNewestSeen={loaded.seeNewest}
      {...views}
    >
      <div className={className}>
        <ListRows items={loaded.rows} rowKey={loaded.rowKey}>
          {children}
        </ListRows>
      </div>
    </PageStateView>
  );
}
