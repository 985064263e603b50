import { act, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { fakeBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { openController } from "../../kit/testing/open_controller.ts";
import { LiveEndedPage } from "./live_ended_page.tsx";
import { LivePageController } from "./live_page_controller.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";

const { stack } = AppRouter;

beforeEach(() => {
  vi.useFakeTimers();
  fakeBackend({});
});
afterEach(() => {
  vi.useRealTimers();
});

test("only who looks at the end of a room is led to the next", async () => {
  const openLiveRoom = vi.fn();
  AppRouter.use({ openLiveRoom });
  const over = LiveRoomDetailModel.fromJson({ liveId: 5, status: 2, nextRoomId: 6 });
  const live = openController(new LivePageController(over, { fromMatch: false }));
  const { unmount } = renderPage(<LiveEndedPage live={live} />);
  const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));

  act(() => live.setSeen(true));
  await pass(3);
  screen.getByText("2秒后跳转至下一直播间");
  act(() => void stack.push({ name: "/expert", kind: "page", transitionMs: 0, render: () => null }));
  await pass(60);
  act(() => stack.pop());
  await pass(4);
  screen.getByText("1秒后跳转至下一直播间");
  expect(openLiveRoom).not.toHaveBeenCalled();
  await pass(1);
  expect(openLiveRoom.mock.calls).toMatchObject([[{ liveId: 6 }]]);
  act(() => live.setSeen(false));
  unmount();
});
