import { type CSSProperties, useRef, useState } from "react";
import { heavyImpact } from "../../platform/haptics.ts";
import { playTime } from "../format/clock_digits.ts";
import styles from "./short_video_seek_bar.module.css";

/** A step that may be felt, as a share of the bar. */
const feltStep = 0.05;
const betweenImpactsMs = 300;

interface ShortVideoSeekBarProps {
  /** All in seconds. */
  position: number;
  duration: number;
  buffered: number;
  onSeek: (seconds: number) => void;
  /** The finger has let go. */
  onDragEnd?: () => void;
}

/** Where a video is, and how much of it is there already. A finger moves it. */
export function ShortVideoSeekBar({
  position,
  duration,
  buffered,
  onSeek,
  onDragEnd,
}: ShortVideoSeekBarProps) {
  const [dragged, setDragged] = useState<number | null>(null);
  const feel = useImpactAtEnds(duration);
  const value = Math.min(dragged ?? position, duration);
  const share = (seconds: number) => (duration > 0 ? Math.min(seconds / duration, 1) : 0);
  const end = () => {
    if (dragged === null) return;
    setDragged(null);
    feel(dragged);
    onDragEnd?.();
  };
  return (
    <input
      type="range"
      aria-label="播放进度"
      aria-valuetext={`${playTime(value)} / ${playTime(duration)}`}
      className={styles.bar}
      style={{ "--played": share(value), "--buffered": share(buffered) } as CSSProperties}
      data-dragged={dragged !== null}
      max={duration}
      step="any"
      value={value}
      onChange={({ target }) => {
        const next = Number(target.value);
        if (Math.abs(next - value) > duration * feltStep) feel(next);
        setDragged(next);
        onSeek(next);
      }}
      onPointerUp={end}
      onPointerCancel={end}
      onKeyUp={end}
      onBlur={end}
    />
  );
}

/** The phone is felt when the finger reaches an end of the bar. */
function useImpactAtEnds(duration: number): (seconds: number) => void {
  const last = useRef(Number.NEGATIVE_INFINITY);
  return (seconds) => {
    const now = Date.now();
    if ((seconds !== 0 && seconds !== duration) || now - last.current < betweenImpactsMs) return;
    last.current = now;
    heavyImpact();
  };
}
