import styles from "./no_injury_placeholder.module.css";

/** In the column of a team from which nobody is missing. */
export const NoInjuryPlaceholder = ({ isAway }: { isAway: boolean }) => (
  <li className={styles.nobody}>{isAway ? "客队暂无伤禁" : "主队暂无伤禁"}</li>
);
