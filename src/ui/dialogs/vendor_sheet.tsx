import { useState } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { showToastMessage } from "../../kit/toast.ts";
import type { VendorOutcome, VendorScreen } from "../../platform/vendor_screens.ts";
import { AgreementRow } from "../controls/agreement_row.tsx";
import { PrimaryButton } from "../controls/primary_button.tsx";
import { showAppGeneralDialog } from "../overlay/app_overlays.tsx";
import { useDialogTitleId } from "../overlay/overlay.tsx";
import styles from "./vendor_sheet.module.css";

/** Stands in for a vendor's own screen: a person chooses how it ends. */
export const showVendorSheet = async (screen: VendorScreen): Promise<VendorOutcome> =>
  (await showAppGeneralDialog<VendorOutcome>(<VendorSheet {...screen} />, {
    background: "var(--surface)",
  })) ?? "cancelled";

function VendorSheet({ title, acceptText, agreements }: VendorScreen) {
  const route = useRoute();
  const [agreed, setAgreed] = useState(false);
  const accept = () => {
    if (agreements && !agreed) showToastMessage("请先阅读并同意以下协议");
    else route.close("accepted");
  };
  return (
    <div className={styles.sheet}>
      <h2 id={useDialogTitleId()} className={styles.title}>
        {title}
      </h2>
      <p className={styles.note}>演示环境，请选择这一步的结果</p>
      <PrimaryButton onClick={accept}>{acceptText}</PrimaryButton>
      {agreements && <AgreementRow agreements={agreements} agreed={agreed} onChange={setAgreed} />}
      <div className={styles.others}>
        <button type="button" onClick={() => route.close("cancelled")}>
          取消
        </button>
        <button type="button" onClick={() => route.close("failed")}>
          无法打开
        </button>
      </div>
    </div>
  );
}
