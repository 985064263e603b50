import { useEffect, useEffectEvent } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";

/** Keeps the user from leaving a sheet during an order: how it ends would reach nobody. */
export function useStayOpenWhile(isBusy: boolean): void {
  const route = useRoute();
  const mayLeave = useEffectEvent(() => !isBusy);
  useEffect(() => {
    const guard = route.guardBack(() => mayLeave());
    return () => guard.dispose();
  }, [route]);
}
