import { Session } from "../core/session.ts";
import { showAppGeneralDialog } from "../ui/overlay/app_overlays.tsx";
import type { CouponModel } from "../user/wallet/coupons/coupon_models.ts";
import { PaySheetView } from "./pay_sheet/pay_sheet_view.tsx";
import type { PayOrderRequest, PayResultType } from "./pay_types.ts";

/** Lets the user pay, with one of these coupons if there are any. A user who isn't signed in comes by the login page. */
export async function showPaySheet(
  coupons: readonly CouponModel[],
  request: PayOrderRequest,
): Promise<PayResultType> {
  if (!(await Session.ensureLoggedIn())) return "cancel";
  const sheet = <PaySheetView request={request} coupons={coupons} />;
  return (
    (await showAppGeneralDialog<PayResultType>(sheet, { name: "all_pay", background: "var(--surface)" })) ??
    "cancel"
  );
}
