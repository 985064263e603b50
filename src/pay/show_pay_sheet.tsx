import type { CouponModel } from "../account/coupons/coupon_models.ts";
import { openSheetToPay } from "./open_sheet.ts";
import { PaySheetView } from "./pay_sheet/pay_sheet_view.tsx";
import type { PayOrderRequest, PayResultType } from "./pay_types.ts";

/** Lets the user pay, with one of these coupons if there are any; null when they could not be loaded. */
export const showPaySheet = (
  coupons: readonly CouponModel[] | null,
  request: PayOrderRequest,
): Promise<PayResultType> => openSheetToPay("all_pay", <PaySheetView request={request} coupons={coupons} />);
