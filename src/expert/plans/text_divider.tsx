import styles from "./text_divider.module.css";

/** Between what everybody can read and the rest. */
export const TextDivider = ({ text, isPaid = false }: { text: string; isPaid?: boolean }) => (
  <p className={styles.divider} data-paid={isPaid}>
    {text}
  </p>
);
