/*
 * Checks the head of a live room in a rendered page: which count of fans it shows, and when going
 * back first asks the user to follow the host. Replies come from `fakeBackend` and time from a
 * fake clock, so a visit of five minutes takes none. The second test pushes the header as a route
 * of its own, because going back closes the route it stands in.
 */
import { act, fireEvent, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { openController } from "../../kit/testing/open_controller.ts";
import { LivePageController } from "./live_page_controller.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";
import { LiveRoomHeaderView } from "./live_room_header.tsx";

const { stack } = AppRouter;
/**
 * Wrapped in `act`, so that React has rendered what the timers and replies changed before the next
 * check.
 */
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

test("the newer of two counts of the host's fans shows", async () => {
  // Read anew at each request, so assigning to it changes the next reply.
  let profile = { userName: "老陈", fansCnt: 10 };
  fakeBackend({
    "/user/app-user-home/userInfo": () => accept(profile),
    "/plan/app-live/roomInstant": () => accept({ status: 1, fansCnt: 20 }),
  });
  const room = LiveRoomDetailModel.fromJson({ liveId: 5, status: 1, watch: 1, url: "a", expertId: "e" });
  const live = openController(new LivePageController(room, { fromMatch: false }));
  const { unmount } = renderPage(<LiveRoomHeaderView live={live} />);
  screen.getByText("粉丝"); // nobody knows yet how many
  await pass(0);
  screen.getByText("粉丝 10");
  // The room is being watched and has an address, so this asks `roomInstant`, which brings the 20.
  act(() => live.room.keepUp());
  await pass(0);
  screen.getByText("粉丝 20");
  profile = { ...profile, fansCnt: 21 };
  // The header reads the count from `live.room.fansCnt` alone, so loading the profile has to write
  // there as well.
  await act(() => live.expert.load());
  screen.getByText("粉丝 21");
  unmount();
});

// The limit is five whole minutes: 299 seconds round down to 4, 300 make 5.
test.each([
  ["leaves at once after a short visit", 299, 0, []],
  ["is asked to follow the host after a long one", 300, 0, ["退出直播间"]],
  ["isn't asked when he does so already", 300, 1, []],
])("who goes back %s", async (_, seconds, isFocus, questions) => {
  fakeBackend({ "/user/app-user-home/userInfo": () => accept({ userName: "老陈", isFocus }) });
  const room = LiveRoomDetailModel.fromJson({ liveId: 5, status: 1, watch: 1, expertId: "e" });
  const live = openController(new LivePageController(room, { fromMatch: false }));
  const { unmount } = renderPage();
  const render = () => <LiveRoomHeaderView live={live} />;
  act(() => void stack.push({ name: "/room", kind: "page", transitionMs: 0, render }));
  await pass(seconds);
  fireEvent.click(screen.getByRole("button", { name: "返回" }));
  await pass(0);
  // `queryAllByText` gives an empty list when there is no dialog, so one check serves all three
  // rows.
  expect(screen.queryAllByText("退出直播间").map(({ textContent }) => textContent)).toEqual(questions);
  if (questions.length > 0) fireEvent.click(screen.getByRole("button", { name: "直接退出" }));
  await pass(1);
  // Whoever declines to follow leaves all the same: the page below is on top again.
  expect(stack.top?.name).toBe("/page");
  unmount();
});
