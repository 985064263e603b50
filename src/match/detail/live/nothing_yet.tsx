import { PageEmptyView } from "../../../ui/page_states/state_views.tsx";
import styles from "./live_tab.module.css";

/** The empty card below the segments. */
export const NothingYet = () => (
  <div className={`${styles.below_segments} ${styles.nothing}`}>
    <PageEmptyView compact />
  </div>
);
