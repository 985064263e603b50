import { expect, test, vi } from "vitest";
import { askForInviteCodeSoon } from "../../account/login/newcomer.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { openMainPage } from "./start_navigation.ts";

test("what a newcomer has signed in for comes after the question for his invite code, unless a link leads him on", async () => {
  const seePage = (path: string) => vi.waitFor(() => expect(AppRouter.currentRoute).toBe(path));
  openMainPage();
  AppRouter.use({ loadPages: () => undefined });
  startWithEmptyPages();
  const signUp = async () => {
    Session.token = "";
    const order = AppRouter.push("/my/order", { needLogin: true });
    await seePage("/login");
    Session.token = "t";
    AppRouter.stack.pop(true);
    askForInviteCodeSoon();
    await seePage("/my/bindExpertCode");
    expect(AppRouter.previousRoute).toBe("/main");
    return { order };
  };
  await signUp();
  AppRouter.stack.pop();
  await seePage("/my/order");

  AppRouter.resetToMainPage();
  const { order } = await signUp();
  AppRouter.resetToMainPage();
  const end = vi.fn();
  void order.then(end);
  await vi.waitFor(() => expect(end).toHaveBeenCalled());
  expect(AppRouter.currentRoute).toBe("/main");
});
