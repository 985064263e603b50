import { useEffect, useState } from "react";
import { rechargeAgreement } from "../../account/agreement_urls.ts";
import { AgreementLinks } from "../../ui/controls/agreement_row.tsx";
import styles from "./pay_sheet.module.css";

interface PayConfirmBarProps {
  text?: string;
  isBusy: boolean;
  /** Something is still missing; a tap says what. */
  isFaded?: boolean;
  onConfirm: () => void;
}

/** The second of two quick taps on "buy" would land on the sheet that is just rising. */
const risingMs = 600;

export function PayConfirmBar({ text = "确认支付", isBusy, isFaded, onConfirm }: PayConfirmBarProps) {
  const [isRising, setRising] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setRising(false), risingMs);
    return () => clearTimeout(timer);
  }, []);
  return (
    <footer className={styles.bar}>
      <button
        type="button"
        className={styles.confirm}
        data-faded={isFaded}
        aria-busy={isBusy}
        disabled={isBusy || isRising}
        onClick={onConfirm}
      >
        {isBusy ? "支付中..." : text}
      </button>
      <p>
        <AgreementLinks lead="支付即代表您已同意" agreements={[rechargeAgreement]} />
      </p>
    </footer>
  );
}
