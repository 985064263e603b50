/*
 * Drives a RecoveringStream through failures, pauses, lost networks and endings, with a fake
 * player on a fake clock. Each test calls play, which opens "a" at second 0, then emits player
 * events, moves time on with pass and compares the state and what was opened. An entry of
 * player.opened pairs the second with the address, so it shows when each try came. The expected
 * times follow from the stages in player_recovery.ts and the constants in recovering_stream.ts,
 * and shift when those change.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openController } from "../../kit/testing/open_controller.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { FakeStreamPlayer } from "../testing/fake_stream_player.ts";
import { RecoveringStream } from "./recovering_stream.ts";

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  setNetwork(true);
});

/**
 * The async variant lets promises settle between timers: a retry awaits the address and hasNews
 * before it opens the stream, and only then is the next timer set.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000);

function setNetwork(isOnline: boolean): void {
  // Set before the event goes out, because the state getter and retry read this field, not the
  // emitted value.
  Connectivity.isOnline = isOnline;
  Connectivity.changes.emit(isOnline);
}

function play(options: ConstructorParameters<typeof RecoveringStream>[0] = {}) {
  const player = new FakeStreamPlayer();
  const stream = openController(new RecoveringStream({ ...options, player }));
  stream.start("a");
  return { player, stream };
}

it("tries three times for a first picture, then every five seconds at an address it has asked for", async () => {
  // The first answer is the address already open, so asking at the first failure changes nothing.
  // The tries at 1, 2 and 3 seconds stay at "a"; the fallback asks again at 8 and gets "b".
  const { player, stream } = play({ askForAddress: vi.fn(async () => "b").mockResolvedValueOnce("a") });
  player.answer = "failed";
  player.events.emit("failed");
  await pass(2.9);
  expect(stream.state).toBe("firstLoad");
  await pass(10.1);
  expect(stream.state).toBe("failedBeforePlay");
  expect(player.opened).toEqual([
    [0, "a"],
    [1, "a"],
    [2, "a"],
    [3, "a"],
    [8, "b"],
    [13, "b"],
  ]);
  player.events.emit("playing");
  expect(stream.state).toBe("playing");
});

it("goes at once where a stream has moved to", async () => {
  const { player } = play({ askForAddress: async () => "b" });
  player.events.emit("failed");
  await pass(0.1);
  player.events.emit("playing");
  await pass(20);
  expect(player.opened).toEqual([
    [0, "a"],
    [0, "b"],
  ]);
});

it("follows a stream that moves while it plays, and stays where it knows no other address", async () => {
  const { player } = play({ askForAddress: async () => "b" });
  player.events.emit("playing");
  player.events.emit("gone");
  await pass(0.1);
  // Now "b" is the current address, so the next "gone" gets the same answer and opens nothing.
  player.events.emit("playing");
  player.events.emit("gone");
  await pass(20);
  expect(player.opened.map(([, address]) => address)).toEqual(["a", "b"]);
});

it("keeps the picture during a quick retry, says when that doesn't help, and gives up with a word", async () => {
  const { player, stream } = play();
  player.events.emit("playing");
  player.answer = "failed";
  player.events.emit("failed");
  await pass(0.9);
  expect([stream.state, player.opened.length]).toEqual(["playing", 1]);
  await pass(0.2);
  expect([stream.state, player.opened.length]).toEqual(["loading", 2]);
  // The tries at 4 and 7 seconds fail as well, which makes three in the reloading stage, one more
  // than triesBeforeNetworkTip.
  await pass(6);
  expect(stream.showsNetworkTip).toBe(true);
  player.events.emit("playing");
  expect(stream.showsNetworkTip).toBe(false);
  // The stream played for less than provenMs, so the count goes on: this is failure 4 of
  // reloading, and the tip returns at once.
  player.events.emit("failed");
  expect(stream.showsNetworkTip).toBe(true);
  stream.dismissNetworkTip();
  await pass(3);
  expect([stream.state, stream.showsNetworkTip]).toEqual(["loading", false]);
  await pass(3);
  expect([stream.state, player.opened.length]).toEqual(["leave", 6]);
});

it("lets a slow first picture come, and says why it takes so long", async () => {
  const { player, stream } = play();
  player.events.emit("playing");
  player.events.emit("failed");
  await pass(12);
  expect([stream.state, player.opened.length]).toEqual(["loading", 2]);
  player.events.emit("playing");
  expect(stream.state).toBe("playing");
  player.events.emit("failed");
  // The next try starts after 3 seconds and gets 12 for its first frame, 15 together. That timeout
  // counts as slow, so the tip needs no third failure.
  await pass(15);
  expect(stream.showsNetworkTip).toBe(true); // it is the line's fault
});

it("doesn't show the last seconds of a stream again that brings nothing new", async () => {
  const { player, stream } = play();
  player.events.emit("playing");
  player.events.emit("waiting");
  player.newsAt = 120;
  await pass(2);
  expect(stream.state).toBe("playing");
  await pass(2);
  expect(stream.state).toBe("loading");
  // The standstill fails at 6 seconds. The checks at 7, 10, 13, 16, 19 and 22 find no news, which
  // counts as a failure without opening anything; then one follows every 5 seconds, and 122 is the
  // first after the news.
  await pass(110);
  expect([stream.state, player.opened.length]).toEqual(["leave", 1]);
  player.answer = "playing";
  await pass(12);
  expect([stream.state, player.opened.length]).toEqual(["playing", 2]);
});

it("waits for the network, and starts over when it is back", async () => {
  const { player, stream } = play({ askForAddress: async () => "b" });
  player.events.emit("playing");
  setNetwork(false);
  expect(stream.state).toBe("playing"); // from what has been loaded
  player.events.emit("waiting");
  // The retry due at 7 seconds returns because the phone is offline and sets no new timer; only
  // the network's return starts another.
  await pass(60);
  expect([stream.state, player.opened.length]).toEqual(["networkDisconnected", 1]);
  setNetwork(true);
  expect(stream.state).toBe("loading");
  await pass(0.5);
  expect(player.opened.at(-1)).toEqual([60.5, "b"]);
});

it("stays paused when the headphones are pulled out, until the user starts it", async () => {
  const { player, stream } = play();
  player.events.emit("playing");
  player.events.emit("paused");
  await pass(60);
  setNetwork(false);
  setNetwork(true);
  player.events.emit("failed"); // what it had left has become too old
  await pass(60);
  expect([stream.isPaused, stream.state, player.opened.length]).toEqual([true, "unknown", 1]);
  stream.start("a");
  player.events.emit("playing");
  expect([stream.isPaused, stream.state, player.opened.length]).toEqual([false, "playing", 2]);
});

it("ends with the stream, and nothing that was under way opens it again", async () => {
  let answer = (_address: string) => {};
  const { player, stream } = play({
    askForAddress: () => new Promise((resolve) => (answer = resolve)),
  });
  player.events.emit("playing");
  player.events.emit("ended");
  expect([stream.state, stream.hasEnded]).toEqual(["leave", true]);
  // The fallback's retry is due at 5 seconds and now waits for an address. Stopping cancels it, so
  // the late "b" is dropped.
  await pass(5);
  stream.stop();
  answer("b");
  await pass(60);
  expect([stream.state, player.opened.length]).toEqual(["unknown", 1]);
});
