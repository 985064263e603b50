import { repeatFirstRequest } from "../core/net/first_request.ts";
import { expectedTab } from "./expected_tab.ts";

const pages: Record<string, () => Promise<unknown>> = {
  "/home": () => import("../home/home_page.tsx"),
  "/match": () => import("../match/list/match_tab_page.tsx"),
};

/**
 * The first step of the start, while the app's code is still on its way (`vite/first_pages.ts`): asks for the page with
 * which the app will open, and for its matches.
 */
async function startAhead(): Promise<void> {
  const tab = expectedTab();
  if (tab === "/match") repeatFirstRequest();
  await pages[tab]?.();
}

startAhead().catch(() => {}); // what has failed is asked for again
