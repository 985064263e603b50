import { useEffect, useEffectEvent } from "react";
import type { WayOut } from "./page_stack.ts";
import { useRoute } from "./page_stack_view.tsx";

/** Asks `mayLeave` before the user leaves the page or dialog of this view, which stays open when it says no. */
export function useBackGuard(mayLeave: (way: WayOut) => boolean): void {
  const route = useRoute();
  const ask = useEffectEvent(mayLeave);
  useEffect(() => {
    const guard = route.guardBack((way) => ask(way));
    return () => guard.dispose();
  }, [route]);
}
