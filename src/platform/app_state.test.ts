// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { AppState } from "./app_state.ts";

test("follows what the browser does to the page", () => {
  const visibility = vi.spyOn(document, "visibilityState", "get");
  const seen: string[] = [];
  const listening = AppState.changes.on((state) => seen.push(state));
  const show = (state: DocumentVisibilityState) => {
    // The spy has to change before the event, since the listener reads `visibilityState` when it
    // hears it.
    visibility.mockReturnValue(state);
    document.dispatchEvent(new Event("visibilitychange"));
  };
  // A plain `Event` has no `persisted`, which decides between "paused" and "detached".
  const leave = (persisted: boolean) => dispatchEvent(Object.assign(new Event("pagehide"), { persisted }));

  show("hidden");
  document.dispatchEvent(new Event("freeze"));
  document.dispatchEvent(new Event("resume")); // woken up, but still behind another app
  show("visible");
  leave(true);
  dispatchEvent(new Event("pageshow"));
  leave(false);
  // Seven events make five entries: "freeze" and "resume" find the state already "paused", and
  // `enter` drops a repeat.
  expect(seen).toEqual(["paused", "resumed", "paused", "resumed", "detached"]);
  listening.dispose();
});
