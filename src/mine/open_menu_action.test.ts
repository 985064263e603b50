/*
 * Checks what openMenuAction does with the different kinds of menu row: share, open a web address
 * or a page of the app, or do nothing. Navigation, the share sheet, sign-in and the loading of the
 * user's record are all replaced, and the tests read the last call to AppRouter.push.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../account/user_models.ts";
import { UserService } from "../account/user_service.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { ShareSheet } from "../media/share/share_sheet.tsx";
import { openMenuAction } from "./open_menu_action.ts";

/**
 * One instance for all tests: loadUserInfo is replaced on this very object, so it must also be the
 * one in the container.
 */
const users = new UserService();
const opened = () => vi.mocked(AppRouter.push).mock.lastCall;

beforeEach(() => {
  Container.put(UserService, users);
  users.user = null;
  vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  vi.spyOn(ShareSheet, "show").mockResolvedValue();
  vi.spyOn(Session, "ensureLoggedIn").mockResolvedValue(true);
  // The record of a user of type 2, who may publish plans.
  vi.spyOn(users, "loadUserInfo").mockImplementation(async () => UserInfoModel.create({ id: "7", type: 2 }));
});

test("a row of the menu shares, or opens its page", async () => {
  const row = { type: "", title: "加入", path: "https://a.com", needLogin: false };
  await openMenuAction({ ...row, type: "share" });
  expect([vi.mocked(ShareSheet.show).mock.calls.length, opened()]).toEqual([1, undefined]);
  await openMenuAction(row);
  expect(opened()).toEqual(["https://a.com", {}, { parameters: { title: "加入" } }]);
  // A path may also be JSON that names a page and its arguments.
  await openMenuAction({ ...row, path: '{"path":"/expert/detail","arguments":{"expertId":7}}' });
  expect(opened()?.slice(0, 2)).toEqual(["/expert/detail", { expertId: 7 }]);
  await openMenuAction({ ...row, type: "join", needLogin: true });
  expect(opened()?.[0]).toMatch(/\/\?token=TOKEN&appLogin=app$/); // who publishes plans has joined
  // Even for such a user, a join row that points to a page of the app keeps its own path.
  await openMenuAction({ ...row, type: "join", path: "/my/focus", needLogin: true });
  expect(opened()?.[0]).toBe("/my/focus");

  // Forgets the earlier calls, or opened() would still return the last of them.
  vi.mocked(AppRouter.push).mockClear();
  vi.mocked(Session.ensureLoggedIn).mockResolvedValue(false);
  await openMenuAction({ ...row, needLogin: true });
  expect(opened()).toBeUndefined();
});

test("only who may publish plans is waited for, and opens nothing over what the user does since", async () => {
  const row = { type: "", title: "订单", path: "/my/order", needLogin: true };
  // This promise never settles. If an ordinary row waited for the record, the test would hang here
  // until it timed out.
  vi.mocked(users.loadUserInfo).mockImplementation(() => new Promise(() => {}));
  await openMenuAction(row);
  expect(opened()?.[0]).toBe("/my/order");

  vi.mocked(AppRouter.push).mockClear();
  vi.mocked(users.loadUserInfo).mockImplementation(async () => {
    // Goes to the stack directly and not through the replaced AppRouter.push, so the page on top
    // changes while opened() stays undefined unless the row itself opens something.
    AppRouter.stack.push({ name: "/elsewhere", kind: "page", render: () => null });
    return null;
  });
  await openMenuAction({ ...row, type: "join", path: "https://a.com" });
  expect(opened()).toBeUndefined();
});
