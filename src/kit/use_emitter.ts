import { useCallback, useSyncExternalStore } from "react";
import type { Emitter } from "./emitter.ts";

/** Redraws the calling view when, after an event, `read` gives something else. */
export function useEmitter<T, E>(changes: Emitter<E>, read: () => T): T {
  const subscribe = useCallback(
    (redraw: () => void) => {
      const listener = changes.on(redraw);
      return () => listener.dispose();
    },
    [changes],
  );
  return useSyncExternalStore(subscribe, read);
}
