import { openRechargeAgreement } from "../agreement.ts";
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
      支付即代表您已同意
      <button type="button" onClick={openRechargeAgreement}>
        《用户充值协议》
      </button>
    </p>
  </footer>
);
