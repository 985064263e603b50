import type { TablePage } from "../../core/navigation/app_router.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { page } from "../root/page_on_demand.tsx";

export interface MainTab {
  path: string;
  title: string;
  page: TablePage;
  /** Asks for what the page shows first while the app is still starting. */
  askAhead?: () => Promise<void>;
  icon: string;
  selectedIcon: string;
  /** The addresses of what the editors show in their place. */
  iconUrl?: string;
  selectedIconUrl?: string;
  /** What links call the tab, besides its path. */
  linkName?: string;
  pageType?: PageType;
  /** The editors plan pop-ups for the tab, under its title. */
  hasPopUps?: boolean;
  /** Counts how often it is chosen. */
  event?: string;
  /** The page shows something down to the tab bar, which a line would cut. */
  hasNoLineBelow?: boolean;
  /** The address of the web page that stands under the tab. */
  webPage?: string;
}

const icons = (name: string) => ({
  icon: `assets/images/tabbar/tabbar_${name}_item.png`,
  selectedIcon: `assets/images/tabbar/tabbar_${name}_selected_item.png`,
});

/** The main tabs in their order. */
export const mainTabs: readonly MainTab[] = [
  {
    path: "/home",
    title: "首页",
    page: page(() => import("../../home/home_page.tsx").then((file) => file.HomePage)),
    askAhead: () => import("../../home/home_page.tsx").then((file) => file.askForHomeAhead()),
    ...icons("home"),
    linkName: "首页",
    pageType: PageType.home,
    hasPopUps: true,
    event: "tabbar_index_home",
  },
  {
    path: "/match",
    title: "比赛",
    page: page(() => import("../../match/list/match_tab_page.tsx").then((file) => file.MatchTabPage)),
    askAhead: () => import("../../match/list/match_tab_page.tsx").then((file) => file.askForMatchesAhead()),
    ...icons("match"),
    pageType: PageType.match,
    hasPopUps: true,
    event: "tabbar_index_match",
  },
  {
    path: "/discover",
    title: "发现",
    page: page(() => import("../../home/discover/discover_page.tsx").then((file) => file.DiscoverPage)),
    ...icons("discover"),
    hasPopUps: true,
  },
  {
    path: "/message",
    title: "消息",
    page: page(() =>
      import("../../messages/centre/message_center_page.tsx").then((file) => file.MessageCenterPage),
    ),
    ...icons("message"),
    linkName: "/messageCenter",
    pageType: PageType.message,
  },
  {
    path: "/mine",
    title: "我的",
    page: page(() => import("../../mine/load_mine_page.ts").then((file) => file.loadMinePage())),
    ...icons("mine"),
    pageType: PageType.mine,
    hasPopUps: true,
    event: "tabbar_index_my",
    hasNoLineBelow: true,
  },
];

/** The tab in the middle, with a web page of the editors' choice. */
export const centreTab = (title: string, icon: string, webPage: string): MainTab => ({
  path: "/mainCenter",
  title,
  page: page(
    () => import("../../web/main_center_web_page.tsx").then((file) => file.MainCenterWebPage),
    openWebPage,
  ),
  icon,
  selectedIcon: icon,
  hasNoLineBelow: true,
  webPage,
});
