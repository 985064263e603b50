import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { UserInfoModel } from "../user_models.ts";
import { UserService } from "../user_service.ts";
import { BindExpertCodeController } from "./bind_expert_code_controller.ts";

test("a code is sent as it was entered, and the page stays until one is accepted", async () => {
  const show = vi.spyOn(Toasts, "show").mockReturnValue();
  const users = Container.put(UserService, new UserService());
  users.user = UserInfoModel.fromJson({ id: "7" });
  startWithEmptyPages();
  void AppRouter.push("/my/bindExpertCode");
  const route = AppRouter.stack.top!;
  let answer: ApiResponse<unknown> = refuse("邀请码不存在");
  const calls = fakeBackend({ "/user/usr-do/bindExpert": () => answer });
  const page = openController(new BindExpertCodeController(route));

  await page.submit();
  expect([show.mock.lastCall?.[0], calls]).toEqual(["请输入邀请码", []]);
  page.enterCode(" slh888 ");
  await page.submit();
  expect([route.isOpen, users.user.expertCode]).toEqual([true, null]);
  answer = accept();
  await Promise.all([page.submit(), page.submit()]);
  expect(calls.map(([, code]) => code)).toEqual([" slh888 ", " slh888 "]);
  expect([route.isOpen, users.user.expertCode]).toEqual([false, 1]);
});
