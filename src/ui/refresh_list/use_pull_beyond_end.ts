import { useEffect, useEffectEvent, useState } from "react";
import { useScroll } from "../lists/scroll_area.tsx";

/** How far beyond the end a finger goes to load more, in points. */
const enough = 60;

/** Whether a finger pulls the list further up than it goes. One that lets go after `enough` is told by `onRelease`. */
export function usePullBeyondEnd(isPullable: boolean, onRelease: () => void): "none" | "begun" | "enough" {
  const scroll = useScroll();
  const [pull, setPull] = useState<"none" | "begun" | "enough">("none");
  const release = useEffectEvent(() => {
    if (pull === "enough") onRelease();
    setPull("none");
  });
  useEffect(() => {
    if (!isPullable) return;
    const list = scroll.element!;
    let start = 0;
    const follow = ({ touches }: TouchEvent) => {
      const y = touches[0]!.clientY;
      const isAtEnd = list.scrollTop + list.clientHeight > list.scrollHeight - 1;
      if (!isAtEnd || y > start) start = y;
      setPull(y === start ? "none" : start - y < enough ? "begun" : "enough");
    };
    const ends = new AbortController();
    const options = { passive: true, signal: ends.signal };
    list.addEventListener("touchstart", ({ touches }) => (start = touches[0]!.clientY), options);
    list.addEventListener("touchmove", follow, options);
    for (const end of ["touchend", "touchcancel"]) list.addEventListener(end, () => release(), options);
    return () => ends.abort();
  }, [scroll, isPullable]);
  return pull;
}
