import { AppDialog } from "../../ui/dialogs/app_dialog.tsx";
import { showAppDialog } from "../../ui/overlay/app_overlays.tsx";

/** Says that a code leads nowhere, until the user has read it. */
export async function showUnrecognisedCode(text: string): Promise<void> {
  await showAppDialog(<AppDialog type="notice" content={text} />, { barrierDismissible: false });
}
