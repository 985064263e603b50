import type { TablePage } from "../../core/navigation/app_router.ts";
import { MatchTabPage } from "../../match/list/match_tab_page.tsx";
import { openWebPage } from "../../pages/web_pages.ts";
import { page } from "../root/page_on_demand.tsx";
import { centrePath } from "./tab_bar_config.ts";

const soon = page(() => import("../root/coming_soon_page.tsx").then((file) => file.ComingSoonPage));

/** The pages under the main tabs by their paths. Most people open the app for the matches: they come with it. */
export const tabPages: Record<string, TablePage> = {
  "/home": soon,
  "/match": { render: () => <MatchTabPage /> },
  "/discover": soon,
  [centrePath]: page(
    () => import("../../web/main_center_web_page.tsx").then((file) => file.MainCenterWebPage),
    openWebPage,
  ),
  "/message": soon,
  "/mine": page(() => import("../../mine/mine_page.tsx").then((file) => file.MinePage)),
};
