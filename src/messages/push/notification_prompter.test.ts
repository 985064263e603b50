/*
 * Checks when NotificationPermissionPrompter puts its question, and what a refusal changes on the
 * server. Fake timers drive its waiting for other pop-ups, a dialog on top of the stack counts as
 * the question, and the recorded backend calls show which settings were switched. The flag that
 * the question was used up lies in storage and the page stack is shared, so both are reset before
 * each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { NotificationPermission } from "../../account/push_settings/notification_permission.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { NotificationPermissionPrompter } from "./notification_prompter.ts";

const page = { name: "/main", kind: "page" as const, render: () => null };
const isAsking = () => AppRouter.stack.top?.kind === "dialog";

/**
 * The mock reads this when it is called, so a test can still change it after the setup.
 */
let isAllowed = false;

beforeEach(async () => {
  vi.useFakeTimers();
  // An empty object is enough for notifications to count as present. The second test takes it away
  // again.
  vi.stubGlobal("Notification", {});
  vi.spyOn(NotificationPermission, "isEnabled").mockImplementation(async () => isAllowed);
  isAllowed = false;
  // Left over from an earlier test, the flag would silence the question in the next one.
  await StorageService.remove("androidPushPermissionPromptConsumed");
  AppRouter.stack.reset(page);
});

test("the question waits for pop-ups, holds others back and comes once", async () => {
  const calls = fakeBackend({
    "/user/usr-do/configList": () =>
      accept([
        { type: 1, config: "1" },
        { type: 152, config: "1" },
        { type: 4001, config: "1" },
      ]),
    "/user/usr-do/configUpdate": () => accept(),
  });
  // Stands for some other pop-up that is open.
  const popUp = PopupScheduler.block();
  const asking = NotificationPermissionPrompter.checkAndPrompt();
  // The prompter looks again every 700 ms: at 0 and 700 it finds the pop-up. That goes at 1000, so
  // the look at 1400 finds the way free, within the second advance.
  await vi.advanceTimersByTimeAsync(1_000);
  expect(isAsking()).toBe(false);
  popUp.dispose();
  await vi.advanceTimersByTimeAsync(1_000);
  // Busy now because of the question itself, which blocks other pop-ups until it is answered.
  expect([isAsking(), PopupScheduler.isBusy]).toEqual([true, true]);
  AppRouter.stack.pop("cancel");
  await asking;
  const changes = calls.filter(([path]) => path === "/user/usr-do/configUpdate").map(([, data]) => data);
  // Of the three types that are on, a refusal switches off type 1 alone.
  expect(changes).toEqual([{ list: [expect.objectContaining({ type: 1, config: "0" })] }]);

  // The stored flag ends this call early, and the block of the first question has been lifted.
  await NotificationPermissionPrompter.checkAndPrompt();
  expect([isAsking(), PopupScheduler.isBusy]).toEqual([false, false]);
});

test("who declines where there are no notifications yet has switched nothing off", async () => {
  vi.unstubAllGlobals();
  const calls = fakeBackend({ "/user/usr-do/configList": () => accept([{ type: 1, config: "1" }]) });
  const asking = NotificationPermissionPrompter.checkAndPrompt();
  await vi.advanceTimersByTimeAsync(0);
  AppRouter.stack.pop("cancel");
  await asking;
  // Not even the list of settings is fetched when the refusal has nothing to switch off.
  expect(calls).toEqual([]);
});

test.each([
  ["notifications are on", () => (isAllowed = true)],
  ["the user is on another page", () => AppRouter.stack.push({ ...page, name: "/login" })],
])("nobody is asked when %s", async (_, prepare) => {
  prepare();
  await NotificationPermissionPrompter.checkAndPrompt();
  // The flag stays unset, so the question can still come at a better moment.
  expect([isAsking(), StorageService.getBool("androidPushPermissionPromptConsumed")]).toEqual([false, false]);
});
