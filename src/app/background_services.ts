/*
 * Starts the work that runs beside the pages, in one call and without waiting for any of it. The
 * services looked up here are not used further: the lookup itself is what counts.
 */
import {
  DebugFloatButtonService,
  showDebugFloatButton,
} from "../core/devtools/debug_float_button_service.ts";
import { Container } from "../kit/container.ts";
import { InAppPurchaseService } from "../pay/in_app_purchase_service.ts";
import { OpenPayments } from "../pay/open_payments.ts";
import { startBeat } from "../ui/beat.ts";
import { followArrows } from "../ui/controls/arrow_keys.ts";
import { loadLaunchResources } from "./launch/launch_resources.ts";
import { AppLifecycleMonitor, BackgroundReconnectWatcher, traceWindow } from "./lifecycle.ts";

/** What works without being asked for. It loads once the first page is there. */
export function startBackgroundServices(): void {
  AppLifecycleMonitor.add();
  BackgroundReconnectWatcher.start();
  traceWindow();
  startBeat();
  document.body.addEventListener("keydown", followArrows);
  // Not awaited, so slow resources don't hold up the steps below.
  void loadLaunchResources();
  Container.find(InAppPurchaseService);
  Container.find(OpenPayments);
  // Filled before the service is looked up, so that the function is in place by then.
  showDebugFloatButton.fill(drawDebugFloatButton);
  Container.find(DebugFloatButtonService);
}

/**
 * The import runs when the button is to be shown, which keeps its module from loading earlier.
 */
async function drawDebugFloatButton(): Promise<void> {
  const button = await import("./devtools/debug_float_button.tsx");
  button.showDebugFloatButton();
}
