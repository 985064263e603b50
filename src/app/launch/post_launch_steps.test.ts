import { expect, test, vi } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import type { PopUp } from "../pop_ups/pop_ups.ts";
import { runPostLaunchSteps } from "./post_launch_steps.ts";

const shown: string[] = [];
vi.mock("./consent_services.ts", () => ({ startConsentServices: () => {} }));
vi.mock("../pop_ups/show_popup.tsx", () => ({
  showPopUp: async ([first]: PopUp[]) => {
    shown.push(first!.id);
    return { isShown: true, snooze: null, jump: "" };
  },
}));

test("an update comes before every other pop-up, also for whoever changes the tab at once", async () => {
  await StorageService.setBool("androidPushPermissionPromptConsumed", true);
  fakeBackend({
    "/resource/app-do/version": () => accept({ needUpdate: 1, latestVersion: "99.0", force: 1 }),
  });
  const popUp = (id: number, path: string) =>
    ResourceConfigItem.create({ id, button: "app-dialog", extInfo: JSON.stringify({ path }) });
  Container.find(AppConfigStore).entries = [
    ResourceConfigItem.create({ button: "dialog_config", content: '{"dialog":{"update":{"weight":1}}}' }),
    popUp(1, "首页"),
    popUp(2, "我的"),
  ];
  AppRouter.stack.reset({ name: "/main", kind: "page", render: () => null });

  const launching = runPostLaunchSteps();
  MainTabEvents.selected.emit("/mine");
  await launching;
  expect(shown).toEqual(["update_99.0", "1"]);
  MainTabEvents.selected.emit("/mine");
  await vi.waitFor(() => expect(shown).toEqual(["update_99.0", "1", "2"]));
});
