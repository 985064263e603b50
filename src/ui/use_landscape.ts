/*
 * Reads the orientation again whenever the app's frame changes size; React redraws only if the
 * result differs.
 */
import { useCallback, useSyncExternalStore } from "react";
import { isLandscapeOrientation } from "./screen.ts";

/** `isLandscapeOrientation`, kept up to date. */
export function useLandscape(): boolean {
  // A new function on each render would make React subscribe anew each time.
  const subscribe = useCallback((redraw: () => void) => {
    const frame = document.querySelector(".app_frame");
    if (!frame) return () => {};
    const observer = new ResizeObserver(redraw);
    observer.observe(frame);
    return () => observer.disconnect();
  }, []);
  return useSyncExternalStore(subscribe, isLandscapeOrientation);
}
