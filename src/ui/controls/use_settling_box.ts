import { type CSSProperties, type PointerEvent, useRef, useState } from "react";
import { placeInApp } from "../../platform/orientation.ts";

interface SettlingBoxOptions {
  /** Where the lower edge stands at first, in CSS. */
  bottom: string;
  onTap: () => void;
}

/** The box stops at the edge. */
const farRight = 10_000;
/** A finger that taps trembles. */
const tremblePoints = 4;

/**
 * Lets a box follow a finger, and settle at the nearer side of what is around it. Its style says how far `--left` and
 * `--bottom` may take it. A button in the box isn't dragged.
 */
export function useSettlingBox({ bottom: firstBottom, onTap }: SettlingBoxOptions) {
  const [settled, settle] = useState({ isLeft: false, bottom: firstBottom });
  const [dragged, setDragged] = useState<{ left: number; bottom: number } | null>(null);
  /** What is drawn may be a few steps behind the finger. */
  const latest = useRef<typeof dragged>(null);
  const start = useRef({ x: 0, y: 0, left: 0, bottom: 0 });

  const take = (event: PointerEvent<HTMLElement>) => {
    const box = event.currentTarget;
    const button = (event.target as Element).closest("button");
    if (!event.isPrimary || (button && button !== box)) return;
    const room = box.parentElement!;
    box.setPointerCapture(event.pointerId);
    latest.current = null;
    start.current = {
      ...placeInApp(event),
      left: box.offsetLeft,
      bottom: room.clientHeight - box.offsetTop - box.offsetHeight,
    };
  };
  const move = (event: PointerEvent<HTMLElement>) => {
    if (!event.currentTarget.hasPointerCapture(event.pointerId)) return;
    const { x, y, left, bottom } = start.current;
    const finger = placeInApp(event);
    if (!latest.current && Math.hypot(finger.x - x, finger.y - y) < tremblePoints) return;
    latest.current = { left: left + finger.x - x, bottom: bottom - finger.y + y };
    setDragged(latest.current);
  };
  const drop = ({ currentTarget: box, pointerId, type }: PointerEvent<HTMLElement>) => {
    if (!box.hasPointerCapture(pointerId)) return;
    const { current: end } = latest;
    if (!end) return type === "pointerup" ? onTap() : undefined;
    const middle = end.left + box.offsetWidth / 2;
    settle({ isLeft: middle < box.parentElement!.clientWidth / 2, bottom: `${end.bottom}px` });
    setDragged(null);
  };
  return {
    place: {
      "--left": `${dragged?.left ?? (settled.isLeft ? 0 : farRight)}px`,
      "--bottom": dragged ? `${dragged.bottom}px` : settled.bottom,
      transition: dragged ? "none" : undefined,
    } as CSSProperties,
    drag: { onPointerDown: take, onPointerMove: move, onPointerUp: drop, onPointerCancel: drop },
  };
}
