import styles from "./rate_badge.module.css";

interface RateBadgeProps {
  /** In percent, as the backend writes it. */
  rate: string;
  caption: string;
  /** A lower rate is nothing to show. */
  least: number;
}

/** How well an expert has done lately. */
export function RateBadge({ rate, caption, least }: RateBadgeProps) {
  const percent = Number(rate) || 0;
  if (percent < least) return null;
  return (
    <span className={styles.badge}>
      <span className={styles.rate}>
        {Math.trunc(percent)}
        <small>%</small>
      </span>
      <span className={styles.caption}>{caption}</span>
    </span>
  );
}
