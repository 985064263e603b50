import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { pause } from "../../kit/pause.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { AppState } from "../../platform/app_state.ts";
import { type VendorOutcome, VendorScreens } from "../../platform/vendor_screens.ts";
import { UserService } from "../user_service.ts";
import { LoginPageController, type LoginType } from "./login_page_controller.ts";

const weChatPath = "/user/app-auth/authLogin";
const oneKeyPath = "/user/usr-do/login";
const member = { userId: "7", token: "t", first: false, phone: "13800000001" };
const newcomer = { userId: "9", token: "", first: true, phone: "" };

const { stack } = AppRouter;
const users = new UserService();
/** How the vendors' screens end. */
const standIn = vi.fn<() => Promise<VendorOutcome>>();

beforeEach(() => {
  vi.useFakeTimers();
  startWithEmptyPages();
  Container.put(UserService, users);
  vi.spyOn(users, "onLoggedIn").mockResolvedValue();
  vi.spyOn(Toasts, "show").mockReturnValue();
  VendorScreens.standIn.fill(standIn.mockReset().mockResolvedValue("accepted"));
});

function openLogin({ agreed = true } = {}) {
  void AppRouter.push("/login");
  const route = stack.top!;
  const page = openController(new LoginPageController(route));
  page.setAgreed(agreed);
  return { page, route };
}

const settle = () => vi.advanceTimersByTimeAsync(0);

test("nobody signs in without agreeing; agreeing goes on with the same tap", async () => {
  const calls = fakeBackend({ [weChatPath]: () => accept(member) });
  const { page, route } = openLogin({ agreed: false });
  for (const [answer, expected] of [
    ["cancel", 0],
    ["confirm", 1],
  ] as const) {
    const tapping = page.login("weChat");
    await page.login("weChat");
    expect(stack.routes).toHaveLength(3); // one sheet for both taps
    stack.top!.close(answer);
    await tapping;
    expect([page.agreed, calls.length]).toEqual([expected === 1, expected]);
  }
  expect(await route.result).toBe(true);
  expect(users.onLoggedIn).toHaveBeenCalledExactlyOnceWith("t", "7");
});

test.each<[LoginType, VendorOutcome, string]>([
  ["weChat", "cancelled", "登录失败"],
  ["weChat", "failed", "该设备不支持微信登陆"],
  ["weChat", "unanswered", "登录失败"],
  ["verify", "cancelled", ""],
])("%s that is %s leaves the visitor on the login page", async (type, outcome, toast) => {
  const calls = fakeBackend({});
  standIn.mockResolvedValue(outcome);
  const { page, route } = openLogin();
  const tapping = page.login(type);
  await vi.advanceTimersByTimeAsync(2_000);
  await tapping;
  expect([calls.length, route.isTop, page.viewType]).toEqual([0, true, "none"]);
  expect(vi.mocked(Toasts.show).mock.lastCall?.[0] ?? "").toBe(toast);
});

test("who looks at another app meanwhile finds WeChat's question as he left it", async () => {
  fakeBackend({ [weChatPath]: () => accept(member) });
  standIn.mockImplementation(() => pause(10_000).then(() => "accepted"));
  const { page, route } = openLogin();
  const tapping = page.login("weChat");
  await settle();
  AppState.changes.emit("resumed");
  await vi.advanceTimersByTimeAsync(10_000);
  await tapping;
  expect(await route.result).toBe(true);
});

test("a WeChat account without a phone signs in by binding one", async () => {
  fakeBackend({ [weChatPath]: () => accept(newcomer) });
  const { page, route } = openLogin();
  for (const isBound of [false, true]) {
    const tapping = page.login("weChat");
    await settle();
    expect(stack.top).toMatchObject({ name: "/login/mobileBind", arguments: { userId: "9" } });
    stack.top!.close(isBound);
    await settle();
    expect(stack.top!.name).toBe(isBound ? "/my/bindExpertCode" : "/login");
    if (isBound) stack.pop();
    await tapping;
  }
  expect(await route.result).toBe(true);
  expect(users.onLoggedIn).not.toHaveBeenCalled(); // the binding has done that
});

test("the carrier's page is tried three times, then the phone form takes its place", async () => {
  fakeBackend({});
  standIn.mockResolvedValue("failed");
  const { page } = openLogin();
  const tapping = page.login("verify");
  await vi.advanceTimersByTimeAsync(299);
  expect(standIn).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(10_000);
  await tapping;
  expect(standIn).toHaveBeenCalledTimes(3);
  expect([page.viewType, page.agreed]).toEqual(["mobile", false]);
});

test("the carrier's token is used once; a newcomer is asked for the invite code afterwards", async () => {
  const replies: Record<string, () => ApiResponse<unknown>> = {
    [oneKeyPath]: () => refuse("授权已失效，请重试"),
  };
  const calls = fakeBackend(replies);
  const { page, route } = openLogin({ agreed: false });
  await page.login("verify");
  expect(route.isTop).toBe(true);

  replies[oneKeyPath] = () => accept({ ...member, first: true });
  await page.login("verify");
  expect(await route.result).toBe(true);
  const tokens = calls.map(([, data]) => (data as { tokenCode: string }).tokenCode);
  expect(new Set(tokens).size).toBe(2);
  expect(stack.top!.name).toBe("/main");
  await vi.advanceTimersByTimeAsync(500);
  expect(stack.top!.name).toBe("/my/bindExpertCode");
});
