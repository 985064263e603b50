import { type CSSProperties, type PointerEvent, useRef, useState } from "react";

interface DragToSideOptions {
  /** Where the lower edge stands at first. */
  bottom: number | string;
  /** As the box stands itself, for a place at the right edge: in CSS. */
  width: string;
  onTap: () => void;
}

/** A finger that taps trembles. */
const tremblePoints = 4;

/** Lets a box follow a finger within what is around it, and settle at the nearer side. A button in it isn't dragged. */
export function useDragToSide({ bottom: firstBottom, width, onTap }: DragToSideOptions) {
  const [{ isLeft, bottom }, settle] = useState({ isLeft: false, bottom: firstBottom });
  const [dragged, setDragged] = useState<{ left: number; bottom: number } | null>(null);
  const start = useRef({ x: 0, y: 0, left: 0, bottom: 0 });
  /** What is drawn may be a few steps behind the finger. */
  const latest = useRef<typeof dragged>(null);

  const take = (event: PointerEvent<HTMLElement>) => {
    const box = event.currentTarget;
    const button = (event.target as Element).closest("button");
    if (button && button !== box) return;
    const room = box.parentElement!;
    box.setPointerCapture(event.pointerId);
    latest.current = null;
    start.current = {
      x: event.clientX,
      y: event.clientY,
      left: box.offsetLeft,
      bottom: room.clientHeight - box.offsetTop - box.offsetHeight,
    };
  };
  const move = ({ currentTarget: box, pointerId, clientX, clientY }: PointerEvent<HTMLElement>) => {
    const { x, y, left, bottom } = start.current;
    if (!box.hasPointerCapture(pointerId)) return;
    if (!latest.current && Math.hypot(clientX - x, clientY - y) < tremblePoints) return;
    const room = box.parentElement!;
    latest.current = {
      left: within(left + clientX - x, room.clientWidth - box.offsetWidth),
      bottom: within(bottom - clientY + y, room.clientHeight - box.offsetHeight),
    };
    setDragged(latest.current);
  };
  const drop = ({ currentTarget: box, pointerId, type }: PointerEvent<HTMLElement>) => {
    if (!box.hasPointerCapture(pointerId)) return;
    const { current: end } = latest;
    if (!end) return type === "pointerup" ? onTap() : undefined;
    const middle = end.left + box.offsetWidth / 2;
    settle({ isLeft: middle < box.parentElement!.clientWidth / 2, bottom: end.bottom });
    setDragged(null);
  };
  const place: CSSProperties = dragged
    ? { ...dragged, transition: "none" }
    : { left: isLeft ? 0 : `calc(100% - ${width})`, bottom };
  return {
    place,
    drag: { onPointerDown: take, onPointerMove: move, onPointerUp: drop, onPointerCancel: drop },
  };
}

const within = (value: number, most: number) => Math.min(Math.max(value, 0), most);
