import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../../account/user_models.ts";
import { UserService } from "../../account/user_service.ts";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { MainTabController } from "../shell/main_tab_controller.ts";
import { orderedPopUps, type PopUp, type SnoozeRule } from "./pop_ups.ts";
import { PopupQueue } from "./popup_queue.ts";

const shown: string[][] = [];
let answer: (group: readonly PopUp[]) => Promise<{ snooze: SnoozeRule | null; followed: PopUp | null }>;

vi.mock("./show_popup.tsx", () => ({
  showPopUp: async (group: readonly PopUp[]) => {
    shown.push(group.map(({ id }) => id));
    return { isShown: true, ...(await answer(group)) };
  },
}));

const day = 86_400;
const popUp = (id: number, path: string, weight: string, duration = day) =>
  ResourceConfigItem.create({
    id,
    button: "app-dialog",
    imgUrl: "/a.png",
    extInfo: JSON.stringify({ path, weight, duration }),
  });
const page = (name: string) => ({ name, kind: "page" as const, render: () => null });

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date("2025-03-01T12:00:00"), toFake: ["Date"] });
  fakeBackend({ "/resource/app-do/version": () => accept({ needUpdate: 0 }) });
  await StorageService.remove("commonDialogHistory");
  AppRouter.stack.reset(page("/main"));
  answer = async () => ({ snooze: null, followed: null });
  shown.length = 0;
  Container.find(AppConfigStore).entries = [
    popUp(1, "首页", "2.5"),
    { ...popUp(2, "首页", "1.1"), href: "/my/about", needLogin: 2 },
    popUp(3, "首页", "1.10", 0),
    popUp(4, "首页", "1.2"),
    popUp(5, "我的", "1"),
  ];
});

test("they come by priority, equal ones together, and again only when their interval is over", async () => {
  await PopupQueue.showForPage("首页");
  expect(shown).toEqual([["2", "3"], ["4"], ["1"]]);
  await PopupQueue.showForPage("首页");
  expect(shown).toHaveLength(3);

  shown.length = 0;
  vi.setSystemTime(Date.now() + (day + 1) * 1_000);
  answer = async () => ({ snooze: { duration: 7 * day, text: "" }, followed: null });
  await PopupQueue.showForPage("首页");
  expect(shown).toEqual([["2"], ["4"], ["1"]]); // the one without an interval came once
  vi.setSystemTime(Date.now() + 6 * day * 1_000);
  await PopupQueue.showForPage("首页");
  expect(shown).toHaveLength(3); // the user has chosen a longer one
});

test.each([
  ["2025-03-03 12:00:00", ["vip"]],
  ["2025-03-20 12:00:00", []],
  ["2025-02-27 12:00:00", []],
])("of a membership until %s the user is told by %j", (vipEndTime, expected) => {
  Container.find(UserService).user = UserInfoModel.create({ vip: true, vipEndTime });
  Container.find(AppConfigStore).entries = [
    ResourceConfigItem.create({ button: "dialog_config", content: '{"dialog":{"vip":{"weight":1}}}' }),
    ResourceConfigItem.create({ button: "vip_willend_dialog", content: '{"beforeDays":5}' }),
  ];
  expect(orderedPopUps().map(({ id }) => id)).toEqual(expected);
});

test("only one is open at a time, and none over another page or while somebody holds them back", async () => {
  let close = () => {};
  answer = () => new Promise((resolve) => (close = () => resolve({ snooze: null, followed: null })));
  const first = PopupQueue.showForPage("我的");
  await PopupQueue.showForPage("首页");
  await vi.waitFor(() => expect(shown).toEqual([["5"]]));
  await PopupQueue.showForPage("首页");
  AppRouter.stack.push(page("/login"));
  close();
  await first;
  await PopupQueue.showForPage("首页");
  AppRouter.stack.pop();
  const blocks = [PopupScheduler.block(), PopupScheduler.block()];
  blocks[0]!.dispose();
  blocks[0]!.dispose();
  await PopupQueue.showForPage("首页");
  expect(shown).toEqual([["5"]]);
  answer = async () => ({ snooze: null, followed: null });
  blocks[1]!.dispose();
  await vi.waitFor(() => expect(shown).toHaveLength(4)); // what was asked for meanwhile
});

test("whoever has changed the tab meanwhile gets those of the new one", async () => {
  const tabs = Container.put(MainTabController, new MainTabController(true));
  const asked = PopupQueue.showForPage("首页");
  tabs.path = "/mine";
  await PopupQueue.showForPage("我的");
  await asked;
  expect(shown).toEqual([["5"]]);
});

test("after one that leads somewhere the next waits until the user is back", async () => {
  let comeBack = () => {};
  vi.spyOn(AppRouter, "pushJson").mockReturnValue(
    new Promise((resolve) => (comeBack = () => resolve(undefined))),
  );
  answer = async ([first]) => ({ snooze: null, followed: first?.id === "2" ? first : null });
  const showing = PopupQueue.showForPage("首页");
  await vi.waitFor(() =>
    expect(AppRouter.pushJson).toHaveBeenCalledWith("/my/about", { requireLogin: true }),
  );
  expect([shown, PopupScheduler.isBusy]).toEqual([[["2", "3"]], false]);
  comeBack();
  await showing;
  expect(PageTrailService.entries.map(({ position }) => position)).not.toContain(PageType.alert);
  expect(shown).toEqual([["2", "3"], ["4"], ["1"]]);
});

test("one that can't be shown doesn't keep the others back", async () => {
  answer = async ([first]) => {
    if (first?.id === "2") throw new Error("broken");
    return { snooze: null, followed: null };
  };
  await PopupQueue.showForPage("首页");
  expect(shown).toEqual([["2", "3"], ["4"], ["1"]]);
  expect(PopupScheduler.isBusy).toBe(false);
});
