import type { ComponentProps } from "react";
import styles from "./primary_button.module.css";

/** What a page or a sheet is for: a pill in the brand's red, as wide as its place. */
export const PrimaryButton = (button: Omit<ComponentProps<"button">, "className">) => (
  <button type="button" {...button} className={styles.button} />
);
