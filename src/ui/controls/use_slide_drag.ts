import { type RefObject, useEffect, useEffectEvent, useState } from "react";
import { placeInApp } from "../../platform/orientation.ts";

/** Below this a finger taps. */
const slop = 8;
/** A drag over more than this share of the width changes the slide. */
const stepShare = 0.25;
/** So does one that ends faster than this, in points for each millisecond. */
const stepSpeed = 0.3;
const settling = "translate 300ms ease-out";

interface SlideDrag {
  isOn: boolean;
  /** 1 for the next slide, -1 for the one before. */
  onStep: (step: 1 | -1) => void;
}

/** Lets a finger or the mouse move `track` sideways. Gives whether one holds it. */
export function useSlideDrag(track: RefObject<HTMLElement | null>, { isOn, onStep }: SlideDrag): boolean {
  const [isHeld, setHeld] = useState(false);
  const step = useEffectEvent(onStep);
  useEffect(() => {
    if (!isOn) return;
    const element = track.current!;
    const ends = new AbortController();
    const { signal } = ends;
    let finger: { id: number; start: number } | undefined;
    let last = { x: 0, time: 0, speed: 0 };
    let isDragging = false;
    /** Where the track rests, and how far from there a finger has caught it. */
    let rest = "";
    let caughtAt = 0;

    const begin = (event: PointerEvent) => {
      if (!event.isPrimary || event.button !== 0) return;
      finger = { id: event.pointerId, start: placeInApp(event).x };
      last = { x: finger.start, time: event.timeStamp, speed: 0 };
      isDragging = false;
      setHeld(true);
    };
    const move = (event: PointerEvent) => {
      if (event.pointerId !== finger?.id) return;
      const { x } = placeInApp(event);
      const dragged = x - finger.start;
      if (!isDragging && Math.abs(dragged) < slop) return;
      if (!isDragging) {
        isDragging = true;
        element.setPointerCapture(event.pointerId);
        rest = element.style.translate;
        const before = placeOf(element);
        element.style.transition = "none";
        caughtAt = before - placeOf(element);
      }
      const passed = Math.max(1, event.timeStamp - last.time);
      last = { x, time: event.timeStamp, speed: (x - last.x) / passed };
      element.style.translate = `calc(${rest.split(" ")[0]} + ${caughtAt + dragged}px)`;
    };
    const end = (event: PointerEvent) => {
      if (event.pointerId !== finger?.id) return;
      const dragged = last.x - finger.start;
      finger = undefined;
      setHeld(false);
      if (!isDragging) return;
      const isStep =
        Math.abs(dragged) > stepShare * element.offsetWidth ||
        (Math.abs(last.speed) > stepSpeed && Math.sign(last.speed) === Math.sign(dragged));
      if (isStep && event.type === "pointerup") step(dragged < 0 ? 1 : -1);
      element.style.transition = settling;
      element.style.translate = rest;
    };
    element.addEventListener("pointerdown", begin, { signal });
    element.addEventListener("pointermove", move, { signal });
    element.addEventListener("pointerup", end, { signal });
    element.addEventListener("pointercancel", end, { signal });
    element.addEventListener("transitionend", () => element.style.removeProperty("transition"), { signal });
    // The end of a drag is no click on the slide under the mouse.
    element.addEventListener("click", (event) => isDragging && event.stopPropagation(), {
      capture: true,
      signal,
    });
    return () => ends.abort();
  }, [track, isOn]);
  return isHeld;
}

function placeOf(element: HTMLElement): number {
  const { left, top } = element.getBoundingClientRect();
  return placeInApp({ clientX: left, clientY: top }).x;
}
