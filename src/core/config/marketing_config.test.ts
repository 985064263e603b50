/*
 * Puts entries straight into the store's marketing list, then checks which of them a page gets and
 * how its settings are read. The helpers build the two kinds of entry: elements of pages keep
 * their settings in extInfo, those for experts in content, and classId tells the reader which one
 * to parse.
 */
import { beforeEach, expect, test } from "vitest";
import { Container } from "../../kit/container.ts";
import { AppConfigStore } from "./config_store.ts";
import { MarketingConfig } from "./marketing_config.ts";
import { MarketingPositionTag } from "./marketing_position.ts";
import { ResourceConfigItem } from "./resource_api.ts";

const { match, matchResultPage, matchDataPage, mine, recharge, expertHome, plan } = MarketingPositionTag;

const onPage = (button: string, config: unknown, imgUrl = "") =>
  ResourceConfigItem.create({ button, imgUrl, classId: "app_marking", extInfo: JSON.stringify(config) });
const forExperts = (button: string, config: unknown, imgUrl = "") =>
  ResourceConfigItem.create({ button, imgUrl, classId: "expert_marketing", content: JSON.stringify(config) });

beforeEach(() => {
  // A new store for each test, since the container would otherwise hand on the entries of the test
  // before.
  Container.put(AppConfigStore, new AppConfigStore());
});

const use = (...entries: ResourceConfigItem[]) => {
  Container.find(AppConfigStore).marketing = entries;
};

test("a list of matches shows its own element, or that of the match tab", () => {
  use(onPage(match, { position: "3" }, "tab.png"), onPage(recharge, {}), onPage(mine, {}));
  expect(MarketingConfig.lookup(matchResultPage)?.imgUrl).toBe("tab.png");
  expect(MarketingConfig.resolveForPage(matchResultPage)).toEqual({ show: true, position: 3 });
  // The data page isn't among the match lists, so it doesn't fall back on the entry of the match
  // tab.
  expect(MarketingConfig.resolveForPage(matchDataPage)).toEqual({ show: false, position: -1 });
  expect(MarketingConfig.resolveForPage(recharge)).toEqual({ show: true, position: 0 });
  // Refused although an entry exists: elements of this page are found by their place, through
  // lookupAt.
  expect(MarketingConfig.resolveForPage(mine).show).toBe(false);
  use(onPage(match, {}, "tab.png"), onPage(matchResultPage, {}, "results.png"));
  expect(MarketingConfig.lookup(matchResultPage)?.imgUrl).toBe("results.png");
});

test("a page with several places shows each element in its own", () => {
  use(
    onPage(mine, { position: 2 }, "last.png"),
    onPage(mine, [], "unreadable.png"),
    onPage(mine, {}, "a.png"),
  );
  const shown = [0, 1, 2].map((position) => MarketingConfig.lookupAt(mine, position)?.imgUrl);
  // The unreadable entry becomes null and is passed over; {} lands at position 0 by default, and
  // nothing claims 1.
  expect(shown).toEqual(["a.png", undefined, "last.png"]);
});

test("an element for experts shows on their pages alone", () => {
  const broken = ResourceConfigItem.create({ button: expertHome, classId: "expert_marketing", content: "{" });
  use(broken, forExperts(expertHome, { expertIds: ["12", "15"] }), forExperts(plan, { expertIds: [12] }));
  const shows = (page: MarketingPositionTag, target: string) =>
    MarketingConfig.resolveForPage(page, { target }).show;
  expect(["15", "3", ""].map((target) => shows(expertHome, target))).toEqual([true, false, false]);
  // The search compares without converting, so the number 12 doesn't match the target "12".
  expect(shows(plan, "12")).toBe(false);
});

// The second row's height is (375 - 10 + 10) / 2 = 187.5, and its "x" is read as a margin of 0. A
// width of 0 becomes infinite, a negative height goes back to 80, and a margin that is no list
// makes the whole entry unreadable.
test.each([
  [{}, { width: Number.POSITIVE_INFINITY, height: 80, radius: 8, margin: [], position: 0 }],
  [
    { wh_ratio: 2, margin: [10, "0", "10", "x"] },
    { height: 187.5, margin: [10, 0, 10, 0] },
  ],
  [
    { width: 0, height: -5, radius: "4" },
    { width: Number.POSITIVE_INFINITY, height: 80, radius: 4 },
  ],
  [
    { width: "120", height: "60", align: 2 },
    { width: 120, height: 60, align: 2 },
  ],
  [{ margin: 8 }, null],
  [[], null],
])("%j is read as %j", (config, expected) => {
  use(onPage(match, config));
  const element = MarketingConfig.lookup(match);
  if (expected) expect(element).toMatchObject(expected);
  else expect(element).toBeNull();
});
