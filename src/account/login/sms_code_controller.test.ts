import { beforeEach, expect, test, vi } from "vitest";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { PageStack } from "../../kit/page_stack.ts";
import { closeOpenedControllers, openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { UserService } from "../user_service.ts";
import { SmsPurpose } from "./login_api.ts";
import { SmsCodeController, type SmsCodeRequest } from "./sms_code_controller.ts";

const sendPath = "/resource/rse-sms-do/sendCode";
const loginPath = "/user/usr-do/login";
const bindPath = "/user/usr-do/bindPhone";
const result = { userId: "7", token: "t", first: false, phone: "13800000001" };

const users = new UserService();
let replies: Record<string, (data: unknown) => ApiResponse<unknown> | Promise<ApiResponse<unknown>>>;
let calls: ReturnType<typeof fakeBackend>;
let phones = 0;

beforeEach(() => {
  vi.useFakeTimers();
  Container.put(UserService, users);
  vi.spyOn(users, "onLoggedIn").mockResolvedValue();
  vi.spyOn(users, "loadUserInfo").mockResolvedValue(null);
  vi.spyOn(Toasts, "show").mockReturnValue();
  replies = {
    [sendPath]: () => accept(),
    [loginPath]: () => accept(result),
    [bindPath]: () => accept(result),
  };
  calls = fakeBackend(replies);
  phones++;
});

/** A sheet over a page, for a phone that no other test uses. */
function openSheet(request: Partial<SmsCodeRequest> = {}) {
  const stack = new PageStack();
  stack.push({ name: "/login", kind: "page", render: () => null });
  const route = stack.push({ name: "", kind: "dialog", render: () => null });
  const phone = `1380000000${phones}`;
  const sheet = openController(
    new SmsCodeController({ phone, purpose: SmsPurpose.login, ...request }, route),
  );
  return { sheet, route, stack };
}

const callsTo = (path: string) => calls.filter(([called]) => called === path).length;
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

test("the next code waits for a minute that goes on in the background", async () => {
  const { sheet } = openSheet();
  await pass(0);
  expect([callsTo(sendPath), sheet.countdown, sheet.canResend]).toEqual([1, 59, false]);
  await pass(1);
  expect(sheet.countdown).toBe(58);
  vi.setSystemTime(Date.now() + 30_000); // while the timers sleep
  expect(sheet.countdown).toBe(28);
  await sheet.send();
  expect(callsTo(sendPath)).toBe(1);

  vi.setSystemTime(Date.now() - 3_600_000); // the user puts his clock right
  await pass(27);
  expect(sheet.countdown).toBe(1);
  await pass(1);
  expect(sheet.canResend).toBe(true);
  await Promise.all([sheet.send(), sheet.send()]);
  expect([callsTo(sendPath), sheet.countdown]).toEqual([2, 60]);
});

test("a sheet that is opened again goes on counting and sends no second code", async () => {
  openSheet();
  closeOpenedControllers(); // before the backend has answered
  await pass(20);
  const { sheet } = openSheet();
  await pass(0);
  expect([callsTo(sendPath), sheet.countdown]).toEqual([1, 39]);

  await sheet.enterCode("123456");
  closeOpenedControllers();
  openSheet();
  expect(callsTo(sendPath)).toBe(2); // the first one is used up
});

test("a code that can't be sent closes the sheet, and may be tried again at once", async () => {
  replies[sendPath] = () => unreachable;
  const { route } = openSheet();
  expect(await route.result).toBe(false);
  expect(Toasts.show).toHaveBeenCalledExactlyOnceWith("网络错误，请检查网络连接", undefined);
  openSheet();
  expect(callsTo(sendPath)).toBe(2);
});

test("a code that has come though the answer was lost signs in, and another one finds the boxes empty", async () => {
  let lose = (_: ApiResponse<unknown>) => {};
  replies[sendPath] = () =>
    new Promise((resolve) => {
      lose = resolve;
    });
  replies[loginPath] = () => refuse("验证码已过期，请重新获取");
  const { sheet, route } = openSheet();
  await sheet.enterCode("123456");
  lose(unreachable);
  await pass(0);
  expect([route.isOpen, sheet.canResend, sheet.codeInput]).toEqual([true, true, "123456"]);

  replies[sendPath] = () => accept();
  replies[loginPath] = () => accept(result);
  await sheet.send();
  expect(sheet.codeInput).toBe("");
  await sheet.enterCode("654321");
  expect(await route.result).toBe(true);
});

test("the sixth digit signs in, once, however the code comes", async () => {
  const { sheet, route, stack } = openSheet();
  await sheet.enterCode("验证码：123 45");
  expect(callsTo(loginPath)).toBe(0);

  replies[loginPath] = () => refuse("验证码错误，请重新输入");
  await sheet.enterCode("123450");
  expect([sheet.codeInput, route.isOpen]).toEqual(["123450", true]);

  let answer = (_: ApiResponse<unknown>) => {};
  replies[loginPath] = () =>
    new Promise((resolve) => {
      answer = resolve;
    });
  const entering = sheet.enterCode("123456");
  await sheet.enterCode("12345");
  await sheet.enterCode("123457");
  expect([callsTo(loginPath), sheet.codeInput]).toEqual([2, "123456"]);

  vi.mocked(users.onLoggedIn).mockImplementation(async () => {
    stack.back(); // too late to turn back
    await pass(60);
    await sheet.send(); // or to ask for another code
  });
  answer(accept(result));
  await entering;
  expect(await route.result).toBe(true);
  expect(users.onLoggedIn).toHaveBeenCalledExactlyOnceWith("t", "7");
  expect(callsTo(sendPath)).toBe(1);
});

test.each([
  ["typed behind", "1234507", 7, "7"],
  ["typed where the user has tapped", "1273450", 3, "7"],
  ["pasted behind", "123450123456", 12, "123456"],
  ["pasted behind once more", "123450123450", 12, "123450"],
  ["pasted in its place, with the message around it,", "验证码123456，5分钟内有效", 16, "123456"],
  ["left of it", "12345", 5, "12345"],
])("what is %s after a code has failed begins a new one", async (_, text, caret, code) => {
  replies[loginPath] = () => unreachable;
  const { sheet } = openSheet();
  await sheet.enterCode("123450");
  await sheet.enterCode(text, caret);
  expect([sheet.codeInput, callsTo(loginPath)]).toEqual([code, code.length === 6 ? 2 : 1]);
});

test("who leaves while the code is checked stays a visitor", async () => {
  const { sheet } = openSheet();
  await pass(0);
  const entering = sheet.enterCode("123456");
  closeOpenedControllers();
  await entering;
  expect(users.onLoggedIn).not.toHaveBeenCalled();
  openSheet();
  expect(callsTo(sendPath)).toBe(2); // the first code is used up all the same
});

test("a reply that comes when somebody else has signed in changes nothing", async () => {
  Session.token = "old";
  Session.userId = "7";
  const { sheet } = openSheet({ purpose: SmsPurpose.bindPhone });
  const entering = sheet.enterCode("123456");
  closeOpenedControllers();
  Session.token = "of another user";
  await entering;
  expect(users.onLoggedIn).not.toHaveBeenCalled();
});

test("binding a phone", async () => {
  const bind = async (userId?: string) => {
    const { sheet, route } = openSheet({ purpose: SmsPurpose.bindPhone, userId });
    await sheet.enterCode("123456");
    return route.isOpen ? "open" : route.result;
  };
  expect(await bind()).toBe("open");
  expect(Toasts.show).toHaveBeenCalledWith("用户ID不能为空", undefined);
  expect(callsTo(bindPath)).toBe(0);

  expect(await bind("7")).toBe(true);
  expect(calls.at(-1)).toEqual([bindPath, expect.objectContaining({ smsCode: "123456", userId: "7" })]);
  expect(users.onLoggedIn).toHaveBeenCalledWith("t", "7");

  Session.token = "old";
  Session.userId = "8";
  replies[bindPath] = () => accept();
  expect(await bind()).toBe(true);
  expect(calls.at(-1)).toEqual([bindPath, expect.objectContaining({ userId: "8" })]);
  expect(users.loadUserInfo).toHaveBeenCalledOnce(); // the account pages show the new phone
});
