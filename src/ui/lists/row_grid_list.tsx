import { Children, type ReactNode } from "react";
import type { LoadingState } from "../page_states/loading_state.ts";
import { PageStateView } from "../page_states/page_state_view.tsx";
import { PageEmptyView } from "../page_states/state_views.tsx";
import styles from "./row_grid_list.module.css";
import { ScrollArea } from "./scroll_area.tsx";
import type { ScrollController } from "./scroll_controller.ts";

interface RowGridListProps {
  state: LoadingState;
  /** Cells side by side. */
  perRow: number;
  header?: ReactNode;
  footer?: ReactNode;
  /** Around the cells, as in CSS. */
  padding?: string | number;
  scroll?: ScrollController;
  /** The cells. */
  children: ReactNode;
}

/** Cards in rows of equal cells below a header, such as the live rooms. */
export function RowGridList({ state, perRow, header, footer, padding, scroll, children }: RowGridListProps) {
  return (
    <PageStateView state={state}>
      <ScrollArea controller={scroll}>
        {header}
        <div
          className={styles.grid}
          style={{ gridTemplateColumns: `repeat(${perRow}, minmax(0, 1fr))`, padding }}
        >
          {children}
        </div>
        {Children.count(children) === 0 && <PageEmptyView compact text="暂无直播" />}
        {footer}
      </ScrollArea>
    </PageStateView>
  );
}
