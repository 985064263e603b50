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

export const PayConfirmBar = ({ text = "确认支付", isBusy, isFaded, onConfirm }: PayConfirmBarProps) => (
  <footer className={styles.bar}>
    <button
      type="button"
      className={styles.confirm}
      data-faded={isFaded}
      aria-busy={isBusy}
      disabled={isBusy}
      onClick={onConfirm}
    >
      {isBusy ? "支付中..." : text}
    </button>
    <p>
      <AgreementLinks lead="支付即代表您已同意" agreements={[rechargeAgreement]} />
    </p>
  </footer>
);
