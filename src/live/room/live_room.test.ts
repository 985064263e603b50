/*
 * Plays a live room through its phases with a fake clock and a backend that replies when the test
 * tells it to. Each test opens a `LiveRoom` with `enter`, then mixes socket messages from `hear`,
 * time from `pass` and replies from `answer`, and checks the phase after each step. The order of
 * these steps is the point: a reply may come after the event that makes it stale, or get lost,
 * which is a reply of null. `calls` holds the requests that still wait for a reply, so an empty
 * list means that nothing was asked.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { LiveRoom } from "./live_room.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";

/**
 * The smallest description of a free room that can be watched and has a stream. Tests spread it
 * and override what they are about.
 */
const onAir = { liveId: 5, status: 1, watch: 1, url: "a" };
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000);
/**
 * `tag` arrives as the room's id, which the room compares as text with its own `liveId`; the
 * default matches the 5 in `onAir`.
 */
const hear = (type: number, tag = "5") =>
  AppSocketClient.receive({ type: 2, tag, data: { type, status: 2 } });
const [stop, start] = [0, 4];

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

function enter(detail: object) {
  const backend = slowBackend();
  const room = openController(new LiveRoom(LiveRoomDetailModel.fromJson({ ...onAir, ...detail })));
  return { room, ...backend };
}

test("a host who comes back at once interrupts nothing", async () => {
  const { room, calls, answer } = enter({});
  hear(stop, "6"); // another room
  expect(room.isOver).toBe(false);
  hear(stop);
  // Just short of the 2 seconds after which a stop counts, so the room is "ending" and still shows
  // its picture.
  await pass(1.9);
  expect([room.isOver, room.shouldPlayStream]).toEqual([true, true]);
  hear(start);
  expect([room.isOver, room.shouldPlayStream]).toEqual([false, true]);
  await answer("room", onAir);
  expect(room.phase).toBe("watching");
  // Goes well past those 2 seconds: the return must have cleared the timer that would have ended
  // the room.
  await pass(5);
  expect(room.phase).toBe("watching");
  expect(calls.map(({ path }) => path)).toEqual([]);
});

test("a room that is over doesn't begin again because the server still describes it as it was", async () => {
  const { room, answer } = enter({});
  // Asked before the stop, which cancels it. Its caller gets null, and the late reply changes
  // nothing.
  const reload = room.reload();
  hear(stop);
  await answer("room", onAir);
  expect(await reload).toBe(null);
  await pass(2);
  // The details are taken, hence `nextRoomId`, but "on air" so soon after the end doesn't reopen
  // the room.
  await answer("room", { ...onAir, nextRoomId: 6 });
  expect([room.phase, room.detail.nextRoomId]).toEqual(["ended", 6]);
  // Much later it is true: the word that the host is back got lost.
  await pass(60);
  // The same reply now counts, because it was asked for a minute after the phase began.
  void room.reload();
  await answer("room", onAir);
  expect(room.phase).toBe("watching");
});

test("what has begun opens as soon as the server knows it", async () => {
  const { room, answer } = enter({ status: 0 });
  expect(room.phase).toBe("waiting");
  hear(start);
  // The server lags behind the socket message. The room stays "beginning" and asks again after 2
  // seconds, then after 4 once a reply is lost.
  await answer("room", { ...onAir, status: 0 });
  expect(room.phase).toBe("beginning");
  await pass(2);
  await answer("room", null);
  await pass(4);
  await answer("room", { ...onAir, url: "" });
  expect([room.phase, room.isConnecting]).toEqual(["watching", true]);
  // Reaching "watching" set the count of tries back to 0, so the wait for the address is 2 seconds
  // again and not 6.
  await pass(2);
  await answer("room", onAir);
  expect([room.phase, room.isConnecting]).toEqual(["watching", false]);
});

test("a room on air whose stream has no address yet asks for it, less and less often", async () => {
  const { room, calls, answer } = enter({ url: "" });
  room.setWatched("page", true);
  const waits: number[] = [];
  // `start` is taken anew in each turn, so a wait runs from the last reply to the next request, in
  // whole seconds.
  for (let start = Date.now(); waits.length < 6; start = Date.now()) {
    while (calls.length === 0) await pass(1);
    waits.push((Date.now() - start) / 1_000);
    await answer("room", { ...onAir, url: "" });
    expect([room.phase, room.isConnecting]).toEqual(["watching", true]);
  }
  // The four retries end at 2 + 4 + 6 + 8 = 20 seconds. The regular request at 30 therefore comes
  // 10 later, and the one after it 30 later.
  expect(waits).toEqual([2, 4, 6, 8, 10, 30]); // the last two come with what is asked every 30 s anyway
  await pass(30);
  await answer("room", onAir);
  expect([room.playUrl, room.isConnecting]).toEqual(["a", false]);
  await pass(29);
  expect(calls).toEqual([]);
  room.setWatched("page", false);
});

test("a free trial ends in its time, whatever the server is asked meanwhile", async () => {
  const { room, answer } = enter({ watch: 2, freeRemainSecond: 60, price: 18 });
  expect(room.trialEnd - Date.now()).toBe(60_000);
  room.setWatched("page", true);
  await pass(31);
  // With a known end the regular request is the light one, which updates `hot` and leaves the
  // trial's timer alone: 31 + 29 seconds make the full 60.
  await answer("roomInstant", { status: 1, hot: 7 });
  expect([room.phase, room.detail.hot]).toEqual(["trial", 7]);
  await pass(29);
  expect(room.phase).toBe("wall");
  room.setWatched("page", false);
});

test("a free trial without a time goes on until the server ends it", async () => {
  const { room, answer } = enter({ watch: 2, price: 18 });
  room.setWatched("page", true);
  await pass(30);
  // With `trialEnd` at 0 the room asks for its whole description instead, since `watch` is what
  // can end such a trial.
  await answer("room", { ...onAir, watch: 2, price: 18 });
  expect(room.phase).toBe("trial");
  await pass(30);
  await answer("room", { ...onAir, watch: 3, price: 18 });
  expect(room.phase).toBe("wall");
  room.setWatched("page", false);
});

test("who has paid isn't asked again while the room has yet to open", async () => {
  const { room, answer } = enter({ watch: 3, price: 18 });
  expect(room.phase).toBe("wall");
  room.openPaid();
  // The wait grows by 2 seconds up to 8 and stays there. Unlike a missing address, an "opening"
  // room is asked about without a limit on tries.
  for (const seconds of [2, 4, 6, 8, 8]) {
    await answer("room", { ...onAir, watch: 3, price: 18 });
    expect(room.phase).toBe("opening");
    await pass(seconds);
  }
  await answer("room", onAir);
  expect(room.phase).toBe("watching");
});

test("what one user may see stays open to no other because a request got lost", async () => {
  const { room, answer } = enter({ price: 18 });
  Session.changes.emit();
  // A lost reply describes nothing, so the new user's rights are still open and the room asks
  // again 2 seconds later.
  await answer("room", null);
  await pass(2);
  await answer("room", { ...onAir, watch: 3, price: 18 });
  expect(room.phase).toBe("wall");
});
