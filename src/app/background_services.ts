import { AppRouter } from "../core/navigation/app_router.ts";
import { Container } from "../kit/container.ts";
import { openExpert } from "../pages/expert_pages.ts";
import { openBasketballMatch, openFootballMatch } from "../pages/match_pages.ts";
import { openPlan } from "../pages/plan_pages.ts";
import { InAppPurchaseService } from "../pay/in_app_purchase_service.ts";
import { startBeat } from "../ui/beat.ts";
import { loadLaunchResources } from "./launch/launch_resources.ts";
import { AppLifecycleMonitor, BackgroundReconnectWatcher, traceWindow } from "./lifecycle.ts";

/** What the user most likely opens next, from whichever tab: it then stands there at the first tap. */
const likelyNext = [openFootballMatch, openBasketballMatch, openExpert, openPlan];

/** What works without being asked for. It loads once the first page is there. */
export function startBackgroundServices(): void {
  AppLifecycleMonitor.add();
  BackgroundReconnectWatcher.start();
  traceWindow();
  startBeat();
  void loadLaunchResources();
  for (const { path } of likelyNext) void AppRouter.prepare(path);
  Container.find(InAppPurchaseService);
}
