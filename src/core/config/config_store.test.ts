/*
 * Runs the start configuration and the show rules against a fake backend, each through several new
 * objects that act as successive starts. What one object stores is what the next one restores, so
 * the steps within a test depend on their order.
 */
import { expect, test } from "vitest";
import { openController } from "../../kit/testing/open_controller.ts";
import { isOwnHost } from "../environment/own_hosts.ts";
import { accept, fakeBackend, unreachable } from "../testing/fake_backend.ts";
import { AppConfigStore, configItemJsonMap } from "./config_store.ts";
import { ShowRuleKey, ShowRuleService } from "./show_rules.ts";

const listPath = "/resource/app-do/list";

/** Gives these lists by their ids; without lists the network is down. */
const serve = (lists?: Record<string, object[]>) =>
  fakeBackend({
    // A list that isn't named is accepted as empty, which replaces what was known; without lists
    // the request fails and replaces nothing.
    [listPath]: (data) => (lists ? accept(lists[(data as { id: string }).id] ?? []) : unreachable),
  });

const switches = [
  { button: "vip_config", content: "0" },
  { button: "points_config", content: "" },
  { button: "unit_control", extInfo: '{"state":"1","show_log_user":[" ab1 ","AB1",7]}' },
  { button: "allow_domain", content: '{"domain":[" Friends.example "]}' },
  { title: "qr_tips", content: '{"text":"扫一扫"}' },
  { title: "qr_tips", content: "[]" },
  { button: "broken", content: "{" },
];

test("the last known configuration serves until the server's comes, and survives its failure", async () => {
  serve({ app_start: switches, mine_config: [{ title: "chat_tips", content: '{"text":"聊天"}' }] });
  await openController(new AppConfigStore()).loadStartData();

  serve();
  // Built after the first load, because a store reads the kept mine_config list while it is
  // constructed; chat_tips below comes from there.
  const store = openController(new AppConfigStore());
  await store.loadStartData();
  expect([store.isVipConfigOn, store.isPointsConfigOn, store.isUnitControlOn]).toEqual([false, true, true]);
  // Names are trimmed, put in capitals and then made unique: " ab1 " and "AB1" become one, and the
  // number 7 becomes text.
  expect(store.logUsers).toEqual(["AB1", "7"]);
  expect(isOwnHost("https://www.friends.example/h5")).toBe(true);
  // "[]" is valid JSON but no object, so it reads as an empty map.
  expect(store.findResources("qr_tips").map(configItemJsonMap)).toEqual([{ text: "扫一扫" }, {}]);
  expect(configItemJsonMap(store.findResource("chat_tips"))).toEqual({ text: "聊天" });
  expect(store.findConfig("nothing")).toBeNull();

  serve({ app_start: [] });
  await store.loadStartData();
  // An empty but successful answer counts: the entries go, and vip_config is on again, since only
  // the content "0" turns it off.
  expect([store.isVipConfigOn, store.entries]).toEqual([true, []]);
});

test("show rules last from start to start and through a failed request", async () => {
  const { planCounts, homeSubTabs } = ShowRuleKey;
  const onRules = (service: ShowRuleService) =>
    Object.values(ShowRuleKey)
      .filter((rule) => service.flag(rule))
      .map((rule) => [rule, service.contentOf(rule)]);
  const first = openController(new ShowRuleService());
  serve({
    show_rule: [
      { button: "show_rule_3", content: "old" },
      { button: "show_rule_5" },
      { button: "show_rule_10" },
      { button: "show_rule_3", content: "方案" },
    ],
  });
  await first.refresh();
  // Of two entries with the same key the last wins, one without content is still on, and
  // show_rule_10 is dropped because ShowRuleKey has no 10.
  expect(onRules(first)).toEqual([
    [planCounts, "方案"],
    [homeSubTabs, ""],
  ]);

  serve();
  const second = openController(new ShowRuleService());
  second.restore();
  await second.refresh();
  expect(onRules(second)).toEqual(onRules(first));

  await second.change(planCounts, { isOn: false });
  await second.change(homeSubTabs, { content: "{}" });
  const third = openController(new ShowRuleService());
  third.restore();
  // A rule that is switched off keeps its text, as flags and texts are stored separately.
  expect([onRules(third), third.contentOf(planCounts)]).toEqual([[[homeSubTabs, "{}"]], "方案"]);
});
