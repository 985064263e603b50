import { type RefObject, useCallback, useEffect } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { placeInApp } from "../../platform/orientation.ts";
import { canScrollUp } from "../lists/scroll_room.ts";

/** A sheet that is let go after more than this share of its height closes. */
const closingShare = 0.3;
/** So does one that moves down faster than this, in points for each millisecond. */
const closingSpeed = 0.5;

/** Lets a finger drag `panel` down; let go far or fast enough, it closes like with the back button. */
export function useDragShut(panel: RefObject<HTMLElement | null>): void {
  const route = useRoute();
  const goBack = useCallback(() => {
    if (route.isTop) AppRouter.stack.back(); // the back button may have been faster
  }, [route]);
  useDragAway(panel, "down", goBack);
}

/** Lets a finger drag `panel` out of the way. `onAway` has to stay the same. */
export function useDragAway(
  panel: RefObject<HTMLElement | null>,
  direction: "down" | "up",
  onAway: () => void,
): void {
  useEffect(() => {
    const sign = direction === "down" ? 1 : -1;
    const sheet = panel.current!;
    const listening = new AbortController();
    const { signal } = listening;
    let finger = 0;
    let start = { x: 0, y: 0 };
    let state: "waiting" | "dragging" | "left_alone" = "waiting";
    let last = { y: 0, time: 0, speed: 0 };

    const touchOfFinger = ({ touches }: TouchEvent) =>
      Array.from(touches).find(({ identifier }) => identifier === finger);
    const begin = (event: TouchEvent) => {
      if (state === "dragging" && touchOfFinger(event)) return; // another one beside it
      finger = event.touches[0]!.identifier;
      start = placeInApp(event.touches[0]!);
      state = event.touches.length === 1 ? "waiting" : "left_alone";
      last = { y: start.y, time: event.timeStamp, speed: 0 };
      // What the finger lies on may be replaced, such as by a list that comes. The sheet hears nothing of it then.
      const touched = event.target as HTMLElement;
      for (const type of ["touchend", "touchcancel"] as const)
        touched.addEventListener(type, end, { signal });
    };
    const move = (event: TouchEvent) => {
      const touch = touchOfFinger(event);
      if (state === "left_alone" || !touch) return;
      const { x, y } = placeInApp(touch);
      const distance = sign * (y - start.y);
      if (state === "waiting") {
        const isMeant = distance > Math.abs(x - start.x);
        state = isMeant && !hasOtherUseFor(touch.target, sheet) ? "dragging" : "left_alone";
        if (state === "left_alone") return;
      }
      if (event.cancelable) event.preventDefault(); // the browser may be scrolling already
      last = {
        y,
        time: event.timeStamp,
        speed: (sign * (y - last.y)) / Math.max(1, event.timeStamp - last.time),
      };
      sheet.toggleAttribute("data-dragged", true);
      sheet.style.translate = `0 ${sign * Math.max(0, distance)}px`;
    };
    const end = (event: TouchEvent) => {
      if (state !== "dragging" || touchOfFinger(event)) return;
      state = "waiting";
      const share = (sign * (last.y - start.y)) / sheet.offsetHeight;
      sheet.toggleAttribute("data-dragged", false);
      sheet.style.translate = ""; // moves on from here, to its place or out of sight
      if (share > closingShare || last.speed > closingSpeed) onAway();
    };
    sheet.addEventListener("touchstart", begin, { signal, passive: true });
    sheet.addEventListener("touchmove", move, { signal, passive: false });
    sheet.addEventListener("touchend", end, { signal });
    sheet.addEventListener("touchcancel", end, { signal });
    return () => listening.abort();
  }, [panel, direction, onAway]);
}

/** A list that can still scroll up needs the pull itself, and so does one that keeps its scrolling to itself. */
function hasOtherUseFor(target: EventTarget, sheet: Element): boolean {
  for (let at = target as Element | null; at && at !== sheet.parentElement; at = at.parentElement) {
    if (canScrollUp(at)) return true;
    if (at.scrollHeight > at.clientHeight && getComputedStyle(at).overscrollBehaviorY === "none") return true;
  }
  return false;
}
