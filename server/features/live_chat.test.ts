/*
 * Checks with faked timers that an occupied room receives lines at a moderate rate, and that they
 * stop when the room empties or the backend closes.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { createBackend } from "../demo.ts";

test("in a live room somebody writes now and then, as long as one is there", () => {
  // The timers must be faked before the backend exists, since the chatter books its first look
  // while it is set up.
  vi.useFakeTimers();
  const backend = createBackend();
  onTestFinished(() => void vi.useRealTimers());
  const push = vi.spyOn(backend, "push");
  const entered = vi.spyOn(backend, "enteredRooms").mockReturnValue(new Set([901]));
  const linesIn = (minutes: number): number => {
    push.mockClear();
    vi.advanceTimersByTime(minutes * 60_000);
    return push.mock.calls.length;
  };

  const lines = linesIn(10);
  expect(lines).toBeGreaterThan(10);
  expect(lines).toBeLessThan(60);
  entered.mockReturnValue(new Set());
  expect(linesIn(10)).toBe(0);
  // Somebody is in the room again, so the silence that follows can only come from closing.
  entered.mockReturnValue(new Set([901]));
  backend.close();
  expect(linesIn(10)).toBe(0);
});
