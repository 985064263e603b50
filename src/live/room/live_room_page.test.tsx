/*
 * Drives the whole live room page against a fake backend, a fake video and fake time, and checks
 * what the viewer sees. `startBefore` has to run first, since it sets up the clock, the replies
 * and the player; then `enter` pushes the page, `hear` plays a socket message and `pass` lets time
 * go by. The tests follow a room through a host's short and long absence, a trip to the small
 * window, and a free trial that waits for the broadcast.
 */
import { act, fireEvent, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { Container } from "../../kit/container.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { LiveOverlayManager } from "../player/live_overlay_manager.ts";
import { LivePlayerController } from "../player/live_player_controller.ts";
import { FakeStreamPlayer } from "../testing/fake_stream_player.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";
import { LiveRoomPage } from "./live_room_page.tsx";
import { SeverChatMessageType } from "./room_message.ts";

const { stack } = AppRouter;
const { start, stop, luckyBag } = SeverChatMessageType;
/**
 * The async form also lets promises settle between the timers, so a reply that sets a new timer is
 * dealt with in the same call.
 */
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
const hear = (data: object) => act(async () => AppSocketClient.receive({ type: 2, tag: "5", data }));
const tap = (name: string) => fireEvent.click(screen.getByRole("button", { name }));

/** The way into a room of which the server says this. */
function startBefore(detail: object, replies: Parameters<typeof fakeBackend>[0] = {}) {
  // Comes before the page is rendered, so that the timers the page sets are fake ones that `pass`
  // can move.
  vi.useFakeTimers();
  // The detail is copied at each request, so a test can change the object later and the next reply
  // shows it. `replies` come last and can replace this answer.
  fakeBackend({ "/plan/app-live/room": () => accept({ ...detail }), ...replies });
  const video = new FakeStreamPlayer();
  video.answer = "playing";
  Container.put(LivePlayerController, new LivePlayerController(video));
  const { unmount } = renderPage();
  // Built once, so whoever enters again brings the detail from the beginning, however the room has
  // changed since.
  const room = LiveRoomDetailModel.fromJson(detail);
  const render = () => <LiveRoomPage room={room} fromMatch={false} />;
  // `void` drops what `push` returns, so `act` stays synchronous and has nothing to wait for.
  const enter = () =>
    act(() => void stack.push({ name: liveRoomPath, kind: "page", transitionMs: 0, render }));
  return { enter, unmount };
}

test("who comes back to a room, or whose host does, finds it as it was", async () => {
  const detail = { liveId: 5, status: 1, watch: 1, url: "a" };
  const { enter, unmount } = startBefore(detail, {
    "/plan/app-live/chatInfo": () => accept({}),
    "/plan/app-live/tipList": () => accept([{ id: 1, message: "今晚看点" }]),
    "/plan/app-live/shopListByLabel": () => accept({ 新: [{ id: 1, goodsType: 1, plan: { planId: 1 } }] }),
    "/plan/app-live/bagInfo": () => accept({ id: 3, bagType: 1, status: 1, prizeSecond: 90, prizeType: 1 }),
  });
  enter();
  await pass(1);
  tap("关闭提示");
  tap("关闭商品");
  await hear({ type: luckyBag, message: JSON.stringify({ id: 3, roomId: 5, status: 1 }) });
  await pass(1);
  tap("说一说");
  fireEvent.change(screen.getByRole("textbox"), { target: { value: "主播别走" } });
  // `getByRole` throws when nothing fits, so the first line is a check too: the bag is there, and
  // what was closed stays closed.
  const seesAll = () => {
    screen.getByRole("button", { name: /^福袋/ });
    expect(screen.queryByRole("button", { name: /^关闭(提示|商品)$/ })).toBeNull();
  };

  // One second away is short enough: the layout stays mounted, and the open text field keeps its
  // draft.
  await hear({ type: stop, status: 2 });
  screen.getByText("加关注");
  await pass(1);
  await hear({ type: start, status: 2 });
  seesAll();
  expect(screen.getByRole<HTMLInputElement>("textbox").value).toBe("主播别走");

  await hear({ type: stop, status: 2 });
  // Now the phase becomes "ended" and the layout is taken down with its text field. The draft has
  // to outlive it, and later shows as the name of a button.
  await pass(3);
  expect(screen.queryByRole("textbox")).toBeNull();
  await hear({ type: start, status: 2 });
  await pass(1);
  seesAll();
  screen.getByRole("button", { name: "主播别走" });

  await act(async () => stack.pop());
  expect(Container.find(LiveOverlayManager).owner.place).toBe("floatingWindow");
  enter();
  await pass(1);
  seesAll();
  screen.getByRole("button", { name: "主播别走" });
  unmount();
});

test("a free trial can be read of before its room begins, and runs from then on", async () => {
  const trial = { watch: 2, price: 18, freeMinute: 5, freeRemainSecond: 300 };
  const detail = { liveId: 5, status: 0, slogan: "今晚见", url: "", ...trial };
  const { enter, unmount } = startBefore(detail);
  enter();
  // The trial stands still while the room waits: three seconds later it still has its 300 seconds,
  // 05:00.
  await pass(3);
  screen.getByText("免费试看5分钟 05:00");
  screen.getByText("今晚见");
  expect(screen.queryByText("支付后可观看本场直播")).toBeNull();
  // Only the backend's next answer has this; the model that the page was opened with still says
  // status 0.
  Object.assign(detail, { status: 1, url: "a" });
  await hear({ type: start, status: 2 });
  await pass(3);
  // 300 seconds less the 3 since the start are 297, which is 04:57.
  screen.getByText("免费试看5分钟 04:57");
  expect(screen.queryByText("今晚见")).toBeNull();
  unmount();
});
