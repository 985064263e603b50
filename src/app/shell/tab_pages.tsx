import type { TablePage } from "../../core/navigation/app_router.ts";
import { page } from "../root/page_on_demand.tsx";

const soon = page(() => import("../root/coming_soon_page.tsx").then((file) => file.ComingSoonPage));

/** The pages under the main tabs by their paths. */
export const tabPages: Record<string, TablePage> = {
  "/home": soon,
  "/match": page(() => import("../../match/list/match_tab_page.tsx").then((file) => file.MatchTabPage)),
  "/discover": soon,
  "/message": soon,
  "/mine": page(() => import("../../user/mine/mine_page.tsx").then((file) => file.MinePage)),
};
