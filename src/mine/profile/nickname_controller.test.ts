/*
 * Follows one nickname through `NicknameController`: nothing entered, refused by the server, then
 * accepted. The fake backend, the user service and the page stack show together what was sent,
 * what name is kept and whether the page is still open.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../../account/user_models.ts";
import { UserService } from "../../account/user_service.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, refuse } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { PageStack } from "../../kit/page_stack.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { NicknameController } from "./nickname_controller.ts";

beforeEach(() => {
  Object.assign(Session, { token: "t", userId: "7" });
});

test("a name is sent as it was entered, and the page stays until the server takes it", async () => {
  // The backend reads this variable at each call, so a later assignment changes the reply.
  let answer: ReturnType<typeof accept> = refuse("昵称不符合规则");
  const calls = fakeBackend({ "/user/usr-do/nameUpdate": () => answer });
  vi.spyOn(Toasts, "show").mockReturnValue();
  const users = Container.put(UserService, new UserService());
  users.user = UserInfoModel.create({ id: "7", name: "老周" });
  const stack = new PageStack();
  // The controller gets the second route, which has "/profile" beneath it to return to.
  const [, route] = ["/profile", "/name"].map((name) =>
    stack.push({ name, kind: "page", render: () => null }),
  );
  const page = openController(new NicknameController(route!));

  await page.submitNickname();
  // Without any input a toast appears and no request is sent.
  expect([calls, vi.mocked(Toasts.show).mock.lastCall?.[0]]).toEqual([[], "请输入昵称"]);
  // Two spaces do count as a name: they are sent untrimmed, and it is the server that refuses.
  page.enterNickname("  ");
  await page.submitNickname();
  expect([route!.isOpen, users.user.name]).toEqual([true, "老周"]);
  answer = accept();
  // Two submits at once stand for a double tap.
  await Promise.all([page.submitNickname(), page.submitNickname()]);
  expect([route!.isOpen, users.user.name]).toEqual([false, "  "]);
  // One request was refused and one accepted, so the second tap sent nothing.
  expect(calls.filter(([path]) => path.endsWith("nameUpdate")).map(([, data]) => data)).toEqual([
    { name: "  ", userId: "7" },
    { name: "  ", userId: "7" },
  ]);
});
