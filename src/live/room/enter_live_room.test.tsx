/*
 * Runs enterLiveRoom against a fake backend and checks what ends up on the router's page stack.
 * Each test starts from startWithEmptyPages, because the stack and the newest choice in
 * enter_live_room.ts belong to their modules and outlive a single call. Where the order of replies
 * matters, slowBackend holds them until the test gives them out; elsewhere fakeBackend answers by
 * itself.
 */
import { act, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, slowBackend } from "../../core/testing/fake_backend.ts";
import { Toasts } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { FloatingLayer } from "../../ui/overlay/floating_layer.tsx";
import { enterLiveRoom, forgetChosenRoom } from "./enter_live_room.ts";

const on = (liveId: number, expertId: string) => ({ liveId, expertId, status: 1 });

// In the second row the expert's only room is the one asked for, so leadElsewhere declines and
// room 1 opens as usual. In the third his only room is 3, which opens instead of 1.
test.each([
  ["in several rooms", [on(1, "7"), on(2, "7")], { kind: "dialog" }],
  ["in one", [on(1, "7"), on(2, "8")], { name: liveRoomPath, arguments: { liveId: 1 } }],
  ["in another one", [on(2, "8"), on(3, "7")], { name: liveRoomPath, arguments: { liveId: 3 } }],
])("whoever wants to see an expert who is live %s", async (_, roomLivingList, expected) => {
  startWithEmptyPages();
  // leadElsewhere goes on through openLiveRoom, so the router must know the opener for the third
  // row to arrive.
  AppRouter.use({ openLiveRoom: enterLiveRoom });
  fakeBackend({
    "/plan/app-live/room": (data) => {
      const { id } = data as { id: number };
      // A room missing from the list counts as over: in the third row room 1 gets status 2, yet
      // the user is led to room 3 before that status is looked at.
      const status = roomLivingList.some(({ liveId }) => liveId === id) ? 1 : 2;
      return accept({ ...on(id, "7"), status, roomLivingList });
    },
  });
  await enterLiveRoom({ liveId: 1, expertId: "7", mayChoose: true });
  // The way to another room isn't awaited by enterLiveRoom, which by then has already returned
  // false.
  await vi.waitFor(() => expect(AppRouter.stack.top).toMatchObject(expected));
});

test("a room that is over says so instead of opening", async () => {
  startWithEmptyPages();
  fakeBackend({ "/plan/app-live/room": () => accept({ ...on(1, "7"), status: 2 }) });
  expect(await enterLiveRoom({ liveId: 1 })).toBe(false);
  expect([AppRouter.isMainPageFree, Toasts.current?.text]).toEqual([true, "本场直播已结束"]);
});

test("who picks another room while the first is on its way gets that one", async () => {
  startWithEmptyPages();
  vi.useFakeTimers();
  const { answer } = slowBackend();
  void enterLiveRoom({ liveId: 1 });
  void enterLiveRoom({ liveId: 2 });
  // Room 2 was chosen before this answer came, so isNewest() is false for room 1 and nothing opens
  // for it.
  await answer("room", on(1, "7"));
  await answer("room", on(2, "8"));
  vi.useRealTimers();
  expect(AppRouter.stack.routes.slice(1)).toMatchObject([{ name: liveRoomPath, arguments: { liveId: 2 } }]);
});

test("no sign of a load stays over an open room because its card was tapped twice", async () => {
  startWithEmptyPages();
  vi.useFakeTimers();
  render(<FloatingLayer />);
  const { calls } = slowBackend();
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  void enterLiveRoom({ liveId: 1 });
  await pass(200);
  // The second tap becomes the newest choice, and its loading sign takes the place of the first
  // one's in loadingSign.
  void enterLiveRoom({ liveId: 1 });
  await pass(400);
  screen.getByText("加载中");
  // Without an id the call returns before choices.run, so the load that is under way remains the
  // newest.
  expect(await enterLiveRoom({})).toBe(false); // a link that names none
  // The second tap is answered first: it opens the room and clears the sign. The late answer to
  // the first must then change nothing, which leaves two routes, the main page and the room.
  calls[1]!.answer(accept(on(1, "7")));
  await pass(1_000);
  expect([AppRouter.stack.top?.name, screen.queryByText("加载中")]).toEqual([liveRoomPath, null]);
  calls[0]!.answer(accept(on(1, "7")));
  await pass(0);
  vi.useRealTimers();
  expect(AppRouter.stack.routes).toHaveLength(2);
});

test("a room that is no longer wanted when it comes stays closed", async () => {
  startWithEmptyPages();
  vi.useFakeTimers();
  const { answer } = slowBackend();
  void enterLiveRoom({ liveId: 1 });
  // Cancelling doesn't stop the request; its answer still arrives, but finds itself no longer the
  // newest.
  forgetChosenRoom();
  await answer("room", on(1, "7"));
  vi.useRealTimers();
  expect(AppRouter.isMainPageFree).toBe(true);
});

test("a question of the app's own waits below the room that the user has tapped before it came", async () => {
  startWithEmptyPages();
  fakeBackend({ "/plan/app-live/room": (data) => accept(on((data as { id: number }).id, "7")) });
  await enterLiveRoom({ liveId: 1 });
  // Not awaited yet, so that the question is asked while room 2 is still on its way.
  const entering = enterLiveRoom({ liveId: 2 });
  const answered = vi.fn();
  void Unasked.run(() => askUser({ content: "订阅吗?" })).then(answered);
  expect([await entering, AppRouter.stack.top?.arguments]).toMatchObject([true, { liveId: 2 }]);
  AppRouter.stack.pop();
  // With the room gone the question is on top and still unanswered; only the confirming pop
  // settles it.
  expect([AppRouter.stack.top?.kind, answered.mock.calls]).toEqual(["dialog", []]);
  AppRouter.stack.pop("confirm");
  await vi.waitFor(() => expect(answered).toHaveBeenCalledWith(true));
});

test("a room that takes the place of another doesn't lead back to the match that lay above it", async () => {
  startWithEmptyPages();
  fakeBackend({ "/plan/app-live/room": (data) => accept(on((data as { id: number }).id, "7")) });
  await enterLiveRoom({ liveId: 1, fromMatch: 1 });
  expect(AppRouter.stack.top?.arguments).toMatchObject({ liveId: 1, fromMatch: true });
  void AppRouter.push("/competition/competitiondetail");
  // Room 1 is open, so showRoom closes the match's page above it, replaces the room and sets
  // fromMatch to false, although 1 was passed again.
  await enterLiveRoom({ liveId: 2, fromMatch: 1 });
  await vi.waitFor(() =>
    expect(AppRouter.stack.top?.arguments).toMatchObject({ liveId: 2, fromMatch: false }),
  );
});
