/*
 * Runs the player on a video element whose playing and pausing are faked, and compares the events
 * it emits. Each test begins with stream "a" open and "playing" already heard. Fake timers decide
 * when a pause counts as ordered, 300 ms after it.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { type StreamEvent, StreamPlayer } from "./stream_player.ts";

let player: StreamPlayer;
let video: HTMLVideoElement;
let heard: StreamEvent[];
const play = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  player = new StreamPlayer();
  video = player.element.querySelector("video")!;
  heard = [];
  player.events.on((event) => heard.push(event));
  // A browser that plays by itself what it is given.
  let isPaused = true;
  // `run` and `resume` both look at `paused`, so the fake has to keep it in step with `play` and
  // `pause`.
  Object.defineProperty(video, "paused", { get: () => isPaused });
  Object.defineProperty(video, "readyState", { value: 4 });
  play.mockReset().mockImplementation(async () => {
    isPaused = false;
    video.dispatchEvent(new Event("playing"));
  });
  const pause = () => {
    isPaused = true;
    video.dispatchEvent(new Event("pause"));
  };
  // "maybe" sends `load` down the way without hls.js, where nothing is awaited before `play`:
  // "playing" is heard before `open` returns.
  Object.assign(video, { canPlayType: () => "maybe", load: () => {}, play, pause });
  vi.stubGlobal("fetch", async () => new Response());
  player.showIn(document.body);
  player.open("a");
});

afterEach(() => {
  player.dispose();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it("stays paused when the phone has paused it, and plays what is opened after that", () => {
  video.pause();
  // The 300 ms aren't over, so nothing is held yet: the pending timer alone keeps this from
  // playing.
  player.resume(); // the room has heard something new
  vi.advanceTimersByTime(60_000);
  player.showIn(document.body);
  expect(heard).toEqual(["playing", "paused"]);
  expect(play).toHaveBeenCalledTimes(1);
  player.open("a");
  expect(heard).toEqual(["playing", "paused", "playing"]);
});

it("tells when a stream that stands still is gone from its address", async () => {
  vi.stubGlobal("fetch", async () => new Response(null, { status: 404 }));
  video.dispatchEvent(new Event("waiting"));
  await vi.advanceTimersByTimeAsync(0);
  expect(heard).toEqual(["playing", "waiting", "gone"]);
});

it("goes on after a pause that came from being out of sight", () => {
  video.pause();
  vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  document.dispatchEvent(new Event("visibilitychange"));
  // Longer than the 300 ms, so a pause that hadn't been forgotten would be told, but shorter than
  // the 1,500 ms that count as a standstill.
  vi.advanceTimersByTime(1_000);
  vi.spyOn(document, "hidden", "get").mockReturnValue(false);
  player.resume();
  player.element.remove();
  video.pause();
  vi.advanceTimersByTime(1_000);
  player.showIn(document.body);
  expect(heard).not.toContain("paused");
  // Once by `open`, once by `resume` and once by `showIn`.
  expect(play).toHaveBeenCalledTimes(3);
});

it("says at once when the code that it plays with doesn't come", async () => {
  vi.doMock("hls.js/light", () => {
    throw new Error("no network");
  });
  // With no support of its own, the browser needs the import, which now fails.
  Object.assign(video, { canPlayType: () => "" });
  player.open("b");
  await vi.waitFor(() => expect(heard).toEqual(["playing", "failed"]));
  vi.doUnmock("hls.js/light");
});
