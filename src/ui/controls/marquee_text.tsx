import { type CSSProperties, useRef } from "react";
import styles from "./marquee_text.module.css";
import { useHiddenWidth } from "./use_hidden_width.ts";

interface ScrollingTickerTextProps {
  text: string;
  className?: string;
  /** Between the end of the text and its next beginning, in points. */
  gap?: number;
  pointsPerSecond?: number;
  /** How long it stands still at each beginning. */
  restSeconds?: number;
}

/** One line of text that runs without end when it is wider than its box. */
export function ScrollingTickerText({
  text,
  className = "",
  gap = 50,
  pointsPerSecond = 20,
  restSeconds = 0,
}: ScrollingTickerTextProps) {
  const line = useRef<HTMLSpanElement>(null);
  const { width, hidden } = useHiddenWidth(line);
  const runs = hidden > 0;
  const duration = restSeconds + (width + gap) / pointsPerSecond;
  const motion = {
    "--gap": `${gap}px`,
    "--duration": `${duration}s`,
    "--pace": `linear(0, 0 ${(100 * restSeconds) / duration}%, 1)`,
  };
  return (
    <div
      data-rests={restSeconds > 0}
      className={`${styles.box} ${runs ? styles.runs : ""} ${className}`}
      style={motion as CSSProperties}
    >
      <span ref={line}>{text}</span>
      {runs && <span aria-hidden="true">{text}</span>}
    </div>
  );
}
