/*
 * Counts held locks through a fake `navigator.wakeLock`: the return asks for a second one, so the
 * count passes through 2 until the first has been let go.
 */
import { expect, test, vi } from "vitest";
import { AppState } from "./app_state.ts";
import { keepScreenOn } from "./wake_lock.ts";

test("nothing keeps the screen on any more, however often the user has come back", async () => {
  let held = 0;
  const request = async () => {
    held++;
    return { release: async () => void held-- };
  };
  vi.stubGlobal("navigator", { wakeLock: { request } });
  const light = keepScreenOn();
  AppState.changes.emit("resumed");
  await vi.waitFor(() => expect(held).toBe(1));
  light.dispose();
  await vi.waitFor(() => expect(held).toBe(0));
});
