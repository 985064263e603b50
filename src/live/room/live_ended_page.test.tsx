/*
 * Shows the end page of room 5 with a real controller and follows the countdown to room 6 on fake
 * timers. watchEnd sets up backend, opener, controller and page, and gives back a leave that
 * undoes the view. The opener is a mock, so being led on shows as a call and no room really opens.
 */
import { act, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { pause } from "../../kit/pause.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { enterLiveRoom } from "./enter_live_room.ts";
import { LiveEndedPage } from "./live_ended_page.tsx";
import { LivePageController } from "./live_page_controller.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";
import { type RoomScreen, RoomScreenContext } from "./room_screen.ts";

const { stack } = AppRouter;

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * Inside act, so that the state changes caused by timers and replies are rendered before the next
 * check.
 */
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));

/** Somebody sees the end of a room. */
function watchEnd(replies: Parameters<typeof fakeBackend>[0] = {}) {
  fakeBackend(replies);
  const openLiveRoom = vi.fn();
  AppRouter.use({ openLiveRoom });
  const over = LiveRoomDetailModel.fromJson({ liveId: 5, status: 2, nextRoomId: 6 });
  const live = openController(new LivePageController(over, { fromMatch: false }));
  const upright: RoomScreen = { isLying: false, areControlsShown: true, turnUpright: async () => {} };
  const { unmount } = renderPage(
    <RoomScreenContext value={upright}>
      <LiveEndedPage live={live} />
    </RoomScreenContext>,
  );
  // The countdown is for somebody who looks, so the page has to be marked as seen first.
  act(() => live.setSeen(true));
  const leave = () => {
    act(() => live.setSeen(false));
    unmount();
  };
  return { live, openLiveRoom, leave };
}

test("only who looks at the end of a room is led to the next", async () => {
  const { openLiveRoom, leave } = watchEnd();
  // The count starts at 5, so 2 are left after three seconds.
  await pass(3);
  screen.getByText("2秒后跳转至下一直播间");
  act(() => void stack.push({ name: "/expert", kind: "page", transitionMs: 0, render: () => null }));
  // A minute below another page leads nowhere. Back on top the count starts anew: after four
  // seconds 1 is left, whereas the old count would have run out after two.
  await pass(60);
  act(() => stack.pop());
  await pass(4);
  screen.getByText("1秒后跳转至下一直播间");
  expect(openLiveRoom).not.toHaveBeenCalled();
  await pass(1);
  expect(openLiveRoom.mock.calls).toMatchObject([[{ liveId: 6 }]]);
  leave();
});

test.each([
  ["the room is still over", false, 1],
  ["its host is back", true, 0],
])(
  "a room that the user has chosen before comes first; when it can't be had and %s",
  async (_, isBack, led) => {
    // Room 9 keeps its request open for seven seconds and then fails; other ids are answered with
    // room 5 on air.
    const replyTo = (id: number) =>
      id === 9 ? pause(7_000).then(() => unreachable) : accept({ liveId: 5, status: 1 });
    const { openLiveRoom, leave } = watchEnd({
      "/plan/app-live/room": async (data) => replyTo((data as { id: number }).id),
    });
    void enterLiveRoom({ liveId: 9 });
    // The five seconds are over, but room 9 is still on its way and holds the jump back.
    await pass(5);
    expect(openLiveRoom).not.toHaveBeenCalled();
    if (isBack) act(() => AppSocketClient.receive({ type: 2, tag: "5", data: { type: 4, status: 2 } }));
    // This makes seven seconds, when room 9 fails. Now the jump happens at once, unless the host
    // has come back.
    await pass(2);
    expect(openLiveRoom).toHaveBeenCalledTimes(led);
    leave();
  },
);

test("nobody is led away from what he has won", async () => {
  const bag = {
    id: 3,
    bagType: 1,
    status: 1,
    prizeSecond: 20,
    prizeType: 1,
    join: 1,
    prized: 0,
    received: 0,
  };
  // Copied for each reply, so that changing bag below reaches the page only with the next answer.
  const { live, openLiveRoom, leave } = watchEnd({ "/plan/app-live/bagInfo": () => accept({ ...bag }) });
  await act(() => live.bags.find(3).load());
  await pass(10);
  // From here on the server reports a win. Forty seconds pass in all, and the unclaimed prize
  // still keeps the user here.
  Object.assign(bag, { status: 2, prized: 1 });
  await pass(30);
  screen.getByRole("button", { name: "福袋 中奖啦" });
  expect(openLiveRoom).not.toHaveBeenCalled();
  // Once the prize is received and the bag loaded again, five more seconds lead on.
  bag.received = 1;
  await act(() => live.bags.find(3).load());
  await pass(5);
  expect(openLiveRoom).toHaveBeenCalledOnce();
  leave();
});
