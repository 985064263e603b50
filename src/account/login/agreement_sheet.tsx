import { AgreementLinks } from "../../ui/controls/agreement_row.tsx";
import { DialogCard } from "../../ui/dialogs/dialog_card.tsx";
import { showAppDialog } from "../../ui/overlay/app_overlays.tsx";
import { loginAgreements } from "../agreement_urls.ts";
import styles from "./agreement_sheet.module.css";

const buttons = [
  { text: "不同意", result: "cancel" },
  { text: "同意并继续", result: "confirm" },
] as const;

/** True when the user agrees to the texts that signing in asks for. */
export async function showAgreementSheet(): Promise<boolean> {
  const card = (
    <DialogCard
      className={styles.card}
      buttons={buttons}
      extra={<AgreementLinks agreements={loginAgreements} />}
    />
  );
  return (
    (await showAppDialog(card, { barrierDismissible: false, label: "服务协议和隐私政策" })) === "confirm"
  );
}
