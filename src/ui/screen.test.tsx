import { expect, test, vi } from "vitest";
import { enterLandscapeFullScreen, restorePortraitMode } from "./screen.ts";

test.each([
  ["refuses to turn the screen", () => Promise.reject(new Error("NotSupportedError"))],
  ["never says whether the screen will turn", () => new Promise(() => {})],
])("where the browser %s, the app lies on its side until the whole screen is left", async (_, lock) => {
  vi.useFakeTimers();
  vi.stubGlobal("innerWidth", 375);
  vi.stubGlobal("screen", { orientation: { type: "portrait-primary", lock } });
  const isTurned = () => document.documentElement.hasAttribute("data-turned");
  const entering = enterLandscapeFullScreen();
  await vi.advanceTimersByTimeAsync(1_000);
  expect(isTurned()).toBe(true);
  const leaving = entering.then(restorePortraitMode);
  await vi.advanceTimersByTimeAsync(1_000);
  await leaving;
  expect(isTurned()).toBe(false);
  delete document.documentElement.dataset.orientation;
});
