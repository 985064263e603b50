import { expect, test, vi } from "vitest";
import { KeptCurrent } from "./kept_current.ts";

test.each([
  ["a moment later", 1_000, 0],
  ["a minute later", 60_000, 1],
  ["when the clock was set back meanwhile", -3_600_000, 1],
])("who comes back %s finds what is current", (_, passedMs, loads) => {
  vi.useFakeTimers();
  const reload = vi.fn();
  const current = new KeptCurrent(reload, { isLive: false });
  current.setSeen(true);
  current.setSeen(false);
  vi.setSystemTime(Date.now() + passedMs);
  current.setSeen(true);
  expect(reload).toHaveBeenCalledTimes(loads);
});
