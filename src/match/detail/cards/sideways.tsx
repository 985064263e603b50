import type { ReactNode } from "react";
import styles from "./sideways.module.css";

/** Scrolls sideways what is too wide for its card. At its ends a swipe doesn't go on to the next tab. */
export const Sideways = ({ children }: { children: ReactNode }) => (
  // biome-ignore lint/a11y/noNoninteractiveTabindex: so that the keyboard can scroll it
  <div className={styles.sideways} tabIndex={0}>
    {children}
  </div>
);
