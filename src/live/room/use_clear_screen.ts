import { type PointerEvent, useRef, useState } from "react";

/** A finger that taps trembles. */
const slop = 8;
/** While a finger holds it, it goes no further than this share of the width. */
const farthest = 4 / 5;

/** Lets a finger push what lies over the picture aside, to the right, and back. */
export function useClearScreen() {
  /** Of what lies over the picture, in points; null while it rests. */
  const [dragged, setDragged] = useState<number | null>(null);
  const [isClear, setClear] = useState(false);
  const start = useRef<{ x: number; y: number; from: number } | null>(null);

  const begin = ({ currentTarget, clientX, clientY, isPrimary }: PointerEvent<HTMLElement>) => {
    if (isPrimary) start.current = { x: clientX, y: clientY, from: isClear ? currentTarget.clientWidth : 0 };
  };
  const move = ({ currentTarget, pointerId, clientX, clientY }: PointerEvent<HTMLElement>) => {
    if (!start.current) return;
    const { x, y, from } = start.current;
    const way = clientX - x;
    if (dragged === null) {
      if (Math.abs(clientY - y) > slop) start.current = null; // it scrolls
      if (Math.abs(way) <= slop || !start.current) return;
      currentTarget.setPointerCapture(pointerId);
    }
    setDragged(Math.min(Math.max(from + way, 0), currentTarget.clientWidth * farthest));
  };
  const end = ({ currentTarget }: PointerEvent<HTMLElement>) => {
    start.current = null;
    if (dragged === null) return;
    setClear(dragged > currentTarget.clientWidth / 2);
    setDragged(null);
  };
  return {
    shift: dragged === null ? (isClear ? "100%" : "0") : `${dragged}px`,
    isHeld: dragged !== null,
    finger: { onPointerDown: begin, onPointerMove: move, onPointerUp: end, onPointerCancel: end },
  };
}
