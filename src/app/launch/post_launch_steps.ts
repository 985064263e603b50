import { AppConfigStore } from "../../core/config/config_store.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { untilPages } from "../../core/navigation/until_pages.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Container } from "../../kit/container.ts";
import { untilLoaded } from "../../kit/late_files.ts";
import { MessageCenterController } from "../../messages/centre/message_center_controller.ts";
import { startReminding } from "../../messages/notices/message_reminder.ts";
import { NotificationPermissionPrompter } from "../../messages/push/notification_prompter.ts";
import { followCopiedShareCode } from "../../messages/push/share_code.ts";
import { UpdateManager } from "../../update/update_manager.ts";
import { followLogins } from "../pop_ups/home_pop_ups_after_login.ts";
import { PopupQueue } from "../pop_ups/popup_queue.ts";
import { MainTabController } from "../shell/main_tab_controller.ts";
import { mainTabs } from "../shell/main_tabs.tsx";
import { startConsentServices } from "./consent_services.ts";

/** What the app does by itself once the main page is in sight, in the order in which the user may notice it. */
export async function runPostLaunchSteps(): Promise<void> {
  startConsentServices();
  Container.find(MessageCenterController);
  startReminding();
  await Container.find(UpdateManager).welcomeNewVersion();
  const isUpdateKnown = await PopupQueue.checkForUpdate();
  await showUpdate(); // a forced one lets nobody pass: other pop-ups wait for it
  if (!isUpdateKnown || !Container.find(AppConfigStore).isThere) void showLatePopUps();

  PopupScheduler.queue.fill((page, basePriority) => PopupQueue.showForPage(page, basePriority));
  MainTabEvents.selected.on(showForTab);
  followLogins();
  await followCopiedShareCode();
  await NotificationPermissionPrompter.checkAndPrompt();
  await showPopUpsOfShownTab();
}

/** It waits for whoever has opened another page already. */
async function showUpdate(): Promise<void> {
  await untilPages(() => AppRouter.isMainPageFree);
  await PopupQueue.showForPage("更新");
}

/** For when the server couldn't be reached at the start, or the line is slow at the first one. */
async function showLatePopUps(): Promise<void> {
  await untilLoaded(async () => {
    const hasAnswered = await Container.find(UpdateManager).checkForUpdate({ checkOnly: true });
    if (!hasAnswered) throw new Error("Nobody knows whether there is an update");
  });
  await Container.find(AppConfigStore).untilThere(); // it says which pop-ups there are, and whether updates are offered
  await showUpdate();
  await showPopUpsOfShownTab();
}

async function showForTab(path: string): Promise<void> {
  await showPopUpsOf(path);
  if (path === "/home") await NotificationPermissionPrompter.checkAndPrompt();
}

const showPopUpsOfShownTab = () => showPopUpsOf(Container.findOrNull(MainTabController)?.path ?? "/home");

async function showPopUpsOf(path: string): Promise<void> {
  const tab = mainTabs.find((tab) => tab.path === path);
  if (tab?.hasPopUps) await PopupScheduler.showForPage(tab.title);
}
