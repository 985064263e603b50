import type { TablePage } from "../../core/navigation/app_router.ts";
import { MatchTabPage } from "../../match/list/match_tab_page.tsx";
import { page } from "../root/page_on_demand.tsx";

const soon = page(() => import("../root/coming_soon_page.tsx").then((file) => file.ComingSoonPage));

/** The pages under the main tabs by their paths. Most people open the app for the matches: they come with it. */
export const tabPages: Record<string, TablePage> = {
  "/home": soon,
  "/match": { render: () => <MatchTabPage /> },
  "/discover": soon,
  "/message": soon,
  "/mine": page(() => import("../../user/mine/mine_page.tsx").then((file) => file.MinePage)),
};
