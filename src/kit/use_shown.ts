import { useEffect, useState } from "react";
import { Emitter } from "./emitter.ts";

/** What a view shows, and whenever that changes. */
export interface Shown<T> {
  readonly changes: Emitter;
  now: T;
}

/** Hands what the calling view shows to a dialog that it opens: there it goes on changing. */
export function useShown<T>(value: T): Shown<T> {
  const [shown] = useState<Shown<T>>(() => ({ changes: new Emitter(), now: value }));
  useEffect(() => {
    if (shown.now === value) return;
    shown.now = value;
    shown.changes.emit();
  }, [shown, value]);
  return shown;
}
