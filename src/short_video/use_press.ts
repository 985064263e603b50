import { type MouseEvent, type PointerEvent, useEffect, useRef } from "react";

const longPressMs = 500;
/** A finger that lies still moves a little all the same. In points. */
const slop = 8;

interface Press {
  onTap: () => void;
  /** True once a finger has stayed for a while, false when it leaves. */
  onPress: (isPressed: boolean) => void;
}

/** For a button that can also be held. */
export function usePress({ onTap, onPress }: Press) {
  const finger = useRef({ x: 0, y: 0, isHeld: false });
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(waiting.current), []);
  const end = () => {
    clearTimeout(waiting.current);
    if (finger.current.isHeld) onPress(false);
  };
  return {
    onPointerDown: ({ clientX: x, clientY: y }: PointerEvent) => {
      finger.current = { x, y, isHeld: false };
      clearTimeout(waiting.current);
      waiting.current = setTimeout(() => {
        finger.current.isHeld = true;
        onPress(true);
      }, longPressMs);
    },
    onPointerMove: ({ clientX, clientY }: PointerEvent) => {
      const { x, y, isHeld } = finger.current;
      if (!isHeld && Math.hypot(clientX - x, clientY - y) > slop) clearTimeout(waiting.current);
    },
    onPointerUp: end,
    onPointerCancel: end,
    onClick: () => {
      if (!finger.current.isHeld) onTap();
      finger.current.isHeld = false; // the next click may come from the keyboard
    },
    onContextMenu: (event: MouseEvent) => event.preventDefault(), // the browser's own, which would end the press
  };
}
