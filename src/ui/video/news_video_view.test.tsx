/*
 * Takes one news video through playing, ended and failed by faking the element's properties and
 * events, then checks what the controls show and what their taps do to the element. The steps
 * build on each other: the call counts of `play` add up to the end.
 */
import { fireEvent, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { livePlayback } from "../../core/live_playback.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { sameTapMs } from "../../kit/double_tap.ts";
import { NewsVideoView } from "./news_video_view.tsx";

/** Puts a video into a state, as the browser would. */
function become(video: HTMLVideoElement, state: Partial<HTMLVideoElement>, event: string): void {
  // The browser's own media properties are mostly read-only, so they are covered on the element;
  // `writable` lets the player still set `currentTime`.
  for (const [name, value] of Object.entries(state))
    Object.defineProperty(video, name, { value, writable: true, configurable: true });
  fireEvent(video, new Event(event));
}

test("a news video is alone to be heard, and its controls follow it", () => {
  const stopAll = vi.fn();
  const filled = livePlayback.fill(() => ({ stopAll }) as never);
  const { container } = renderPage(<NewsVideoView address="/goal.mp4" />);
  const video = container.querySelector("video")!;
  const play = vi.spyOn(video, "play").mockResolvedValue();

  become(video, { duration: 90, currentTime: 12.7, paused: false }, "play");
  expect(stopAll).toHaveBeenCalledOnce();
  const slider = screen.getByRole<HTMLInputElement>("slider");
  expect([slider.value, slider.max]).toEqual(["12.7", "90"]);
  fireEvent.change(slider, { target: { value: "60" } });
  expect(video.currentTime).toBe(60);

  become(video, { ended: true, paused: true }, "ended");
  fireEvent.click(screen.getByRole("button", { name: "重播" }));
  expect(play).toHaveBeenCalledOnce();

  // Moves the clock on by `sameTapMs`, so that the next click counts as a tap of its own.
  vi.spyOn(performance, "now").mockReturnValue(performance.now() + sameTapMs);
  // Loading starts from 0 again, so the 33 expected below shows that the retry went back to the
  // old place.
  const load = vi.spyOn(video, "load").mockImplementation(() => {
    video.currentTime = 0;
  });
  become(video, { error: { code: 2 } as MediaError, ended: false, currentTime: 33 }, "error");
  fireEvent.click(screen.getByRole("button", { name: "重试" }));
  expect([load.mock.calls.length, play.mock.calls.length, video.currentTime]).toEqual([1, 2, 33]);
  filled.dispose();
});
