import { type ComponentType, lazy } from "react";

const page = (load: () => Promise<ComponentType>) => lazy(async () => ({ default: await load() }));

const soon = () => import("../root/coming_soon_page.tsx").then((file) => file.ComingSoonPage);

/** The pages under the main tabs by their paths. */
export const tabPages: Record<string, ComponentType> = {
  "/home": page(soon),
  "/match": page(() => import("../../match/list/match_tab_page.tsx").then((file) => file.MatchTabPage)),
  "/discover": page(soon),
  "/message": page(soon),
  "/mine": page(() => import("../../user/mine/mine_page.tsx").then((file) => file.MinePage)),
};
