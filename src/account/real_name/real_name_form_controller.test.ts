import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { UserInfoModel } from "../user_models.ts";
import { UserService } from "../user_service.ts";
import { RealNameFormController } from "./real_name_form_controller.ts";

const checkPath = "/user/app-auth/checkName";
const codePath = "/resource/rse-sms-do/sendCode";
const phone = "13800000001";
const { stack } = AppRouter;
const toast = () => vi.mocked(Toasts.show).mock.lastCall?.[0];

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Toasts, "show").mockReturnValue();
  startWithEmptyPages();
  void AppRouter.push("/my/realNameAuthentication");
});

const open = () => openController(new RealNameFormController(stack.top!));

test("the form is sent once, as it was entered, when it is complete", async () => {
  Session.token = "t";
  const users = Container.put(UserService, new UserService());
  users.user = UserInfoModel.fromJson({ id: "7" });
  let answer: ApiResponse<unknown> = refuse("验证码错误");
  const calls = fakeBackend({ [checkPath]: () => answer, "/user/usr-do/userInfo": () => accept() });
  const form = open();
  form.enter("name", "周建国");
  form.enter("idNumber", "11010119900307123x");
  await form.submitRealName();
  expect([toast(), calls]).toEqual(["请完整填写信息", []]);
  form.enter("smsCode", "123456");

  await form.submitRealName();
  expect([stack.routes.length, users.user.cardId]).toEqual([2, ""]);
  answer = accept();
  void AppRouter.push("/my/contact"); // something opens above while the server thinks
  await Promise.all([form.submitRealName(), form.submitRealName()]);
  const sent = [checkPath, { name: "周建国", cardNo: "11010119900307123x", smsCode: "123456" }];
  expect(calls.filter(([path]) => path === checkPath)).toEqual([sent, sent]);
  expect(toast()).toBe("实名认证成功");
  expect(stack.routes.map(({ name }) => name)).toEqual(["/main", "/my/contact"]);
  expect(users.user).toMatchObject({ realName: "周建国", cardId: "11010119900307123x" });
});

test("a name is proved although the reply is lost", async () => {
  Session.token = "t";
  Container.put(UserService, new UserService());
  let cardId = "";
  fakeBackend({
    [checkPath]: () => unreachable,
    "/user/usr-do/userInfo": () => accept({ id: "7", cardId }),
  });
  const form = open();
  for (const field of ["name", "idNumber", "smsCode"] as const) form.enter(field, "1");
  await form.submitRealName();
  expect([toast(), stack.routes.length]).toEqual([unreachable.message, 2]);
  cardId = "110***********123x";
  await form.submitRealName();
  expect([toast(), stack.routes.length]).toEqual(["实名认证成功", 1]);
});

test("the next code may be asked for when 59 seconds have passed, also in the background", async () => {
  let answer: ApiResponse<unknown> = refuse("发送太频繁");
  const calls = fakeBackend({ [codePath]: () => answer });
  const form = open();
  await form.sendRealNameCode(phone);
  expect(form.countdown).toBe(0);
  answer = accept();
  await Promise.all([form.sendRealNameCode(phone), form.sendRealNameCode(phone)]);
  expect([calls.length, toast(), form.countdown]).toEqual([2, "发送成功", 59]);

  vi.setSystemTime(Date.now() + 30_000); // no timer runs while the phone sleeps
  expect(form.countdown).toBe(29);
  await form.sendRealNameCode(phone);
  expect(calls.length).toBe(2);
  vi.setSystemTime(Date.now() - 3_600_000); // the user puts his clock right
  vi.advanceTimersByTime(30_000);
  expect([form.countdown, vi.getTimerCount()]).toEqual([0, 0]);
  await form.sendRealNameCode(phone);
  expect([calls.at(-1), form.countdown]).toEqual([[codePath, { code: 3, phone }], 59]);
});
