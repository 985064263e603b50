import { type RefObject, useEffect, useEffectEvent } from "react";
import { Unasked } from "../kit/unasked.ts";
import { AppState } from "../platform/app_state.ts";

/**
 * Tells when the user comes to a part of the page and leaves it: another tab or page, or another app, may cover it.
 * A part counts as seen when more than half of it is on the screen. Who just comes back has asked for nothing.
 */
export function useSeen(part: RefObject<Element | null>, onSeenChanged: (isSeen: boolean) => void): void {
  const report = useEffectEvent((isSeen: boolean) => Unasked.run(() => onSeenChanged(isSeen)));
  useEffect(() => {
    let isOnScreen = false;
    let isSeen = false;
    const look = () => {
      const isSeenNow = isOnScreen && AppState.current === "resumed";
      if (isSeenNow !== isSeen) report(isSeenNow);
      isSeen = isSeenNow;
    };
    const observer = new IntersectionObserver(
      (entries) => {
        isOnScreen = entries.at(-1)!.intersectionRatio > 0.5;
        look();
      },
      { threshold: 0.5 },
    );
    observer.observe(part.current!);
    const app = AppState.changes.on(look);
    return () => {
      observer.disconnect();
      app.dispose();
      if (isSeen) report(false);
    };
  }, [part]);
}
