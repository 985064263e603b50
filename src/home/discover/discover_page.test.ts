/*
 * Checks which channel 发现 opens with, by running the real controller against a fake backend, and
 * how channels named twice are told apart. The expected order is: show rule, editors' choice,
 * first in the list.
 */
import { expect, test } from "vitest";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { readDiscoverChannels } from "./discover_channels.tsx";
import { DiscoverPageController } from "./discover_page_controller.ts";

const channel = (rid: string, more: object = {}) => ({
  button: "channel",
  title: rid,
  content: JSON.stringify({ rid: `homepage_${rid}`, ...more }),
});
/**
 * No kind is registered for "homepage_live", so that entry is dropped and two channels remain.
 */
const basketballFirst = [channel("foot"), channel("live"), channel("bas", { select: 1 })];

// In the third row nothing known is left, so the built-in channels stand in. None of them is
// chosen, which leaves the first one.
test.each([
  ["the editors' choice", basketballFirst, "", "homepage_bas"],
  ["what a show rule names", basketballFirst, "homepage_foot", "homepage_foot"],
  ["the first of the built-in ones without any other", [channel("live")], "", "homepage_video"],
  ["what a show rule names among the built-in ones", [], "homepage_model", "homepage_model"],
])("发现 opens with %s", async (_, items, named, expected) => {
  // A list kept from an earlier row would be shown at once, and the backend asked only a second
  // later.
  await StorageService.remove("resource_list_discoverPageConfig");
  fakeBackend({ "/resource/app-do/list": () => accept(items) });
  const content = JSON.stringify({ channel: named });
  // Has to be set before the list arrives, for the controller reads the rule while it builds the
  // tabs.
  await Container.find(ShowRuleService).change(ShowRuleKey.homeChannel, { isOn: true, content });
  const page = Container.find(DiscoverPageController);
  // Lets the pending promises settle, so that the list has been read by then.
  await new Promise((resolve) => setTimeout(resolve));
  expect(page.channel?.rid).toBe(expected);
});

test("a channel that the editors name twice has two tabs", async () => {
  const items = [channel("foot"), channel("bas"), channel("foot")];
  // The second "foot" finds one before it and gets the suffix 1; the first keeps its plain id.
  const ids = readDiscoverChannels(items.map(ResourceConfigItem.create)).map(({ id }) => id);
  expect(ids).toEqual(["homepage_foot", "homepage_bas", "homepage_foot_1"]);
});
