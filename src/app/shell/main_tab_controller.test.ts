import { beforeEach, expect, test, vi } from "vitest";
import { ShowRuleService } from "../../core/config/show_rules.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { MainTabController } from "./main_tab_controller.ts";

let rules: ShowRuleService;

beforeEach(() => {
  vi.useFakeTimers();
  rules = Container.put(ShowRuleService, new ShowRuleService());
  const startTab = { button: "show_rule_0", content: '{"mainTag":"/match"}' };
  fakeBackend({ "/resource/app-do/list": () => accept([startTab]) });
});

test("the server chooses the first tab unless the user was faster", async () => {
  const waiting = openController(new MainTabController(true));
  const tapping = openController(new MainTabController(true));
  tapping.tapTab("/mine");
  await rules.refresh();
  expect([waiting.path, tapping.path]).toEqual(["/match", "/mine"]);
  expect(openController(new MainTabController(true)).path).toBe("/match");
});

test("a tab that doesn't exist leads to the first one", () => {
  const tabs = openController(new MainTabController(false));
  tabs.selectTabByPath("比赛");
  expect(tabs.path).toBe("/match");
  tabs.selectTabByPath("/discover");
  expect(tabs.path).toBe("/home");
});

test("two taps on a tab within half a second count once, however many follow", () => {
  const tabs = openController(new MainTabController(true));
  const twice = vi.fn();
  const listening = MainTabEvents.tappedTwice.on(twice);
  const tap = (path: string, laterMs: number) => {
    vi.advanceTimersByTime(laterMs);
    tabs.tapTab(path);
  };
  tap("/match", 0);
  tap("/match", 600);
  tap("/home", 100);
  expect(twice).not.toHaveBeenCalled();
  tap("/home", 100);
  tap("/home", 100);
  expect(twice.mock.calls).toEqual([["/home"]]);
  listening.dispose();
});
