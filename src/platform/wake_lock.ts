import { type Disposable, disposable } from "../kit/disposable.ts";
import { AppState } from "./app_state.ts";

/** Keeps the screen from going dark until the answer is disposed. */
export function keepScreenOn(): Disposable {
  let lock: Promise<WakeLockSentinel | undefined> | undefined;
  const letGo = () => void lock?.then((held) => held?.release());
  // The browser lets go of it whenever the app is left. Who comes back from a vendor's screen may still have it.
  const ask = () => {
    if (AppState.current !== "resumed") return;
    letGo();
    lock = globalThis.navigator?.wakeLock?.request("screen").catch(() => undefined); // a low battery comes first
  };
  const returns = AppState.changes.on(ask);
  ask();
  return disposable(() => {
    returns.dispose();
    letGo();
  });
}
