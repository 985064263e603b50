import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { untilPages } from "../../core/navigation/until_pages.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Container } from "../../kit/container.ts";
import { pause } from "../../kit/pause.ts";
import { MainTabController } from "../shell/main_tab_controller.ts";

/** A newcomer is asked for an invite code first. */
const newcomerMs = 1_000;

/** Some pop-ups are for users only: they are due when the record of somebody else has come. */
export function followLogins(): void {
  const users = Container.find(UserService);
  let known = users.user?.id;
  users.subscribe("", () => {
    const id = users.user?.id;
    if (id !== known && id) void showHomePopupsAfterLogin();
    known = id;
  });
}

/** They come when the login has led back to the home page, and not over another one. */
async function showHomePopupsAfterLogin(): Promise<void> {
  const { stack } = AppRouter;
  await untilPages(() => stack.routes.every(({ name }) => name !== "/login"));
  await pause(newcomerMs);
  const isMainPageLeft = stack.routes.length === 1 && AppRouter.isCurrentPath("/main");
  if (isMainPageLeft && Container.findOrNull(MainTabController)?.path === "/home")
    await PopupScheduler.showForPage("首页");
}
