import { configItemJsonMap } from "../../core/config/config_store.ts";
import { ResourceConfigItems } from "../../core/config/resource_api.ts";
import { StorageService } from "../../core/storage/storage_service.ts";

export const tabBarKey = "tabBarList";

/** The tab in the middle, with a web page of the editors' choice. */
export const centrePath = "/mainCenter";

export interface MainTab {
  title: string;
  path: string;
  icon: string;
  selectedIcon: string;
  /** The addresses of what the editors show in their place. */
  iconUrl?: string;
  selectedIconUrl?: string;
  /** The address of the web page that stands under the tab. */
  webPage?: string;
}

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
      tabs.splice(2, 0, { title, path: centrePath, icon: imgUrl, selectedIcon: imgUrl, webPage: href });
    for (const tab of imgUrl === "" ? [] : tabs.filter(({ path }) => path === href)) {
      if (button === "item") tab.iconUrl = imgUrl;
      if (button === "selected") tab.selectedIconUrl = imgUrl;
    }
  }
  return { ...look, tabs };
}

const numberOr = (fallback: number, value: unknown) => Number.parseFloat(String(value)) || fallback;
