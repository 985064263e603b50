import styles from "./digit_box.module.css";

/** Two digits of a count-down. */
export const DigitBox = ({ children }: { children: string }) => (
  <span className={styles.box}>{children}</span>
);
