import { useRef, useState } from "react";
import { sameTapMs } from "./double_tap.ts";

/**
 * For a button that switches to and fro, such as 关注: a double tap starts it once, since a second time would undo what the
 * first has done. What a button saves, sends or buys runs in a `single()` of its controller. `isBusy` is no transition of
 * React's, which would hold back every page that the action opens, such as the login, until the action has ended.
 */
export function useBusy(): [isBusy: boolean, run: (action: () => Promise<unknown>) => Promise<void>] {
  const [isBusy, setBusy] = useState(false);
  const startedAt = useRef(Number.NEGATIVE_INFINITY);
  const run = async (action: () => Promise<unknown>) => {
    if (performance.now() - startedAt.current < sameTapMs) return;
    startedAt.current = performance.now();
    setBusy(true);
    try {
      await action();
    } finally {
      setBusy(false);
    }
  };
  return [isBusy, run];
}
