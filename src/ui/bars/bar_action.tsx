import type { ReactNode } from "react";
import styles from "./bars.module.css";

interface BarActionProps {
  /** Read aloud in place of a picture. */
  label?: string;
  /** For what is on or off, such as a star. */
  isOn?: boolean;
  onTap: () => void;
  /** A picture or a word. */
  children: ReactNode;
}

/** A button in a page's bar, as wide as a finger. */
export const BarAction = ({ label, isOn, onTap, children }: BarActionProps) => (
  <button type="button" aria-label={label} aria-pressed={isOn} className={styles.action} onClick={onTap}>
    {children}
  </button>
);
