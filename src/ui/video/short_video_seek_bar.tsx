import { type CSSProperties, type MouseEvent, type PointerEvent, useRef, useState } from "react";
import { heavyImpact } from "../../platform/vibration.ts";
import { playTime } from "../format/clock_digits.ts";
import styles from "./short_video_seek_bar.module.css";

/** A step that may be felt, as a share of the bar. */
const feltStep = 0.05;
const betweenImpactsMs = 300;
/** A finger that goes further than this sideways moves the video. In points. */
const slop = 6;

interface ShortVideoSeekBarProps {
  /** All in seconds. */
  position: number;
  duration: number;
  buffered: number;
  /** On the whole screen there is nothing else that a finger moves; the app may lie on its side. */
  isFull?: boolean;
  onSeek: (seconds: number) => void;
  /** The finger has let go. */
  onDragEnd?: () => void;
}

/** Where a video is, and how much of it is there already. A finger moves it. */
export function ShortVideoSeekBar({
  position,
  duration,
  buffered,
  isFull = false,
  onSeek,
  onDragEnd,
}: ShortVideoSeekBarProps) {
  const [dragged, setDragged] = useState<number | null>(null);
  const feel = useImpactAtEnds(duration);
  const value = Math.min(dragged ?? position, duration);
  const share = (seconds: number) => (duration > 0 ? Math.min(seconds / duration, 1) : 0);
  const finger = useFinger({
    onMove: (place) => {
      const next = place * duration;
      if (Math.abs(next - value) > duration * feltStep) feel(next);
      setDragged(next);
      onSeek(next);
    },
    onEnd: () => {
      setDragged(null);
      feel(value);
      onDragEnd?.();
    },
  });
  return (
    <div className={styles.bar} data-dragged={dragged !== null} data-full={isFull} {...finger}>
      <input
        type="range"
        aria-label="播放进度"
        aria-valuetext={`${playTime(value)} / ${playTime(duration)}`}
        style={{ "--played": share(value), "--buffered": share(buffered) } as CSSProperties}
        max={duration}
        step="any"
        value={value}
        onChange={({ target }) => {
          onSeek(Number(target.value));
          onDragEnd?.();
        }}
      />
    </div>
  );
}

interface Finger {
  /** How far along the bar it is, from 0 to 1. */
  onMove: (place: number) => void;
  onEnd: () => void;
}

/** A finger on the bar: sideways it moves the video, up and down it scrolls the page, which the browser's own bar forbids. */
function useFinger({ onMove, onEnd }: Finger) {
  const start = useRef<number | null>(null);
  const isMoving = useRef(false);
  // Also right where the app is turned: it is told where the finger is on the bar.
  const follow = ({ nativeEvent, currentTarget }: PointerEvent<HTMLElement>) => {
    isMoving.current = true;
    onMove(Math.min(Math.max(nativeEvent.offsetX / currentTarget.clientWidth, 0), 1));
  };
  const end = () => {
    if (isMoving.current) onEnd();
    isMoving.current = false;
    start.current = null;
  };
  return {
    onPointerDown: (event: PointerEvent) => {
      const { nativeEvent, currentTarget, pointerId } = event;
      event.stopPropagation(); // the picture below has drags and taps of its own
      currentTarget.setPointerCapture(pointerId);
      start.current = nativeEvent.offsetX;
    },
    onPointerMove: (event: PointerEvent<HTMLElement>) => {
      if (start.current === null) return;
      if (isMoving.current || Math.abs(event.nativeEvent.offsetX - start.current) > slop) follow(event);
    },
    onPointerUp: (event: PointerEvent<HTMLElement>) => {
      if (start.current !== null) follow(event);
      end();
    },
    onPointerCancel: end,
    onClick: (event: MouseEvent) => event.stopPropagation(),
  };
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
