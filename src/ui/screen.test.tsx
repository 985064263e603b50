/*
 * Checks when the app counts as lying on its side, and that entering and leaving the full screen
 * work without help from the browser's orientation lock. The first test drives both calls with
 * fake timers and watches data-turned on the root element; the second gives a frame fixed sizes.
 * Both remove data-orientation at the end, as the root element outlives a test.
 */
import { expect, test, vi } from "vitest";
import { enterLandscapeFullScreen, isLandscapeOrientation, restorePortraitMode } from "./screen.ts";

test.each([
  ["refuses to turn the screen", () => Promise.reject(new Error("NotSupportedError"))],
  ["never says whether the screen will turn", () => new Promise(() => {})],
])("where the browser %s, the app lies on its side until the whole screen is left", async (_, lock) => {
  vi.useFakeTimers();
  vi.stubGlobal("innerWidth", 375);
  vi.stubGlobal("screen", { orientation: { type: "portrait-primary", lock } });
  const isTurned = () => document.documentElement.hasAttribute("data-turned");
  const entering = enterLandscapeFullScreen();
  // Entering has to get this far within a second of fake time, even with a lock that never
  // settles.
  await vi.advanceTimersByTimeAsync(1_000);
  expect(isTurned()).toBe(true);
  // Chained rather than awaited, so that the clock can be moved on while leaving is under way.
  const leaving = entering.then(restorePortraitMode);
  await vi.advanceTimersByTimeAsync(1_000);
  await leaving;
  expect(isTurned()).toBe(false);
  delete document.documentElement.dataset.orientation;
});

test("what fills the screen lies on its side, also where a browser that shows all pages larger leaves it little width", () => {
  const frame = document.body.appendChild(document.createElement("main"));
  frame.className = "app_frame";
  // 592 is below the limit of 600, so width alone doesn't decide; 592 > 288 counts only once the
  // app has been told to lie.
  vi.spyOn(frame, "clientWidth", "get").mockReturnValue(592);
  vi.spyOn(frame, "clientHeight", "get").mockReturnValue(288);
  expect(isLandscapeOrientation()).toBe(false); // above a keyboard, an upright page can be wider than high, too
  document.documentElement.dataset.orientation = "landscape";
  expect(isLandscapeOrientation()).toBe(true);
  delete document.documentElement.dataset.orientation;
  frame.remove();
});
