import styles from "./bullet_list.module.css";

/** Short texts, each behind a dot in the colour of what it means. */
export const BulletList = ({ lines, colour }: { lines: readonly string[]; colour: string }) => (
  <ul className={styles.list}>
    {lines.map((line, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the lines keep nothing, and two may be the same
      <li key={index}>
        <i style={{ background: colour }} />
        <span>{line}</span>
      </li>
    ))}
  </ul>
);
