/** Most people open the app for the matches. Until the server has chosen, nobody knows better. */
export const likeliestTab = "/match";

const pages: Record<string, () => Promise<unknown>> = {
  "/home": () => import("../home/home_page.tsx"),
  "/match": () => import("../match/list/match_tab_page.tsx"),
};

const key = "first_page";

/** Sends for the page that the app opened with the last time: its code comes beside the app's own, not after it. */
export function sendForFirstPage(): void {
  const last = readLast();
  if (last === null) send(() => import("../core/net/payload_cipher.ts")); // a first start asks the server at once
  send(pages[last ?? likeliestTab]);
}

export function rememberFirstPage(path: string): void {
  try {
    localStorage.setItem(key, path);
  } catch {} // the next start takes a little longer
}

function readLast(): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null; // the storage is closed to the app
  }
}

const send = (load?: () => Promise<unknown>) => void load?.().catch(() => {}); // who needs it asks again
