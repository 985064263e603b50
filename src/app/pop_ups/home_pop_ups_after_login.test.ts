import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../../account/user_models.ts";
import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Container } from "../../kit/container.ts";
import { MainTabController } from "../shell/main_tab_controller.ts";
import { followLogins } from "./home_pop_ups_after_login.ts";

const page = (name: string) => ({ name, kind: "page" as const, render: () => null });
const { stack } = AppRouter;

beforeEach(() => {
  vi.useFakeTimers();
  stack.reset(page("/main"));
});

test.each([
  ["the home page", "/home", [], 1],
  ["another tab", "/mine", [], 0],
  ["a page above it", "/home", ["/match/detail"], 0],
])("a login from %s", async (_, tab, pages, times) => {
  const showing = vi.spyOn(PopupScheduler, "showForPage").mockResolvedValue();
  const tabs = Container.put(MainTabController, new MainTabController(true));
  const users = Container.put(UserService, new UserService());
  tabs.path = tab;
  followLogins();
  for (const name of [...pages, "/login"]) stack.push(page(name));
  users.user = UserInfoModel.create({ id: "1" });
  users.notify(); // before the login page has closed
  await vi.advanceTimersByTimeAsync(5_000);
  expect(showing).not.toHaveBeenCalled();
  stack.pop();
  await vi.advanceTimersByTimeAsync(5_000);
  users.notify(); // the same user's record once more
  await vi.advanceTimersByTimeAsync(5_000);
  expect(showing).toHaveBeenCalledTimes(times);
});
