/*
 * Opens the video controller on bare match objects and checks which address it starts, what it
 * logs and what it says over the picture. Where a source has an address, the stream's start or the
 * player's open is replaced, so nothing really plays. Fake timers move the wait for a picture.
 */
import { expect, test, vi } from "vitest";
import { AppLogger } from "../../../core/log/app_logger.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { RecoveringStream } from "../../../live/player/recovering_stream.ts";
import { StreamPlayer } from "../../../platform/stream_player.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import { MatchLiveVideoController } from "./match_live_video_controller.ts";

const sourcesAt = (host: string) => ["/a", "/b"].map((path) => ({ name: "", url: host + path, image: "" }));

test("of sources without names the chosen one plays, also when all of them move meanwhile", async () => {
  const match = { videoSources: sourcesAt("old") } as unknown as MatchDetailController;
  const start = vi.spyOn(RecoveringStream.prototype, "start").mockImplementation(() => {});
  const video = openController(new MatchLiveVideoController(match));
  AppRouter.stack.reset({ name: "/match", kind: "page", render: () => null });
  const [, second] = match.videoSources;
  // Not awaited yet: switchSource holds the old list while the picker is open, and the pop below
  // hands it the second source as the answer.
  const switched = video.switchSource(false);
  Object.assign(match, { videoSources: sourcesAt("new") });
  AppRouter.stack.pop(second);
  await switched;
  // Both names are empty, so a search by name would end at new/a. Place 1, found in the old list,
  // leads to new/b.
  expect(start.mock.lastCall).toEqual(["new/b"]);
});

test.each([true, false])("the log tells of a match without a picture, which is over: %s", (isOver) => {
  vi.useFakeTimers();
  const log = vi.spyOn(AppLogger, "debug");
  const match = { videoSources: [], facts: { hasBegun: true, isOver } } as unknown as MatchDetailController;
  openController(new MatchLiveVideoController(match));
  vi.advanceTimersByTime(3_000);
  // The timeout is logged only for a match that isn't in play. With hasBegun true, isOver alone
  // decides that.
  const events = log.mock.calls.map(([, event]) => event);
  expect(events).toEqual([
    "initState",
    "playerController created",
    ...(isOver ? ["empty state timeout"] : []),
  ]);
});

test.each([
  [true, "ended"],
  [false, "connecting"],
])(
  "a stream without a picture belongs to a match that is over (%s): %s after three seconds",
  (isOver, cover) => {
    vi.useFakeTimers();
    vi.spyOn(StreamPlayer.prototype, "open").mockImplementation(() => {});
    const match = { videoSources: sourcesAt("host"), facts: { hasBegun: true, isOver } };
    const video = openController(new MatchLiveVideoController(match as unknown as MatchDetailController));
    video.play();
    vi.advanceTimersByTime(2_900);
    expect(video.cover).toBe("connecting");
    // 2,900 + 100 ms reaches the limit, counted from play(), which starts the wait anew.
    vi.advanceTimersByTime(100);
    expect(video.cover).toBe(cover);
  },
);
