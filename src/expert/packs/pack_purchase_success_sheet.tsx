/*
 * Confirms a purchase and tells of its coupon; the whole card sits inside one button, so a tap on
 * its text closes the route too, which gives no answer.
 */
import { useRoute } from "../../kit/page_stack_view.tsx";
import { assetBackground } from "../../ui/images/asset_background.ts";
import styles from "./pack_purchase_success_sheet.module.css";

/** After a purchase that brought a coupon; a tap closes it. */
export function PackPurchaseSuccessSheet() {
  const route = useRoute();
  return (
    <button type="button" className={styles.layer} onClick={() => route.close()}>
      <span className={styles.card} style={assetBackground("assets/images/common/alert/alert_success.png")}>
        <strong className={styles.title}>购买成功</strong>
        优惠券已发放至您的账户 仅限App使用
      </span>
    </button>
  );
}
