import { expect, test, vi } from "vitest";
import { askForInviteCodeSoon } from "../../account/login/newcomer.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { openMainPage } from "./start_navigation.ts";

test("what a newcomer has signed in for comes after the question for his invite code", async () => {
  const seePage = (path: string) => vi.waitFor(() => expect(AppRouter.currentRoute).toBe(path));
  openMainPage();
  AppRouter.use({ loadPages: () => undefined });
  startWithEmptyPages();
  void AppRouter.push("/my/order", { needLogin: true });
  await seePage("/login");
  Session.token = "t";
  AppRouter.stack.pop(true);
  askForInviteCodeSoon();
  await seePage("/my/bindExpertCode");
  expect(AppRouter.previousRoute).toBe("/main");
  AppRouter.stack.pop();
  await seePage("/my/order");
});
