import { Container } from "../kit/container.ts";
import { InAppPurchaseService } from "../pay/in_app_purchase_service.ts";
import { startBeat } from "../ui/beat.ts";
import { loadLaunchResources } from "./launch/launch_resources.ts";
import { AppLifecycleMonitor, BackgroundReconnectWatcher, traceWindow } from "./lifecycle.ts";

/** What works without being asked for. It loads once the first page is there. */
export function startBackgroundServices(): void {
  AppLifecycleMonitor.add();
  BackgroundReconnectWatcher.start();
  traceWindow();
  startBeat();
  void loadLaunchResources();
  Container.find(InAppPurchaseService);
}
