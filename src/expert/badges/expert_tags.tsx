import { type ReactNode, useCallback, useState } from "react";
import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./expert_tags.module.css";

const streakKind = (text: string) =>
  /^\d+期连红$/.test(text) ? styles.issue_streak : /^\d+连红$/.test(text) ? styles.streak : "";

/** What an expert has reached of late, such as "5连红". */
export const RedStreakBadge = ({ text }: { text: string }) => (
  <span className={`${styles.badge} ${streakKind(text)}`}>{text}</span>
);

/** What an expert is good at. */
export const TagTextView = ({ text }: { text: string }) => <span className={styles.tag}>{text}</span>;

/** Tags that are folded to their first line when they need more; a tap unfolds them. */
export function PlanTagList({ children }: { children: ReactNode }) {
  const [isFolded, setFolded] = useState(true);
  const [isCut, setCut] = useState(false);
  // Follows the tags, which become others as soon as they stand in a button.
  const measure = useCallback(
    (tags: HTMLSpanElement) => {
      if (!isFolded) return;
      const sizes = new ResizeObserver(() => setCut(tags.scrollHeight > tags.clientHeight));
      sizes.observe(tags);
      return () => sizes.disconnect();
    },
    [isFolded],
  );
  const list = (
    <span ref={measure} className={styles.tags} data-folded={isFolded}>
      {children}
    </span>
  );
  if (!isCut) return <span className={styles.list}>{list}</span>;
  return (
    <button
      type="button"
      className={styles.list}
      aria-expanded={!isFolded}
      onClick={() => setFolded(!isFolded)}
    >
      {list}
      <AppImage src={`assets/images/plan/tag/plan_tag_arrow_${isFolded ? "down" : "up"}.png`} width={14} />
    </button>
  );
}
