import { useEffect, useRef } from "react";
import styles from "./auto_scroll_strip.module.css";
import { useHiddenWidth } from "./use_hidden_width.ts";

const waitMs = 2_000;
const pointsPerSecond = 28;

/** One line of text that, when it doesn't fit, waits, moves to its end and starts over. */
export function AutoScrollStrip({ text, className = "" }: { text: string; className?: string }) {
  const line = useRef<HTMLSpanElement>(null);
  const { hidden } = useHiddenWidth(line);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text starts from its beginning
  useEffect(() => {
    if (hidden === 0) return;
    const duration = waitMs + (hidden / pointsPerSecond) * 1000;
    const start = { transform: "none" };
    const motion = line.current!.animate(
      [start, { ...start, offset: waitMs / duration }, { transform: `translateX(${-hidden}px)` }],
      { duration, iterations: Number.POSITIVE_INFINITY },
    );
    return () => motion.cancel();
  }, [hidden, text]);
  return (
    <div className={`${styles.strip} ${className}`}>
      <span ref={line}>{text}</span>
    </div>
  );
}
