import { type KeyboardEvent, type PointerEvent, type SyntheticEvent, useRef } from "react";

const longPressMs = 500;
/** A finger that rests still moves a little. */
const mostMoved = 10;

interface Press {
  x: number;
  y: number;
  timer: ReturnType<typeof setTimeout>;
}

/**
 * Gives what a view needs to hear of long presses, and of the keys for a menu when it has the focus. What a tap would do
 * isn't done after one.
 */
export function useLongPress(onLongPress: (() => void) | undefined) {
  const press = useRef<Press | null>(null);
  if (!onLongPress) return {};

  const end = () => {
    clearTimeout(press.current?.timer);
    press.current = null;
  };
  const finish = () => {
    if (!press.current) return;
    end();
    ignoreClick();
    onLongPress();
  };
  return {
    onPointerDown: ({ clientX: x, clientY: y }: PointerEvent) => {
      end();
      press.current = { x, y, timer: setTimeout(finish, longPressMs) };
    },
    onPointerMove: ({ clientX, clientY }: PointerEvent) => {
      const { x = clientX, y = clientY } = press.current ?? {};
      if (Math.hypot(clientX - x, clientY - y) > mostMoved) end();
    },
    onPointerUp: end,
    onPointerCancel: end,
    onContextMenu: (event: SyntheticEvent) => {
      event.preventDefault();
      finish(); // where the browser is faster
    },
    onKeyDown: ({ key, shiftKey }: KeyboardEvent) => {
      if (key === "ContextMenu" || (key === "F10" && shiftKey)) onLongPress();
    },
  };
}

/** Lets go of what the finger does when it leaves the screen: it may lie on a sheet by then, which would close again. */
function ignoreClick(): void {
  const ends = new AbortController();
  const options = { capture: true, signal: ends.signal };
  const ignore = (event: Event) => {
    event.stopPropagation();
    event.preventDefault();
    ends.abort();
  };
  window.addEventListener("click", ignore, options);
  window.addEventListener("pointerdown", () => ends.abort(), options);
}
