/*
 * Turns the flat list of editors' entries into the layout of a front page. Banners and menus are
 * collected, while matches, live rooms and the feed are taken from the first entry whose settings
 * can be read. Sizes come from a separate config entry, with a default for whatever is missing or
 * unusable, so the views can use the numbers without checks of their own.
 */
import { configItemJsonMap } from "../../core/config/config_store.ts";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { gapOr, intWithin, mapOf, sizeOr, trimmedText } from "../editor_values.ts";
import {
  type HomeLiveSource,
  type HomeMatchSource,
  type NewsTabsConfig,
  readFeed,
  readLiveSource,
  readMatchSource,
} from "./section_sources.ts";

type Given = Record<string, unknown>;

const bannerLayout = (given: Given) => ({
  aspectWidth: sizeOr(360, given.aspectWidth),
  aspectHeight: sizeOr(110, given.aspectHeight),
  ...outerGaps(given),
});
export type HomeBannerLayout = ReturnType<typeof bannerLayout>;

/**
 * Counts have a lower and an upper bound: 9 columns become 8, and 0 rows become 1.
 */
const menuLayout = (given: Given) => ({
  columnCount: intWithin(1, 8, 4, given.columnCount),
  rowCount: intWithin(1, 4, 1, given.rowCount),
  paddingTop: gapOr(8, given.paddingTop),
  paddingBottom: gapOr(8, given.paddingBottom),
  paddingRow: gapOr(8, given.paddingRow),
  contentHeight: sizeOr(72, given.contentHeight),
  imgWidth: sizeOr(40, given.imgWidth),
  imgHeight: sizeOr(40, given.imgHeight),
  textOffset: gapOr(5, given.textOffset),
  fontSize: sizeOr(12, given.fontSize),
  ...outerGaps(given),
});
export type HomeMenuLayout = ReturnType<typeof menuLayout>;

/**
 * The fallback uses || because a text of nothing but spaces is trimmed to an empty one, which ??
 * would let through.
 */
const matchLayout = (given: Given) => ({
  rowHeight: sizeOr(80, given.rowHeight),
  moreText: trimmedText(given.moreText) || "更多热门赛事",
  ...outerGaps(given),
});
export type HomeMatchLayout = ReturnType<typeof matchLayout>;

const liveLayout = (given: Given) => ({
  columnCount: intWithin(1, 4, 2, given.columnCount),
  spacing: gapOr(8, given.spacing),
  childAspectRatio: sizeOr(1.15, given.childAspectRatio),
  ...outerGaps(given),
});
export type HomeLiveLayout = ReturnType<typeof liveLayout>;

const feedLayout = (given: Given) => ({
  itemSpacing: gapOr(8, given.itemSpacing),
  ...outerGaps(given),
});
export type HomeFeedLayout = ReturnType<typeof feedLayout>;

/**
 * Used by the layouts above, which works because they are called after the module has been set up.
 */
const outerGaps = (given: Given) => ({
  marginHorizontal: gapOr(8, given.marginHorizontal),
  marginTop: gapOr(8, given.marginTop),
});

const readComponents = (given: Given) => ({
  banner: bannerLayout(mapOf(given.banner)),
  menu: menuLayout(mapOf(given.menu)),
  match: matchLayout(mapOf(given.match)),
  live: liveLayout(mapOf(given.live)),
  feed: feedLayout(mapOf(given.feed)),
});

/** How a front page is put together, from the editors' list of its entries. */
export interface HomeLayoutConfig {
  /** The entries that are shown, in the order of the page. */
  sections: readonly ResourceConfigItem[];
  banners: readonly ResourceConfigItem[];
  menus: readonly ResourceConfigItem[];
  components: ReturnType<typeof readComponents>;
  /**
   * Null here, as for the two below, means that the page has no such section.
   */
  matchSource: HomeMatchSource | null;
  liveSource: HomeLiveSource | null;
  feed: NewsTabsConfig | null;
}

/** What can't be read, or what this app doesn't know, is left out. */
export function readHomeLayout(items: readonly ResourceConfigItem[]): HomeLayoutConfig {
  // The first config entry counts. Without one the components are still complete, made up of
  // defaults.
  const config = items.find(({ button }) => button === "config") ?? null;
  const pictures = items.filter(({ imgUrl }) => imgUrl.trim() !== "");
  const banners = pictures.filter(({ button }) => button === "banner");
  // A menu needs a title besides its picture, while a banner does with the picture alone.
  const menus = pictures.filter(({ button, title }) => button === "menu" && title.trim() !== "");
  const match = firstUsable(items, "match", readMatchSource);
  const live = firstUsable(items, "live", readLiveSource);
  const feed = firstUsable(items, "feed", readFeed);
  // Holds the entries themselves and not their kinds, so a second match or feed stays out.
  // Filtering the original list by it keeps the editors' order. An undefined from a missing
  // section equals no entry.
  const taken = new Set([...banners, ...menus, match?.item, live?.item, feed?.item]);
  return {
    sections: items.filter((item) => taken.has(item)),
    banners,
    menus,
    components: readComponents(mapOf(configItemJsonMap(config).components)),
    matchSource: match?.settings ?? null,
    liveSource: live?.settings ?? null,
    feed: feed?.settings ?? null,
  };
}

/** Of matches, live rooms and feeds a page has one each: the first entry with settings that make sense. */
function firstUsable<T>(
  items: readonly ResourceConfigItem[],
  kind: string,
  read: (given: Given) => T | null,
): { item: ResourceConfigItem; settings: T } | undefined {
  for (const item of items) {
    // Entries of another kind aren't read. If the settings are unusable the search goes on: of
    // matches with no league, league 12 and league 7, the one with 12 is taken.
    const settings = item.button === kind ? read(configItemJsonMap(item)) : null;
    if (settings) return { item, settings };
  }
  return undefined;
}
