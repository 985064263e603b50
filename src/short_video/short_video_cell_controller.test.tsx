/*
 * Follows one cell controller through loading, leaving, and the way to the whole screen and back.
 * `setSeen` plays the part of the page that reports visibility, and the player's real element
 * tells whether it plays. Fake timers let the wait for the first picture pass without delay.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../core/testing/empty_pages.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { ShortVideoCellController } from "./short_video_cell_controller.ts";

/** Plays at once, and shows its first picture when the test says so. */
function openCell() {
  const cell = openController(new ShortVideoCellController("/goal.mp4"));
  cell.setSeen(true);
  cell.togglePlay();
  // The player exists from `togglePlay` on, not before.
  const { element } = cell.player!;
  return { cell, element, showPicture: () => element.dispatchEvent(new Event("loadeddata")) };
}

beforeEach(() => {
  vi.useFakeTimers();
  startWithEmptyPages();
});

test("a video that still loads doesn't play once it is out of sight, and keeps its place", () => {
  const { cell, element } = openCell();
  expect([element.paused, cell.showsCover]).toEqual([false, true]);
  cell.setSeen(false);
  cell.setSeen(true);
  // Leaving paused it, and `playsWhenSeen` is set just by a return from the whole screen, so being
  // seen again isn't enough.
  expect(element.paused).toBe(true);
});

test("a second tap opens no second page for the whole screen, and coming back plays on", async () => {
  const { cell, element, showPicture } = openCell();
  showPicture();
  expect(cell.showsCover).toBe(false);
  void cell.openPreview("进球");
  void cell.openPreview("进球");
  await vi.advanceTimersByTimeAsync(0);
  cell.setSeen(false); // the page covers it
  // Two routes are the first page and one preview. Being covered doesn't pause here, since
  // `isInPreview` is set by then.
  expect([AppRouter.stack.routes.length, element.paused]).toEqual([2, false]);

  AppRouter.stack.pop();
  await vi.advanceTimersByTimeAsync(0);
  expect(element.paused).toBe(true); // something else may lie over it
  cell.setSeen(true);
  expect(element.paused).toBe(false);
});

test("who goes on while the first picture is awaited isn't led to the whole screen", async () => {
  const { cell } = openCell();
  void cell.openPreview("进球");
  cell.setSeen(false);
  // Longer than the 500 ms that the controller waits for a picture, so its check of `isSeen` has
  // run.
  await vi.advanceTimersByTimeAsync(1_000);
  expect(AppRouter.stack.routes).toHaveLength(1);
});
