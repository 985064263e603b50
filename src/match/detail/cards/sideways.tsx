import type { ReactNode } from "react";
import styles from "./sideways.module.css";

/** Scrolls sideways what is too wide for its card. At its ends a swipe doesn't go on to the next tab. */
export const Sideways = ({ children }: { children: ReactNode }) => (
  <div className={styles.sideways}>{children}</div>
);
