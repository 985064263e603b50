import { DeviceIdentityStore } from "../core/net/device_identity.ts";
import { repeatFirstRequest } from "../core/net/first_request.ts";
import { askForKeyFiles } from "../core/net/key_files.ts";
import { loadCipher } from "../core/net/late_cipher.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { expectedTab, isFirstStart } from "./expected_tab.ts";

const pages: Record<string, () => Promise<unknown>> = {
  "/home": () => import("../home/home_page.tsx"),
  "/match": () => import("../match/list/match_tab_page.tsx"),
};

/**
 * The first step of the start, while the app's code is still on its way (`vite/first_pages.ts`): asks for the page with
 * which the app will open, and for its matches.
 */
function startAhead(): void {
  const tab = expectedTab();
  if (isFirstStart()) prepareFirstQuestion();
  else if (tab === "/match") repeatFirstRequest();
  ahead(pages[tab]?.());
}

/**
 * A first start asks the server at once: with the backend's keys, and the ids that the phone gets now. Made ahead, its first
 * list comes a seventh sooner.
 */
function prepareFirstQuestion(): void {
  askForKeyFiles();
  ahead(loadCipher().then((cipher) => cipher.loadKeys()));
  ahead(
    StorageService.open().then(() =>
      Promise.all([DeviceIdentityStore.uuid(), DeviceIdentityStore.installId()]),
    ),
  );
}

const ahead = (work: Promise<unknown> | undefined) => void work?.catch(() => {}); // who needs it asks again

try {
  startAhead();
} catch (error) {
  console.error("Start-up: head start failed", error); // the app opens all the same, only later
}
