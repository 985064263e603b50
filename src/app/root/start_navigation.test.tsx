import { expect, test, vi } from "vitest";
import { askForInviteCodeSoon } from "../../account/login/newcomer.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { Container } from "../../kit/container.ts";
import { MainTabController } from "../shell/main_tab_controller.ts";
import { openMainPage, openPagesOfAddress } from "./start_navigation.ts";

const links = vi.hoisted(() => ({ arrive: () => {}, open: vi.fn() }));
vi.mock("../../messages/push/outside_links.ts", async () => {
  await new Promise<void>((resolve) => {
    links.arrive = resolve;
  });
  return { openOutsideLink: links.open };
});

test("a link whose files are on their way doesn't open over what the user has gone on to", async () => {
  startWithEmptyPages();
  Container.put(MainTabController, new MainTabController(true));
  location.hash = "alert?type=4";
  openPagesOfAddress(Promise.resolve());
  const waiting = links.arrive;
  await vi.waitFor(() => expect(links.arrive).not.toBe(waiting));
  void AppRouter.open("/match");
  links.arrive();
  await vi.dynamicImportSettled();
  expect([AppRouter.currentRoute, links.open.mock.calls]).toEqual(["/match", []]);
  location.hash = "alert?type=4&again";
  await vi.waitFor(() => expect(links.open).toHaveBeenCalledWith("alert?type=4&again"));
});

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
