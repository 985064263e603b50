import type { ComponentProps } from "react";
import styles from "./pill_button.module.css";

/** The one thing to do on a page. */
export const PillButton = (button: ComponentProps<"button">) => (
  <button type="button" {...button} className={styles.pill} />
);
