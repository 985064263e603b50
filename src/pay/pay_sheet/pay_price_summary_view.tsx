/*
 * Heads the pay sheet with its title, the sum due, the earlier price and the reductions. The
 * controller supplies the figures and its cancel is what the cross calls. Sums are compared and
 * subtracted in cents and turned into text last, so rounding can't make two equal prices differ.
 */
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { useDialogTitleId } from "../../ui/overlay/overlay.tsx";
import { fromCents, payable, toCents } from "../amounts.ts";
import { useDiamondUnit } from "../diamond_unit.ts";
import type { PayController } from "../pay_controller.ts";
import styles from "./pay_sheet.module.css";

/** The amount, what it was before, and what has been taken off. */
export function PayPriceSummaryView({ controller }: { controller: PayController }) {
  const unit = useDiamondUnit();
  const { bill, request, paidHere, totalHere } = controller;
  const due = payable(bill);
  // The request gives the old price in whole units while the bill is in cents. A missing one
  // counts as 0, which keeps the list of reductions away.
  const oldPrice = toCents(request.oldPrice ?? 0);
  // With an old price of 50, a price of 30 and a coupon of 5, the sum due is 25 and 50 is struck
  // through. The list then says 25 off in total, 20 of it from the old price.
  const before = Math.max(oldPrice, bill.price);
  const text = (cents: number) => formatDecimal2(fromCents(cents)) + unit;
  return (
    <header className={styles.summary}>
      <SheetTitle text="支付" onClose={() => controller.cancel()} />
      <p className={styles.amount}>
        {bill.isRecharge ? `¥${formatDecimal2(fromCents(due))}` : formatDecimal2(fromCents(due))}
        {!bill.isRecharge && <small>{unit}</small>}
      </p>
      {before !== due && <s className={styles.before}>{text(before)}</s>}
      {paidHere > 0 && (
        <p className={styles.paid}>
          已付 ¥{formatDecimal2(fromCents(paidHere))} / 共 ¥{formatDecimal2(fromCents(totalHere))}
        </p>
      )}
      {oldPrice > bill.price && (
        <dl className={styles.reductions}>
          <Reduction name="共减" amount={text(oldPrice - due)} />
          <Reduction name="原价立减" amount={text(oldPrice - bill.price)} />
        </dl>
      )}
    </header>
  );
}

const Reduction = ({ name, amount }: { name: string; amount: string }) => (
  <div>
    <dt>{name}</dt>
    <dd>-{amount}</dd>
  </div>
);

/**
 * The heading takes its id from the dialog around it, so this has to be rendered inside one.
 */
export const SheetTitle = ({ text, onClose }: { text: string; onClose: () => void }) => (
  <div className={styles.title}>
    <h2 id={useDialogTitleId()}>{text}</h2>
    <button type="button" aria-label="关闭" onClick={onClose}>
      <AppImage src="assets/images/common/close_black.png" width={14} />
    </button>
  </div>
);
