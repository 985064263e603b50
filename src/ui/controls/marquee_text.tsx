import { type CSSProperties, useRef } from "react";
import styles from "./marquee_text.module.css";
import { useHiddenWidth } from "./use_hidden_width.ts";

/** Between the end of the text and its next beginning. */
const gap = 50;
const pointsPerSecond = 20;

/** One line of text that runs without end when it is wider than its box. */
export function ScrollingTickerText({ text, className = "" }: { text: string; className?: string }) {
  const line = useRef<HTMLSpanElement>(null);
  const { width, hidden } = useHiddenWidth(line);
  const runs = hidden > 0;
  const motion = { "--gap": `${gap}px`, "--duration": `${(width + gap) / pointsPerSecond}s` };
  return (
    <div className={`${styles.box} ${runs ? styles.runs : ""} ${className}`} style={motion as CSSProperties}>
      <span ref={line}>{text}</span>
      {runs && <span aria-hidden="true">{text}</span>}
    </div>
  );
}
