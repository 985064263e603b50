import { useRef, useState } from "react";
import { sameTapMs } from "./double_tap.ts";

/**
 * For a button: whether what it started is still running. It is no transition of React's, which would hold back every
 * page that the action opens, such as the login, until the action has ended. A double tap starts it once: a second time
 * would undo what the first has done.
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
