import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { SocketEventType } from "../../socket/socket_types.ts";
import { InAppNoticeOverlay } from "../notices/in_app_notice_overlay.tsx";
import { MessageCenterController } from "./message_center_controller.ts";
import { UserMessageListController } from "./user_message_list_controller.ts";

test("what was read stays read, whatever a reload brings, and what came since stays unread", async () => {
  vi.useFakeTimers();
  startWithEmptyPages();
  const { answer } = slowBackend();
  const controller = openController(new UserMessageListController(1));
  const unread = (id: number) => ({ id, read: 0, type1: 1, type2: 101 });
  await answer("list", [unread(3), unread(2), { id: 1 }]);
  const shown = () => controller.messages.rows.map(({ id, read }) => [id, read]);
  expect(shown()).toEqual([
    [3, 0],
    [2, 0],
    [1, 1],
  ]);

  const reloading = controller.messages.reload();
  controller.openMessage(controller.messages.rows[1]!);
  const clearing = controller.markAllRead();
  AppRouter.stack.pop("confirm");
  await answer("read", true);
  await answer("read", true);
  await clearing;
  await answer("list", [unread(4), unread(3), unread(2), { id: 1 }]);
  await reloading;
  expect(shown()).toEqual([
    [4, 0],
    [3, 1],
    [2, 1],
    [1, 1],
  ]);
});

test("older messages are those before the last one that has an id", async () => {
  vi.useFakeTimers();
  const { answer, calls } = slowBackend();
  const { messages } = openController(new UserMessageListController(1));
  await answer("list", [{ id: 8 }, { title1: "公告" }]);
  void messages.refresher.loadMore();
  await vi.advanceTimersByTimeAsync(0);
  expect(calls[0]?.data).toEqual({ maxId: 8, type1: 1 });
});

test("what a lost line has missed is loaded, and the centre counts anew what was read", async () => {
  vi.useFakeTimers();
  startWithEmptyPages();
  const { answer, calls } = slowBackend();
  const controller = openController(new UserMessageListController(1));
  await answer("list", [{ id: 1, read: 0, type1: 1, type2: 101 }]);
  AppSocketClient.connected.emit();
  await vi.advanceTimersByTimeAsync(2_000);
  await answer("list", [{ id: 2 }, { id: 1, read: 0, type1: 1, type2: 101 }]);
  expect(controller.messages.rows).toHaveLength(2);

  Session.token = "t";
  controller.openMessage(controller.messages.rows[1]!);
  await answer("read", null);
  await vi.advanceTimersByTimeAsync(10_000);
  await answer("read", true);
  await vi.advanceTimersByTimeAsync(500);
  expect(calls.map(({ path }) => path)).toContain("/info/app-user-msg/home");
});

test("who opens the list at once sees the news as soon as the backend has listed it", async () => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  Session.token = "t";
  Container.find(MessageCenterController);
  Container.find(InAppNoticeOverlay).isSilenced = true;
  AppSocketClient.receive({ type: SocketEventType.userCenterMessage, data: { id: 2, type1: 1 } });
  await vi.advanceTimersByTimeAsync(1_000);
  const controller = openController(new UserMessageListController(1));
  await answer("app-user-msg/list", [{ id: 1 }]);
  await vi.advanceTimersByTimeAsync(2_000);
  await answer("app-user-msg/list", [{ id: 2 }, { id: 1 }]);
  expect(controller.messages.rows).toHaveLength(2);
});

test("a message without an id marks no others read", async () => {
  vi.useFakeTimers();
  startWithEmptyPages();
  const { answer, calls } = slowBackend();
  const controller = openController(new UserMessageListController(1));
  await answer("list", [{ read: 0, type1: 1, type2: 101 }]);
  controller.openMessage(controller.messages.rows[0]!);
  await vi.advanceTimersByTimeAsync(0);
  expect(controller.messages.rows[0]!.read).toBe(1);
  expect(calls.filter(({ path }) => path.endsWith("/read"))).toEqual([]);
});

test("what the backend doesn't mark as read stays unread", async () => {
  vi.useFakeTimers();
  startWithEmptyPages();
  const { answer } = slowBackend();
  const controller = openController(new UserMessageListController(1));
  await answer("list", [{ id: 1, read: 0 }]);
  const clearing = controller.markAllRead();
  AppRouter.stack.pop("confirm");
  await answer("read", null);
  await clearing;
  expect(controller.messages.rows[0]!.read).toBe(0);
  await vi.runAllTimersAsync(); // the toast has gone
});
