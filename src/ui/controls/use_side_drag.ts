import { type RefObject, useEffect, useEffectEvent, useState } from "react";

/** Below this a finger taps. */
const slop = 8;
/** A drag changes the slide when it covers this share of the width, … */
const stepShare = 0.25;
/** … or ends faster than this, in points for each millisecond. */
const stepSpeed = 0.3;
const settling = "translate 300ms ease-out";

interface SideDrag {
  isOn: boolean;
  /** 1 for the next slide, -1 for the one before. */
  onStep: (step: 1 | -1) => void;
}

/** Lets a finger or the mouse move `track` sideways. Gives whether one holds it. */
export function useSideDrag(track: RefObject<HTMLElement | null>, { isOn, onStep }: SideDrag): boolean {
  const [isHeld, setHeld] = useState(false);
  const step = useEffectEvent(onStep);
  useEffect(() => {
    if (!isOn) return;
    const element = track.current!;
    const ends = new AbortController();
    const { signal } = ends;
    let start: PointerEvent | undefined;
    let last = { x: 0, time: 0, speed: 0 };
    let isDragging = false;
    /** Where the track rests, and how far from there a finger has caught it. */
    let rest = "";
    let caughtAt = 0;

    const begin = (event: PointerEvent) => {
      if (!event.isPrimary || event.button !== 0) return;
      start = event;
      last = { x: event.clientX, time: event.timeStamp, speed: 0 };
      isDragging = false;
      setHeld(true);
    };
    const move = (event: PointerEvent) => {
      if (!start || event.pointerId !== start.pointerId) return;
      const dragged = event.clientX - start.clientX;
      if (!isDragging && Math.abs(dragged) < slop) return;
      if (!isDragging) {
        isDragging = true;
        element.setPointerCapture(event.pointerId);
        rest = element.style.translate;
        const before = element.getBoundingClientRect().left;
        element.style.transition = "none";
        caughtAt = before - element.getBoundingClientRect().left;
      }
      const passed = Math.max(1, event.timeStamp - last.time);
      last = { x: event.clientX, time: event.timeStamp, speed: (event.clientX - last.x) / passed };
      element.style.translate = `calc(${rest.split(" ")[0]} + ${caughtAt + dragged}px)`;
    };
    const end = (event: PointerEvent) => {
      if (!start || event.pointerId !== start.pointerId) return;
      const dragged = last.x - start.clientX;
      start = undefined;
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
