import { useEffect, useEffectEvent } from "react";
import { useRoute } from "./page_stack_view.tsx";

/** Asks `mayLeave` when the user goes back from the page or dialog of this view, which stays open when it says no. */
export function useBackGuard(mayLeave: () => boolean): void {
  const route = useRoute();
  const ask = useEffectEvent(mayLeave);
  useEffect(() => {
    const guard = route.guardBack(() => ask());
    return () => guard.dispose();
  }, [route]);
}
