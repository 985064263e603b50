/*
 * Checks the arranging of cards, the service and the controller against a fake backend that
 * remembers accepted changes. Everything is set up anew before each test. The tests steer the
 * backend through `load`, `save` and `saving`, which its handlers read at each request. Two
 * helpers show both sides: `saved` what was sent, `onTypes` what the service holds.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { isOn, type PushSettingItem } from "../../../account/push_settings/push_setting_models.ts";
import { PushSettingService } from "../../../account/push_settings/push_setting_service.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../../../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../../core/testing/fake_backend.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { Toasts } from "../../../kit/toast.ts";
import { PermissionHelper } from "../../../platform/permissions.ts";
import { arrangePushSettings } from "./push_setting_cards.ts";
import { PushSettingController } from "./push_setting_controller.ts";

type ServerItem = { type: number; config?: string };

const updatePath = "/user/usr-do/configUpdate";

/**
 * What the server has stored.
 */
let items: ServerItem[];
/**
 * A function, so that a test can exchange the reply after the backend has been set up.
 */
let load: () => ReturnType<typeof accept>;
let save: () => ReturnType<typeof accept>;
/**
 * Holds back the answer to an update until it resolves, which lets a test look at the state in
 * between.
 */
let saving: Promise<unknown>;
let calls: ReturnType<typeof fakeBackend>;
let service: PushSettingService;

/**
 * One entry for each update, as pairs of type and config: [[[100, "0"]]] is a single request that
 * switches off type 100.
 */
const saved = () =>
  calls
    .filter(([path]) => path === updatePath)
    .map(([, data]) => (data as { list: PushSettingItem[] }).list.map(({ type, config }) => [type, config]));
const onTypes = () => service.allItems.filter(isOn).map(({ type }) => type);

beforeEach(() => {
  // Only 100 is on; a missing config counts as off. The tests that take the first setting rely on
  // 150 standing here.
  items = [{ type: 150 }, { type: 2 }, { type: 4001, config: "0" }, { type: 100, config: "1" }, { type: 1 }];
  load = () => accept(items);
  save = () => accept();
  saving = Promise.resolve();
  calls = fakeBackend({
    "/user/usr-do/configList": () => load(),
    [updatePath]: async (data) => {
      await saving;
      const reply = save();
      const { list } = data as { list: ServerItem[] };
      const others = items.filter(({ type }) => !list.some((item) => item.type === type));
      // A refused update changes nothing. An accepted one moves its types to the end: after
      // switching 150 the order is 2, 4001, 100, 1, 150.
      if (reply.success) items = [...others, ...list];
      return reply;
    },
  });
  service = openController(new PushSettingService(), PushSettingService);
  // Not awaited, so tests of the page first wait until 100 is on.
  void service.loadConfigs();
  vi.spyOn(Toasts, "show").mockReturnValue();
  // An empty object is enough for notifications to count as present.
  vi.stubGlobal("Notification", {});
  vi.spyOn(PermissionHelper, "status").mockResolvedValue("granted");
  startWithEmptyPages();
});

test("settings stand by themselves or in groups, and unknown ones nowhere", () => {
  const show = (...types: number[]) =>
    arrangePushSettings(types.map((type) => ({ type, config: "", typeName: "", typeRemark: "" }))).map(
      ({ item, children }) => [item.type, ...children.map(({ type }) => type)],
    );
  // 0 and 210 are unknown and vanish, and so does 103, though it lies in the range of the first
  // group. Within a group the given order stays: 151 before 150.
  expect(show(151, 4001, 2, 100, 150, 1, 210, 0, 103, 5000)).toEqual([
    [1],
    [2],
    [4001],
    [5000, 100],
    [5001, 151, 150],
  ]);
  // A group without members gets no card.
  expect(show(157)).toEqual([[5001, 157]]);
});

test("the reminder of messages is on until the user says otherwise, and a lost request changes nothing", async () => {
  items = [{ type: 1 }];
  load = () => unreachable;
  await service.loadConfigs();
  // After a lost request nothing is known about the reminder, so it must not be sent as on.
  expect([saved(), service.isMessageReminderEnabled]).toEqual([[], false]);
  load = () => accept(items);
  await service.loadConfigs();
  // This answer has no entry of type 4001, so the service itself saves it as on.
  expect([saved(), service.isMessageReminderEnabled]).toEqual([[[[4001, "1"]]], true]);
  load = () => unreachable;
  await service.loadConfigs();
  expect(service.isMessageReminderEnabled).toBe(true);
});

test("a group is switched at once, and back as it was when that fails", async () => {
  const page = openController(new PushSettingController());
  await vi.waitFor(() => expect(onTypes()).toEqual([100]));
  // Made of all five settings, whatever their real group, so that one tap has to change them all.
  const group = { item: service.allItems[0]!, children: service.allItems };
  save = () => refuse("稍后再试");
  let answer = () => {};
  saving = new Promise<void>((resolve) => {
    answer = resolve;
  });
  const failing = page.toggleGroup(group, true);
  void page.toggleSingle(group.item, false); // one at a time
  // All five are on although the server hasn't answered yet: the service changes its own values
  // first.
  await vi.waitFor(() => expect(onTypes().length).toBe(5));
  answer();
  await failing;
  // The refusal brings back the earlier state, with 100 alone on, and the second tap has sent no
  // request.
  expect([onTypes(), saved().length]).toEqual([[100], 1]);
  expect(vi.mocked(Toasts.show).mock.lastCall?.[0]).toBe("设置失败，请稍后重试");
  save = () => accept();
  // A reply from before the change, with just 100 on. Arriving alongside the new change, it must
  // not undo the five that are switched on.
  const older = accept(items);
  load = () => older;
  await Promise.all([service.loadConfigs(), page.toggleGroup(group, true)]);
  expect(onTypes().length).toBe(5);
});

test("without the phone's permission settings can only be switched off", async () => {
  const page = openController(new PushSettingController());
  await vi.waitFor(() => expect(onTypes()).toEqual([100]));
  // Denied from here on, so switching on leads to the dialog.
  vi.mocked(PermissionHelper.status).mockResolvedValue("denied");
  const asking = page.toggleSingle(service.allItems[0]!, true);
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  AppRouter.stack.top!.close("cancel");
  await asking;
  expect([onTypes(), saved()]).toEqual([[100], []]);
  // Switching off goes through without the dialog.
  await page.toggleSingle(service.allItems.find(isOn)!, false);
  expect(saved()).toEqual([[[100, "0"]]]);
});

test("while the browser asks about notifications, another setting can be switched", async () => {
  const page = openController(new PushSettingController());
  await vi.waitFor(() => expect(onTypes()).toEqual([100]));
  vi.mocked(PermissionHelper.status).mockResolvedValue("denied");
  // Gets replaced by the resolver of the promise below, so that the test decides when the browser
  // answers.
  let answer = (_: "granted") => {};
  const asked = vi.spyOn(PermissionHelper, "request").mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const asking = page.toggleSingle(service.allItems[0]!, true);
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  AppRouter.stack.top!.close("confirm");
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  // The first change still waits for the browser here.
  await page.toggleSingle(service.allItems.find(isOn)!, false);
  expect(saved()).toEqual([[[100, "0"]]]);
  answer("granted");
  await asking;
  // 150 comes second although it was tapped first, since its request had to wait for the answer.
  expect(saved()).toEqual([[[100, "0"]], [[150, "1"]]]);
});

test("where there are no notifications yet, settings can be switched all the same", async () => {
  // Removes the `Notification` put there by the setup.
  vi.unstubAllGlobals();
  vi.mocked(PermissionHelper.status).mockResolvedValue("denied");
  const page = openController(new PushSettingController());
  await vi.waitFor(() => expect(onTypes()).toEqual([100]));
  await page.toggleSingle(service.allItems.find(isOn)!, false);
  // Goes through despite the denied permission, and no dialog has to be closed for it.
  await page.toggleSingle(service.allItems.find(({ type }) => type === 100)!, true);
  expect([onTypes(), saved()]).toEqual([[100], [[[100, "0"]], [[100, "1"]]]]);
});

test("of two settings of one type the later one counts", async () => {
  items = [...items, { type: 100, config: "0" }];
  await service.loadConfigs();
  // Type 100 keeps the place of its first entry but takes the config of the later one, so nothing
  // is on.
  expect(service.allItems.map(({ type }) => type)).toEqual([150, 2, 4001, 100, 1]);
  expect(onTypes()).toEqual([]);
});

test("an answer switches only what is otherwise", async () => {
  await service.switchTypes([2, 100], true);
  // Sends nothing, as both are on by now. The first call sent only type 2, because 100 was on from
  // the start.
  await service.switchTypes([2, 100], true);
  expect(saved()).toEqual([[[2, "1"]]]);
});
