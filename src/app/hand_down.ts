import { Settings } from "../core/environment/settings.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { loadToOpen } from "../core/navigation/load_to_open.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { Session } from "../core/session.ts";
import { loadOrTell } from "../kit/late_files.ts";
import { type VendorOutcome, type VendorScreen, VendorScreens } from "../platform/vendor_screens.ts";

/** Gives the lower floors what they need of the upper ones. The pages come with `openMainPage`. */
export function handDown(): void {
  AppNetwork.askForRealName.fill(askForRealName);
  Session.markPlace.fill(() => AppRouter.markPlace());
  if (Settings.isDemo) VendorScreens.standIn.fill(showVendorSheet);
}

const loadVendorSheet = loadOrTell(() => import("../ui/dialogs/vendor_sheet.tsx"));

/** A browser has no vendor's app to open. */
const showVendorSheet = async (screen: VendorScreen): Promise<VendorOutcome> =>
  (await loadVendorSheet())?.showVendorSheet(screen) ?? "failed";

const loadRealNameStep = loadToOpen(() => import("./ask_for_real_name.ts"));

const askForRealName = async () => (await loadRealNameStep())?.askForRealName();
