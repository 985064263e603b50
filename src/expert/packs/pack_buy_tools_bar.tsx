/*
 * Prices the term that the user has chosen and starts the payment for it. The selected coupon
 * comes from the controller's sale, and both buttons hand over the controller itself, from which
 * the purchase reads the term again. A pack without updates of its own also gets a hint that
 * explains where its plans are read.
 */
import { priceWith } from "../../pay/coupon_choice.ts";
import { useDiamondUnit } from "../../pay/diamond_unit.ts";
import { showConfirmSheet } from "../../ui/dialogs/confirm_sheet.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import styles from "./pack_buy_tools_bar.module.css";
import { PackPriceBar } from "./pack_price_bar.tsx";
import { buyWithDiamonds, buyWithPoints } from "./pack_purchase.tsx";
import type { PackPurchaseController } from "./pack_purchase_controller.ts";
import { costOf, hasUpdates, type PackTerm, whereToRead } from "./pack_terms.ts";

interface PackBuyToolsBarProps {
  pack: ExpertPackModel;
  term: PackTerm;
  controller: PackPurchaseController;
}

/** What the chosen duration costs, and the ways to pay it. */
export function PackBuyToolsBar({ pack, term, controller }: PackBuyToolsBarProps) {
  const { amount, unit } = costOf(term, useDiamondUnit());
  // The coupon is taken off what is shown here, so the figure changes as soon as another coupon or
  // term is selected and the bar renders again.
  const price = priceWith(amount, controller.sale.coupons.selected);
  // At least the plain price, so that a coupon shows its effect even without an old price: if it
  // brings 88 down to 68, 88 is struck through. For a term without a price in diamonds it is 0,
  // which no price of 0 or more falls below, so nothing is struck.
  const oldPrice = term.price > 0 ? Math.max(term.oldPrice, term.price) : 0;
  return (
    <PackPriceBar
      price={price}
      unit={unit}
      oldPrice={price < oldPrice ? oldPrice : null}
      isTight
      above={
        !hasUpdates(pack) && (
          <button type="button" className={styles.hint} onClick={() => explainSubscription(pack)}>
            支付后可在该专家主页方案频道查看方案
            <AppImage src="assets/images/plan/tag/plan_tips.png" width={14} />
          </button>
        )
      }
    >
      <span className={styles.buttons}>
        {term.points > 0 && (
          <button type="button" data-kind="points" onClick={() => buyWithPoints(controller)}>
            紫钻解锁
          </button>
        )}
        {term.price > 0 && (
          <button type="button" onClick={() => buyWithDiamonds(controller)}>
            红钻解锁
          </button>
        )}
      </span>
    </PackPriceBar>
  );
}

/**
 * The sheet only informs; its answer isn't used, so both buttons do the same.
 */
const explainSubscription = (pack: ExpertPackModel) =>
  showConfirmSheet({
    title: "订阅查看说明",
    content: `支付后${whereToRead(pack)}`,
    cancelText: "取消",
    confirmText: "知道了",
  });
