import { expect, test, vi } from "vitest";
import { OtherApps } from "./other_apps.ts";

test.each<[string, [type: string, at: number][], boolean]>([
  ["the app opens at once", [["visibilitychange", 300]], true],
  ["the browser asks him first", [["visibilitychange", 10_000]], true],
  [
    "he taps twice",
    [
      ["pointerdown", 200],
      ["visibilitychange", 2_000],
    ],
    true,
  ],
  [
    "he is back before the first timer runs",
    [
      ["visibilitychange", 300],
      ["pointerdown", 1_600],
    ],
    true,
  ],
  ["nothing opens, and he goes on here", [["pointerdown", 4_000]], false],
])("whether the user has left: %s", async (_, events, hasLeft) => {
  vi.useFakeTimers();
  vi.spyOn(location, "assign").mockReturnValue();
  for (const [type, at] of events)
    setTimeout(() => document.dispatchEvent(new Event(type, { bubbles: true })), at);
  const opening = OtherApps.open("alipays://pay");
  await vi.runAllTimersAsync();
  expect(await opening).toBe(hasLeft);
});
