import styles from "./outdated_notice.module.css";

/** So many, a few seconds apart, may be a tunnel. */
const mostFailures = 2;

/** Stands above something live whose reloads keep failing: what one sees there may have changed since. */
export const OutdatedNotice = ({ failures }: { failures: number }) => (
  <div className={styles.place} role="status">
    {failures > mostFailures && <span className={styles.notice}>网络异常，数据未更新</span>}
  </div>
);
