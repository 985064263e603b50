import { configItemJsonMap } from "../../core/config/config_store.ts";
import { ResourceConfigItems } from "../../core/config/resource_api.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { centreTab, type MainTab } from "./main_tabs.tsx";

export const tabBarKey = "tabBarList";

export interface TabBarLook {
  tabs: readonly MainTab[];
  /** The address of a picture behind the bar; empty for none. */
  background: string;
  iconHeight: number;
  iconTopPadding: number;
  iconBottomPadding: number;
}

/** The tab bar as the editors have dressed it. What came at the last start counts, so that it never changes in use. */
export function dressTabBar(builtInTabs: readonly MainTab[]): TabBarLook {
  const look = { background: "", iconHeight: 24, iconTopPadding: 0, iconBottomPadding: 0 };
  const tabs = builtInTabs.map((tab) => ({ ...tab }));
  for (const entry of StorageService.readModel(tabBarKey, ResourceConfigItems) ?? []) {
    const { button, href, imgUrl, title } = entry;
    if (button === "tab") {
      const { iconh, iconTopPadding, iconBottomPadding } = configItemJsonMap(entry);
      look.background = imgUrl;
      look.iconHeight = numberOr(24, iconh);
      look.iconTopPadding = numberOr(0, iconTopPadding);
      look.iconBottomPadding = numberOr(0, iconBottomPadding);
    }
    if (button === "center" && tabs.length % 2 === 0 && imgUrl && href && title)
      tabs.splice(2, 0, centreTab(title, imgUrl, href));
    for (const tab of imgUrl === "" ? [] : tabs.filter(({ path }) => path === href)) {
      if (button === "item") tab.iconUrl = imgUrl;
      if (button === "selected") tab.selectedIconUrl = imgUrl;
    }
  }
  return { ...look, tabs };
}

const numberOr = (fallback: number, value: unknown) => Number.parseFloat(String(value)) || fallback;
