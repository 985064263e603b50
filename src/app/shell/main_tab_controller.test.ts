/*
 * Drives the tab controller through its start, its taps and its links, against a faked server and
 * a clock that moves only when a test moves it. Before each test fresh rules and a fresh
 * configuration go into the container, where the controller looks them up. The faked rule names
 * "/match", so a start tab of "/home" means that no rule has been applied.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { ShowRuleService } from "../../core/config/show_rules.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { MainTabController } from "./main_tab_controller.ts";

let rules: ShowRuleService;
let config: AppConfigStore;

beforeEach(() => {
  vi.useFakeTimers();
  rules = Container.put(ShowRuleService, new ShowRuleService());
  config = Container.put(AppConfigStore, new AppConfigStore());
  const startTab = { button: "show_rule_0", content: '{"mainTag":"/match"}' };
  fakeBackend({ "/resource/app-do/list": () => accept([startTab]) });
});

test("the server chooses the first tab unless the user was faster", async () => {
  // Nothing has asked for the rules yet, so all three open at "/home" at once and differ only in
  // what the user does before the answer.
  const reading = openController(new MainTabController(true));
  reading.keepTab();
  const waiting = openController(new MainTabController(true));
  const tapping = openController(new MainTabController(true));
  tapping.tapTab("/mine");
  await rules.refresh();
  expect([waiting.path, tapping.path, reading.path]).toEqual(["/match", "/mine", "/home"]);
  // `chosenPath` is undefined for the waiting one although it moved to "/match", because its start
  // path moved along.
  expect([waiting.chosenPath, tapping.chosenPath, reading.chosenPath]).toEqual([
    undefined,
    "/mine",
    undefined,
  ]);
  // The rules are there by now, so the tab is right from the opening, without waiting for a
  // notice.
  expect(openController(new MainTabController(true)).path).toBe("/match");
});

test("on a first start no page is opened before the server has chosen, or can't be reached", async () => {
  // The request must be running before the controller opens: that is what makes it hold back its
  // first page.
  const answered = rules.refresh();
  const tabs = openController(new MainTabController(true));
  expect([...tabs.visited]).toEqual([]);
  await answered;
  expect([...tabs.visited]).toEqual(["/match"]);

  Container.put(ShowRuleService, new ShowRuleService());
  fakeBackend({ "/resource/app-do/list": () => unreachable });
  const failed = Container.find(ShowRuleService).refresh();
  const offline = openController(new MainTabController(true));
  await failed;
  // The clock has not been moved on, so "/home" must not depend on the two seconds of patience
  // running out.
  expect([...offline.visited]).toEqual(["/home"]);
  Container.delete(ShowRuleService); // it would go on asking
});

test("a tab that doesn't exist leads to the first one", () => {
  const tabs = openController(new MainTabController(false));
  tabs.selectTabByPath("比赛");
  expect(tabs.path).toBe("/match");
  // Without the discover tab this path matches nothing. Starting from "/match" shows that the
  // first tab is really selected, not just the old one kept.
  tabs.selectTabByPath("/discover");
  expect(tabs.path).toBe("/home");
});

test.each([
  ["/mine", "/mine"],
  ["首页", "/home"],
  ["/messageCenter", "/message"],
  ["/messageCenter/group", undefined],
])("the link %s means the tab %s", (link, path) => {
  // A link must equal a path or a link name in full, and unlike a selection it has no first tab to
  // fall back on.
  expect(openController(new MainTabController(true)).findTab(link)).toBe(path);
});

test("as long as there is no configuration, every change of the tab asks for it", async () => {
  await StorageService.remove("app_start_data");
  const calls = fakeBackend({ "/resource/app-do/list": () => refuse("") });
  const tabs = openController(new MainTabController(true));
  tabs.tapTab("/match");
  tabs.tapTab("/mine");
  config.entries = [ResourceConfigItem.create()];
  tabs.tapTab("/home");
  // Show rules are asked for at the same address, so the id tells the requests apart. The third
  // tap adds none, as one entry counts as a configuration.
  expect(calls.filter(([, data]) => (data as { id: string }).id === "app_start")).toHaveLength(2);
});

test("two taps on a tab within half a second count once, however many follow", () => {
  const tabs = openController(new MainTabController(true));
  const twice = vi.fn();
  const listening = MainTabEvents.tappedTwice.on(twice);
  const tap = (path: string, laterMs: number) => {
    vi.advanceTimersByTime(laterMs);
    tabs.tapTab(path);
  };
  // The taps fall at 0, 600, 700, 800 and 900 ms. The first is forgotten at 500, so the second
  // starts a new count, and the change to "/home" starts another. Its count reaches two at 800 and
  // three at 900, and only two emits.
  tap("/match", 0);
  tap("/match", 600);
  tap("/home", 100);
  expect(twice).not.toHaveBeenCalled();
  tap("/home", 100);
  tap("/home", 100);
  expect(twice.mock.calls).toEqual([["/home"]]);
  listening.dispose();
});
