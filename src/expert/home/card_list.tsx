import type { ComponentProps } from "react";
import { LoadedPagesView } from "../../ui/page_states/loaded_pages_view.tsx";
import styles from "./card_list.module.css";

/** What an expert has to offer, one card below the other. */
export const CardList = <T,>({
  children,
  className = "",
  ...list
}: ComponentProps<typeof LoadedPagesView<T>>) => (
  <LoadedPagesView className={`${styles.list} ${className}`} {...list}>
    {(row, index) => <div className={styles.row}>{children(row, index)}</div>}
  </LoadedPagesView>
);
