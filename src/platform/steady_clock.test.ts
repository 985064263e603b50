/*
 * Moves the phone's clock on its own, apart from the time that timers advance, and checks that the
 * steady seconds never fall.
 */
import { expect, test, vi } from "vitest";
import { steadyNow } from "./steady_clock.ts";

test("it goes on while the phone sleeps, and when the phone's clock is put back", () => {
  vi.useFakeTimers();
  const start = steadyNow();
  const seconds = () => Math.round((steadyNow() - start) / 1_000);
  vi.advanceTimersByTime(10_000);
  expect(seconds()).toBe(10);
  vi.setSystemTime(Date.now() + 600_000); // the browser's own clock stands still meanwhile
  expect(seconds()).toBe(610);
  // An hour back makes the computed start earlier, so the later one is kept.
  vi.setSystemTime(Date.now() - 3_600_000);
  expect(seconds()).toBe(610);
  vi.advanceTimersByTime(5_000);
  expect(seconds()).toBe(615);
});
