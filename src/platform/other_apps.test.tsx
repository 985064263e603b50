/*
 * Plays events at set moments of a fake clock while `OtherApps.open` waits, and checks its answer.
 * A click counts only after 1,500 ms of patience, so the one at 200 is ignored and the one at
 * 4,000 means that he has stayed.
 */
import { expect, test, vi } from "vitest";
import { OtherApps } from "./other_apps.ts";

test.each<[string, [type: string, at: number][], boolean]>([
  ["the app opens at once", [["visibilitychange", 300]], true],
  ["the browser asks him first", [["visibilitychange", 10_000]], true],
  [
    "he taps twice",
    [
      ["click", 200],
      ["visibilitychange", 2_000],
    ],
    true,
  ],
  [
    "he is back before the first timer runs",
    [
      ["visibilitychange", 300],
      ["click", 1_600],
    ],
    true,
  ],
  [
    "he touches the screen as it opens",
    [
      ["pointerdown", 2_000],
      ["visibilitychange", 2_100],
    ],
    true,
  ],
  [
    "it opens beside this one",
    [
      ["blur", 300],
      ["click", 9_000],
    ],
    true,
  ],
  ["nothing opens, and he goes on here", [["click", 4_000]], false],
])("whether the user has left: %s", async (_, events, hasLeft) => {
  vi.useFakeTimers();
  vi.spyOn(location, "assign").mockReturnValue();
  for (const [type, at] of events) {
    const target = type === "blur" ? window : document.body;
    // The events have to bubble from the body, as `open` listens on the document and the window.
    setTimeout(() => target.dispatchEvent(new Event(type, { bubbles: true })), at);
  }
  const opening = OtherApps.open("alipays://pay");
  // Awaiting `opening` first would hang, because nothing else moves the clock.
  await vi.runAllTimersAsync();
  expect(await opening).toBe(hasLeft);
});
