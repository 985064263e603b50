import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import type { PopUp } from "../pop_ups/pop_ups.ts";
import { PopupQueue } from "../pop_ups/popup_queue.ts";
import { runPostLaunchSteps } from "./post_launch_steps.ts";

const shown: string[] = [];
vi.mock("./consent_services.ts", () => ({ startConsentServices: () => {} }));
vi.mock("../pop_ups/show_popup.tsx", () => ({
  showPopUp: async ([first]: PopUp[]) => {
    shown.push(first!.id);
    return { isShown: true, snooze: null, followed: null };
  },
}));

const orderUpdates = ResourceConfigItem.create({
  button: "dialog_config",
  content: '{"dialog":{"update":{"weight":1}}}',
});

beforeEach(async () => {
  shown.length = 0;
  await StorageService.remove("appUpdateInfo");
  await StorageService.setBool("androidPushPermissionPromptConsumed", true);
  AppRouter.stack.reset({ name: "/main", kind: "page", render: () => null });
});

test("an update comes before every other pop-up, also for whoever changes the tab at once", async () => {
  fakeBackend({
    "/resource/app-do/version": () => accept({ needUpdate: 1, latestVersion: "99.0", force: 1 }),
  });
  const popUp = (id: number, path: string) =>
    ResourceConfigItem.create({ id, button: "app-dialog", extInfo: JSON.stringify({ path }) });
  Container.find(AppConfigStore).entries = [orderUpdates, popUp(1, "首页"), popUp(2, "我的")];

  const launching = runPostLaunchSteps();
  MainTabEvents.selected.emit("/mine");
  await launching;
  expect(shown).toEqual(["update_99.0", "1"]);
  MainTabEvents.selected.emit("/mine");
  await vi.waitFor(() => expect(shown).toEqual(["update_99.0", "1", "2"]));
});

test("an update that the server couldn't tell of at the start comes when it can be reached", async () => {
  vi.useFakeTimers();
  let reply: ReturnType<typeof accept> = unreachable;
  fakeBackend({ "/resource/app-do/version": () => reply });
  vi.spyOn(PopupQueue, "checkForUpdate").mockResolvedValue(false); // the start has asked in vain
  Container.find(AppConfigStore).entries = [orderUpdates];
  await runPostLaunchSteps();
  await vi.advanceTimersByTimeAsync(3_000);
  expect(shown).toEqual([]);
  reply = accept({ needUpdate: 1, latestVersion: "99.1" });
  await vi.advanceTimersByTimeAsync(5_000);
  expect(shown).toEqual(["update_99.1"]);
});

test("whatever the first configuration orders comes with it, however late", async () => {
  vi.useFakeTimers();
  fakeBackend({
    "/resource/app-do/version": () => accept({ needUpdate: 1, latestVersion: "99.2", force: 1 }),
  });
  const config = Container.find(AppConfigStore);
  config.entries = [];
  await runPostLaunchSteps();
  await vi.advanceTimersByTimeAsync(8_000);
  expect(shown).toEqual([]);
  config.entries = [
    orderUpdates,
    ResourceConfigItem.create({ id: 3, button: "app-dialog", extInfo: '{"path":"首页"}' }),
  ];
  config.notify();
  await vi.advanceTimersByTimeAsync(0);
  expect(shown).toEqual(["update_99.2", "3"]);
});
