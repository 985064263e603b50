import { useState } from "react";
import { EnvConfig } from "../../core/environment/env_config.ts";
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

const outcomes: readonly [text: string, outcome: VendorOutcome][] = [
  ["取消", "cancelled"],
  ["无法打开", "failed"],
];

function VendorSheet({ title, acceptText, agreements, payment }: VendorScreen) {
  const route = useRoute();
  const [agreed, setAgreed] = useState(false);
  const accept = async () => {
    if (agreements && !agreed) return showToastMessage("请先阅读并同意以下协议");
    route.close(payment === undefined || (await reportPayment(payment)) ? "accepted" : "failed");
  };
  const payAndLeave = async () => {
    await reportPayment(payment!);
    route.close("unanswered");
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
        {outcomes.map(([text, outcome]) => (
          <button key={outcome} type="button" onClick={() => route.close(outcome)}>
            {text}
          </button>
        ))}
      </div>
      {payment !== undefined && (
        <div className={styles.others}>
          <button type="button" onClick={payAndLeave}>
            付款后自行返回
          </button>
          <button type="button" onClick={() => route.close("unanswered")}>
            未付款自行返回
          </button>
        </div>
      )}
    </div>
  );
}

/** The vendor tells the backend. False when that can't be reached, or when it has been paid before. */
async function reportPayment(payment: string): Promise<boolean> {
  try {
    const reply = await fetch(`${EnvConfig.baseUrl}/demo/pay`, {
      method: "POST",
      body: JSON.stringify({ payment }),
    });
    return (await reply.json()).isPaid;
  } catch {
    return false;
  }
}
