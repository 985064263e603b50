/*
 * Plays whole visits to a live room: page, small window, sound and chat, with fake stream players,
 * a fake backend and fake timers. startVisit gives `take`, which does one named step, lets what it
 * set off settle, and sums up the outcome as a phase, the place of the picture and whether it is
 * heard. `enter` has to be the first step, since the others look at the controller it sets. Each
 * test ends with `leave`, so that nothing of its visit goes on into the next.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { ViewOwnedControllerRegistry } from "../../kit/view_owned_registry.ts";
import { OverlayPermission } from "../../platform/overlay_permission.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { LiveAudioService } from "../player/live_audio_service.ts";
import { LiveOverlayManager } from "../player/live_overlay_manager.ts";
import { LivePlayerController } from "../player/live_player_controller.ts";
import { FakeStreamPlayer } from "../testing/fake_stream_player.ts";
import { LivePageController } from "./live_page_controller.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";

const { stack } = AppRouter;
const user = "7";
/**
 * The async variant also lets promises settle, so pass(0) finishes pending replies without moving
 * the clock.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000);

beforeEach(async () => {
  // Comes first, so that timers set while the storage and the pages start are fake ones too.
  vi.useFakeTimers();
  vi.spyOn(OverlayPermission, "has").mockResolvedValue(true);
  Object.assign(Session, { token: "t", userId: user });
  await StorageService.open();
  startWithEmptyPages();
});
afterEach(() => {
  vi.useRealTimers();
});

/** Somebody who goes in and out of a room, as its page would let him. */
function startVisit(replies: Parameters<typeof fakeBackend>[0] = {}) {
  // Tests and steps change this object to change what the server says. Replies are copies, so a
  // room that was already received stays as it was until it is asked for again.
  const detail = { liveId: 5, status: 1, watch: 1, url: "a", freeRemainSecond: 0 };
  fakeBackend({ "/plan/app-live/room": () => accept({ ...detail }), ...replies });
  const video = new FakeStreamPlayer();
  video.answer = "playing";
  openController(new LivePlayerController(video), LivePlayerController);
  openController(new LiveAudioService(() => new FakeStreamPlayer()), LiveAudioService);
  const manager = openController(new LiveOverlayManager());
  let live: LivePageController;

  // The tag is the live id as text, the same "5" under which the controller is registered.
  const hear = (type: number) =>
    AppSocketClient.receive({ type: 2, tag: "5", data: { type, status: 2, userId: user } });
  const steps = {
    enter() {
      const room = LiveRoomDetailModel.fromJson({ ...detail });
      const page = stack.push({ name: liveRoomPath, kind: "page", render: () => null, arguments: room });
      const args = { fromMatch: false };
      // The controller is looked up by live id and not made outright, because a visit can outlast
      // its page in the small window.
      live = ViewOwnedControllerRegistry.lookup(
        LivePageController,
        "5",
        () => new LivePageController(room, args),
      );
      // Paired with the release below. Releasing alone doesn't end the visit: after `back` the
      // room is still watching in the small window, and it is gone only once that is closed.
      ViewOwnedControllerRegistry.hold(live);
      const onClosed = live.enter(room, args);
      const opening = manager.openPage(live.room);
      // Runs whenever the page goes, by `back` or because the controller closed it. Nobody awaits
      // it; the pass(0) in `take` gives it time to run.
      void page.result.then(() => {
        onClosed();
        opening.dispose();
        ViewOwnedControllerRegistry.release(live);
      });
    },
    read: () => stack.push({ name: "/expert/detail", kind: "page", render: () => null }),
    back: () => stack.pop(),
    closeWindow: () => manager.send("windowClosed"),
    // The message makes a watched room `ending`; only after two seconds without a new start is it
    // `ended`. The status changes first, so that a request in between already hears of the end.
    async stop() {
      detail.status = 2;
      hear(0);
      await pass(2);
    },
    // An ended room becomes `beginning` and asks the server, which must by then say that it is on
    // air for the room to be `watching`.
    start() {
      detail.status = 1;
      hear(4);
    },
    block: () => hear(10),
    wait: () => pass(10),
  };
  const take = async (step: keyof typeof steps) => {
    await steps[step]();
    await pass(0);
    // A closed controller is reported as gone, whatever phase or picture was left.
    return live.isClosed
      ? "gone"
      : `${live.room.phase} ${manager.owner.place} ${video.isOpen ? "heard" : "silent"}`;
  };
  // Whether the page is seen is told apart from the steps, since no view is rendered here that
  // would report it.
  return { take, detail, video, seeRoom: (isSeen: boolean) => live.setSeen(isSeen) };
}

type Step = Parameters<ReturnType<typeof startVisit>["take"]>[0];

// One expected state for each step. In the row with the ended room, the small window stays at
// first, silent. Reading on from the ended page leaves the picture to nobody, and a new start
// alone doesn't bring it back: it is heard again only on the page.
test.each<[string, Step[], string[]]>([
  [
    "reads something else and comes back",
    ["enter", "read", "back"],
    ["watching page heard", "watching floatingWindow heard", "watching page heard"],
  ],
  [
    "leaves to the small window, opens the room anew, and leaves it for good",
    ["enter", "back", "enter", "back", "closeWindow"],
    [
      "watching page heard",
      "watching floatingWindow heard",
      "watching page heard",
      "watching floatingWindow heard",
      "gone",
    ],
  ],
  [
    "comes back to a room that has ended meanwhile, and to one that has begun again",
    ["enter", "read", "stop", "back", "read", "start", "back"],
    [
      "watching page heard",
      "watching floatingWindow heard",
      "ended floatingWindow silent",
      "ended page silent",
      "ended nobody silent",
      "watching nobody silent",
      "watching page heard",
    ],
  ],
  [
    "is thrown out while he reads, which he can go on doing",
    ["enter", "read", "block", "wait"],
    ["watching page heard", "watching floatingWindow heard", "gone", "gone"],
  ],
])("somebody %s", async (_, steps, expected) => {
  const { take } = startVisit();
  const states: string[] = [];
  // One after another, since each step starts from the state the last one left.
  for (const step of steps) states.push(await take(step));
  expect(states).toEqual(expected);
  await leave(take);
});

/**
 * Closing the pages isn't enough, as the stream would move to the small window. The minute lets
 * timers that are still due run out before afterEach brings back the real ones.
 */
async function leave(take: (step: Step) => Promise<string>) {
  while (stack.routes.length > 1) stack.pop();
  await take("closeWindow");
  await pass(60);
}

test("the way to a purchase leads through the room only while its page is open", async () => {
  const { take } = startVisit();
  stack.push({ name: "/expert/detail", kind: "page", render: () => null });
  const ways: string[][] = [];
  for (const step of ["enter", "back", "enter"] as const) {
    await take(step);
    // Entries without an ipc, such as that of the expert's page below, are dropped, so an empty
    // list means that the room isn't on the way.
    ways.push(PageTrailService.entries.map(({ ipc }) => ipc).filter(Boolean));
  }
  expect(ways).toEqual([["5"], [], ["5"]]);
  await leave(take);
});

test("a free trial goes on in the small window, and ends there", async () => {
  const { take, detail } = startVisit();
  Object.assign(detail, { watch: 2, freeRemainSecond: 15 });
  expect([await take("enter"), await take("back")]).toEqual([
    "trial page heard",
    "trial floatingWindow heard",
  ]);
  // Set before the time is up, so that the server agrees when the room asks after the trial. Ten
  // seconds later the 15 aren't over; after the second wait, at 20, they are.
  detail.watch = 3;
  await take("wait");
  expect(await take("wait")).toBe("wall floatingWindow silent");
  await leave(take);
});

test("only who is refused has to leave the room", async () => {
  let join = unreachable;
  const { take } = startVisit({ "/plan/app-live/chatList": () => join });
  // The loop assigns the outer `join`, which the backend reads at each request. Neither a failed
  // connection nor a lost login sends anybody out.
  for (join of [unreachable, ApiResponse.failed(401, "登录已失效", "登录已失效")]) {
    expect(await take("enter")).toBe("watching page heard");
    await leave(take);
  }
  join = refuse("您已被拉黑") as typeof join;
  expect(await take("enter")).toBe("gone");
  // The controller has closed its page itself, and only the bottom one is left.
  expect(stack.routes).toHaveLength(1);
  await leave(take);
});

test("everybody hears once that somebody has come in, wherever he looks meanwhile", async () => {
  const join = vi.fn((_: unknown) => accept([]));
  const info = vi.fn(() => accept({}));
  const { take, seeRoom } = startVisit({ "/plan/app-live/chatList": join, "/plan/app-live/chatInfo": info });
  await take("enter");
  seeRoom(true);
  await take("read");
  seeRoom(false);
  await take("wait");
  await take("back");
  seeRoom(true);
  await pass(0);
  // One join for the whole visit, although the page was out of sight in between, while the chat's
  // info is asked for again on the return.
  expect([join.mock.calls.length, info.mock.calls.length]).toEqual([1, 2]);
  seeRoom(false);
  await leave(take);
});

test("a chat that is too much for the backend is asked for after pauses that grow", async () => {
  // Takes chance out of the pauses, so that the count below is the same in each run.
  vi.spyOn(Math, "random").mockReturnValue(0);
  const limited = vi.fn(() => ApiResponse.failed(429, ""));
  const { take } = startVisit({ "/plan/app-live/chatInfo": limited });
  await take("enter");
  await pass(60);
  // The request on entering is among the four.
  expect(limited).toHaveBeenCalledTimes(4);
  await leave(take);
});

test("who comes in before the websocket stands then asks what has been said, and whether the room is over", async () => {
  const join = vi.fn((_: unknown) => accept([]));
  const { take, detail } = startVisit({
    "/plan/app-live/chatList": join,
    "/plan/app-live/roomInstant": () => accept({ status: detail.status }),
  });
  await take("enter");
  expect(join).toHaveBeenCalledTimes(1);
  detail.status = 2;
  // No message tells of the end here. The connection makes the room join again, for what was said
  // before it stood, and ask for its status.
  AppSocketClient.connected.emit();
  await pass(0);
  expect(join).toHaveBeenCalledTimes(2);
  expect(await take("wait")).toBe("ended page silent");
  await leave(take);
  expect(join).toHaveBeenLastCalledWith({ id: 5, chatId: -1 }); // no longer counted among the viewers
});
