import { useEffect } from "react";
import type { Controller } from "../../kit/controller.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useBackGuard } from "../../kit/use_back_guard.ts";

/**
 * Keeps the user from leaving a sheet on which he pays, while `isHeld`. Once it closes, its controller ends at once, although
 * it can still be seen for a moment: what comes now reaches him elsewhere.
 */
export function useStayOpenWhile(controller: Controller, isHeld: () => boolean): void {
  const { result } = useRoute();
  useBackGuard(() => !isHeld());
  useEffect(() => void result.then(() => controller.dispose()), [result, controller]);
}
