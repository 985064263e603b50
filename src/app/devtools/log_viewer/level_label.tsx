/*
 * Shows a log level with an icon and a colour, both looked up by the level's name.
 */
import type { ReactNode } from "react";
import styles from "./log_sheets.module.css";

/**
 * A circle of radius 9 around the middle of the 24 by 24 box. The icons append their inner shapes
 * to this path, and the even-odd rule cuts those out as holes.
 */
const disc = "M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18Z";

const looks: Record<string, { colour: string; icon: string }> = {
  debug: {
    colour: "#9e9e9e",
    icon: "M8 8a4 4 0 0 1 8 0h4v2h-4v2h4v2h-4v2h4v2h-5a4 4 0 0 1-6 0H4v-2h4v-2H4v-2h4v-2H4V8Z",
  },
  info: { colour: "#2196f3", icon: `${disc}M11 7h2v2h-2Zm0 4h2v6h-2Z` },
  warning: { colour: "#ff9800", icon: "M12 3 22 20H2ZM11 9h2v5h-2Zm0 6.5h2v2h-2Z" },
  error: { colour: "#f44336", icon: `${disc}M11 7h2v6h-2Zm0 8h2v2h-2Z` },
  fatal: { colour: "#9c27b0", icon: "M8 3h8l5 5v8l-5 5H8l-5-5V8ZM11 7h2v6h-2Zm0 8h2v2h-2Z" },
};
const otherLook = { colour: "var(--text_secondary)", icon: disc };

/** A record's level in its colour, and what else stands beside it. */
export function LevelLabel({ level, children }: { level: string; children?: ReactNode }) {
  // A level that isn't in the table still gets its name, with a plain disc in the secondary text
  // colour.
  const { colour, icon } = looks[level] ?? otherLook;
  return (
    <strong className={styles.level} style={{ color: colour }}>
      <svg viewBox="0 0 24 24" aria-hidden="true">
        <path d={icon} fill="currentColor" fillRule="evenodd" />
      </svg>
      {level}
      {children}
    </strong>
  );
}
