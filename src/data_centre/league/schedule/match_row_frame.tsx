import type { ReactNode } from "react";
import { TeamLogo } from "../../team_logo.tsx";
import styles from "./match_row.module.css";

interface RowSide {
  name: string;
  logo: string;
}

interface MatchRowFrameProps {
  /** One above the other. */
  time: readonly string[];
  left: RowSide;
  right: RowSide;
  /** What stands between the teams. */
  children: ReactNode;
  onTap?: () => void;
}

/** A match in a schedule, for either sport. */
export function MatchRowFrame({ time, left, right, children, onTap }: MatchRowFrameProps) {
  return (
    <button type="button" className={styles.row} disabled={!onTap} onClick={onTap}>
      <span className={styles.time}>
        {time.map((line) => (
          <span key={line}>{line}</span>
        ))}
      </span>
      <span className={styles.team}>
        <span>{left.name || "待定"}</span>
        <TeamLogo {...left} width={22} />
      </span>
      <span className={styles.result}>{children}</span>
      <span className={styles.team}>
        <TeamLogo {...right} width={22} />
        <span>{right.name || "待定"}</span>
      </span>
    </button>
  );
}

interface ScoreProps {
  left: number;
  right: number;
  separator?: ReactNode;
}

/** Red when the left side is ahead, green when it is behind. */
export function ResultScore({ left, right, separator = <i /> }: ScoreProps) {
  const colour = left > right ? "var(--brand)" : left < right ? "#17c37b" : "#1774ff";
  return (
    <span className={styles.score} style={{ color: colour }}>
      {left}
      {separator}
      {right}
    </span>
  );
}
