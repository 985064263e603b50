import { DeviceIdentityStore } from "../core/net/device_identity.ts";
import { repeatFirstRequest } from "../core/net/first_request.ts";
import { askForKeyFiles } from "../core/net/key_files.ts";
import { loadCipher } from "../core/net/late_cipher.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { Preferences } from "../platform/preferences.ts";

/** Most people open the app for the matches. Until the server has chosen, nobody knows better. */
export const likeliestTab = "/match";

const pages: Record<string, () => Promise<unknown>> = {
  "/home": () => import("../home/home_page.tsx"),
  "/match": () => import("../match/list/match_tab_page.tsx"),
};

const key = "first_page";

export const rememberFirstPage = (path: string): unknown => Preferences.write(key, path);

/** Runs before the app does, while its code is still on its way: see `vite/first_pages.ts`. */
function startAhead(): void {
  const chosen = Preferences.read(key);
  if (chosen === "/match") send(async () => repeatFirstRequest());
  const opening = StorageService.open();
  if (chosen === null) {
    // A first start asks the server at once.
    askForKeyFiles();
    send(async () => (await loadCipher()).loadKeys());
    send(() => opening.then(makeIds));
  }
  send(pages[String(chosen ?? likeliestTab)]);
}

const makeIds = () => Promise.all([DeviceIdentityStore.uuid(), DeviceIdentityStore.installId()]);

const send = (load?: () => Promise<unknown>) => void load?.().catch(() => {}); // who needs it asks again

startAhead();
