import type { BracketLines } from "./bracket_painter.ts";
import styles from "./bracket_tree_view.module.css";

/** The lines behind a tree, as one picture. */
export const BracketLinesView = ({ links, winners }: BracketLines) => (
  <svg className={styles.lines} aria-hidden="true">
    <path className={styles.links} d={links} />
    <path className={styles.winners} d={winners} />
  </svg>
);
