import { useLongPress } from "../../ui/controls/use_long_press.ts";
import styles from "./bubbles.module.css";

/** What somebody has written. */
export const ChatMessageItem = ({ text, onLongPress }: { text: string; onLongPress?: () => void }) => (
  <p className={`${styles.bubble} ${styles.text}`} tabIndex={onLongPress && 0} {...useLongPress(onLongPress)}>
    {text}
  </p>
);
