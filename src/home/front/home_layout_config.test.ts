/*
 * Checks how the editors' entries become a layout and how the settings of matches, live rooms and
 * feeds are read. The cases are mostly about values that are missing, out of range or of the wrong
 * type, which have to end in a default, a bound or a section left out.
 */
import { expect, test } from "vitest";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { readHomeLayout } from "./home_layout_config.ts";
import { coversLeague, planQuery, readFeed, readLiveSource, readMatchSource } from "./section_sources.ts";

const entry = (button: string, content: unknown = {}, more: Partial<ResourceConfigItem> = {}) =>
  ResourceConfigItem.create({ button, content: JSON.stringify(content), ...more });

test("the page has the editors' order; what is unknown, incomplete or a second of its kind is left out", () => {
  const layout = readHomeLayout([
    entry("feed", { tabs: [{ type: "video" }] }),
    entry("match", { leagueIds: [] }),
    entry("feed", { tabs: [{ type: "news" }] }),
    entry("banner", {}, { imgUrl: " " }),
    entry("menu", {}, { imgUrl: "/a.png", title: " " }),
    entry("weather"),
    entry("menu", {}, { imgUrl: "/a.png", title: "积分" }),
    entry("match", { leagueIds: [12] }),
    entry("match", { leagueIds: [7] }),
    entry("banner", {}, { imgUrl: "/b.png" }),
    entry("live", "{"),
    entry("config", { components: { match: { moreText: " 全部 ", rowHeight: "60" }, feed: 5 } }),
  ]);
  // The first feed has no known tab and the first match no league, so the next of their kind take
  // the place. The live entry stays although its content is no object, since live rooms can do
  // without settings.
  expect(layout.sections.map(({ button }) => button)).toEqual(["feed", "menu", "match", "banner", "live"]);
  expect([layout.banners.length, layout.menus.length]).toEqual([1, 1]);
  expect(layout.matchSource?.leagueIds).toEqual([12]);
  expect(layout.components.match).toEqual({
    moreText: "全部",
    rowHeight: 60,
    marginHorizontal: 8,
    marginTop: 8,
  });
  // The number 5 is no set of sizes, so the feed falls back to its defaults.
  expect(layout.components.feed).toEqual({ itemSpacing: 8, marginHorizontal: 8, marginTop: 8 });
});

// Counts go to the nearest bound, 9 columns becoming 8, while unusable sizes and gaps go to their
// default. Zero is a valid gap but not a valid size.
test.each([
  [{ menu: { columnCount: 9 } }, "menu", { columnCount: 8 }],
  [{ menu: { rowCount: "0", fontSize: -1 } }, "menu", { rowCount: 1, fontSize: 12 }],
  [{ banner: { aspectHeight: 0, marginTop: -3 } }, "banner", { aspectHeight: 110, marginTop: 8 }],
  [{ banner: { aspectWidth: " 345.5 ", marginTop: 0 } }, "banner", { aspectWidth: 345.5, marginTop: 0 }],
  [{ live: { childAspectRatio: "wide", spacing: "" } }, "live", { childAspectRatio: 1.15, spacing: 8 }],
] as const)("the sizes %j give %s %j", (components, name, expected) => {
  expect(readHomeLayout([entry("config", { components })]).components[name]).toMatchObject(expected);
});

// League ids are made whole and unique: "12" and 12 are one, and 7.9 counts as 7. A missing
// show_status means the statuses 1 to 6, but null means none. The limit is held between 1 and 3.
test.each([
  [{ leagueIds: ["12", 12, "x", 7.9] }, { leagueIds: [12, 7], showStatus: [1, 2, 3, 4, 5, 6], limit: 3 }],
  [
    { leagueIds: [3], show_status: null, limit: 0 },
    { showStatus: [], limit: 1, sportsId: 1, moreTarget: null },
  ],
  [
    { leagueIds: [3], limit: 10, moreTarget: { leagueId: "36" } },
    { limit: 3, moreTarget: { leagueId: 36, tab: "schedule" } },
  ],
  [{ leagueIds: [3], moreTarget: { tab: "team" } }, { moreTarget: null }],
])("the matches of %j are %j", (given, expected) => {
  expect(readMatchSource(given)).toMatchObject(expected);
});

// No league, or league 0, stands for no restriction.
test.each([
  [{}, [true, true], 4],
  [{ leagueIds: "0", limit: 50 }, [true, true], 20],
  [{ leagueIds: "12" }, [true, false], 4],
  [{ leagueIds: [7, 12] }, [true, false], 4],
])("the live rooms of %j cover leagues 12 and 13: %j", (given, covered, limit) => {
  const source = readLiveSource(given)!;
  expect([12, 13].map((league) => coversLeague(source, league))).toEqual(covered);
  expect(source.limit).toBe(limit);
});

test("a feed has the lists that can be read, and opens with one of them", () => {
  const feed = readFeed({
    tabs: [{ type: " news " }, "plan", { type: "plan", leagueId: "" }, { type: "plan", leagueId: 0 }],
    defaultTab: "video",
    pageSize: "100",
  })!;
  // The bare string and the plan with a blank league are dropped, the unknown default gives way to
  // the first tab, and 100 is cut to 50.
  expect(feed).toEqual({
    tabs: [{ type: "news" }, { type: "plan", searchType: 15, sportsId: 1, leagueId: 0 }],
    defaultTab: "news",
    pageSize: 50,
  });
  // League 0 is left out of the query.
  expect(planQuery(feed.tabs[1] as never)).toEqual({ searchType: 15, sportsId: 1 });
  // Unreadable leagues drop the entry; taking them for no restriction would show rooms of other
  // leagues.
  expect(readLiveSource({ leagueIds: "abc" })).toBeNull();
});
