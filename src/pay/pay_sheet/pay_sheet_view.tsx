import type { CouponModel } from "../../account/coupons/coupon_models.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { needsTopUp } from "../amounts.ts";
import { PayController } from "../pay_controller.ts";
import type { PayOrderRequest } from "../pay_types.ts";
import { PayChannelListView } from "./pay_channel_list_view.tsx";
import { PayConfirmBar } from "./pay_confirm_bar.tsx";
import { PayPriceSummaryView } from "./pay_price_summary_view.tsx";
import styles from "./pay_sheet.module.css";
import { PaySheetBody } from "./pay_sheet_body.tsx";
import { useStayOpenWhile } from "./use_stay_open.ts";

interface PaySheetViewProps {
  request: PayOrderRequest;
  coupons: readonly CouponModel[] | null;
}

/** What a purchase costs, and what it is paid with. Closes with a `PayResultType`. */
export function PaySheetView({ request, coupons }: PaySheetViewProps) {
  const route = useRoute();
  const controller = useController(PayController, () => new PayController(request, coupons, route.close));
  useStayOpenWhile(controller, () => !controller.mayLeave);
  return (
    <div className={styles.sheet}>
      <PayPriceSummaryView controller={controller} />
      <div className={styles.rows} inert={controller.isBusy}>
        <PaySheetBody controller={controller} />
        {needsTopUp(controller.bill) && <PayChannelListView controller={controller} />}
      </div>
      <PayConfirmBar
        text={controller.confirmButtonText}
        isBusy={controller.isBusy}
        isFaded={controller.isBalanceLoaded && !controller.canPay}
        onConfirm={() => controller.confirmPay()}
      />
    </div>
  );
}
