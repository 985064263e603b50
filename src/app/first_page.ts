/** Most people open the app for the matches. Until the server has chosen, nobody knows better. */
export const likeliestTab = "/match";

const pages: Record<string, () => Promise<unknown>> = {
  "/home": () => import("../home/home_page.tsx"),
  "/match": () => import("../match/list/match_tab_page.tsx"),
};

const key = "first_page";

/** Sends for the page that the server has chosen at last: its code comes beside the app's own, not after it. */
export function sendForFirstPage(): void {
  const chosen = readChosen();
  if (chosen === null) send(() => import("../core/net/payload_cipher.ts")); // a first start asks the server at once
  send(pages[chosen ?? likeliestTab]);
}

export function rememberFirstPage(path: string): void {
  try {
    localStorage.setItem(key, path);
  } catch {} // the next start takes a little longer
}

function readChosen(): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null; // the storage is closed to the app
  }
}

const send = (load?: () => Promise<unknown>) => void load?.().catch(() => {}); // who needs it asks again
