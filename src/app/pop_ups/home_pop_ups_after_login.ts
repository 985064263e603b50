import { AppRouter } from "../../core/navigation/app_router.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Container } from "../../kit/container.ts";
import { MainTabController } from "../shell/main_tab_controller.ts";

/** Some pop-ups are for users only: they come when a login has led back to the home page. */
export function showHomePopupsAfterLogin(): void {
  const isMainPageLeft = AppRouter.stack.routes.length === 1 && AppRouter.isCurrentPath("/main");
  if (isMainPageLeft && Container.findOrNull(MainTabController)?.path === "/home")
    void PopupScheduler.showForPage("首页");
}
