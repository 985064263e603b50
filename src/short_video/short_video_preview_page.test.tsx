/*
 * Checks with fake timers that the preview turns the screen only after its page transition, and
 * not at all if the page was closed before.
 */
import { act } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../core/navigation/app_router.ts";
import { renderPage } from "../core/testing/render_page.tsx";
import { VideoPlayer } from "../ui/video/video_player.ts";
import { showShortVideoPreview } from "./short_video_preview_page.tsx";

test("the screen turns once the video covers it, and not for who has left by then", async () => {
  vi.useFakeTimers();
  renderPage();
  const player = new VideoPlayer("/goal.mp4");
  const { dataset } = document.documentElement;
  for (const isLeft of [true, false]) {
    act(() => void showShortVideoPreview({ player, title: "进球" }));
    // Half of the page's 100 ms transition, so nothing may have turned yet.
    await act(() => vi.advanceTimersByTimeAsync(50));
    expect(dataset.orientation).toBeUndefined();
    if (isLeft) act(() => AppRouter.stack.pop());
    await act(() => vi.advanceTimersByTimeAsync(1_000));
    expect(dataset.orientation).toBe(isLeft ? undefined : "landscape");
  }
  // The document element outlives the test, and the last round has left it turned.
  delete dataset.orientation;
});
