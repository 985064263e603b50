import styles from "./text.module.css";

/** At most two lines that break between words and not inside them. */
export const WordWrapText = ({ text, className = "" }: { text: string; className?: string }) =>
  text === "" ? null : <p className={`${styles.words} ${className}`}>{text}</p>;
