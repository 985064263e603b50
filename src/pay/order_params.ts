import type { CouponModel } from "../account/coupons/coupon_models.ts";
import { type Bill, fromCents, needsTopUp, nextPayment } from "./amounts.ts";
import type { PayChannelConfig } from "./channel_config.ts";
import { type PayOrderRequest, paymentTypes, saleKinds } from "./pay_types.ts";

/** What the user has chosen when the button was tapped. An attempt keeps it, whatever is chosen meanwhile. */
export interface Attempt {
  coupon: CouponModel | null;
  channel: PayChannelConfig | null;
  saleCode: string;
  bill: Bill;
}

type Params = Record<string, unknown>;

/**
 * What an attempt sends. Every attempt starts from the page's own parameters, so that nothing of an earlier one, such
 * as a coupon that was taken off again, is sent with it.
 */
export function orderParams(type: PayOrderRequest["type"], own: Readonly<Params>, attempt: Attempt): Params {
  const { coupon, channel, saleCode, bill } = attempt;
  const payment = needsTopUp(bill) ? nextPayment(bill) : null;
  const { itemId, ...others } = own;
  return {
    ...others,
    // A package is bought whole or not at all.
    ...(itemId !== undefined && payment?.amount === bill.price && { itemId }),
    ...(coupon && { couponId: coupon.id, couponGold: coupon.gold }),
    ...(saleCode !== "" && { saleCode }),
    bigType: channel?.key ?? null,
    types: paymentTypes,
    ...(payment?.isLast && purchase(type, own, attempt)),
    ...(payment ? { payAmt: fromCents(payment.amount) } : { freeAmt: fromCents(bill.discount) }),
    backUrl: "android?pay=success",
  };
}

/** The payment that completes the amount also buys what it is for. */
function purchase(type: PayOrderRequest["type"], own: Readonly<Params>, { coupon, bill }: Attempt): Params {
  const { code } = saleKinds[type];
  return {
    ...(coupon && { buyCouponGold: coupon.gold, buyCouponId: coupon.id }),
    buyGold: fromCents(bill.price),
    ...(own.id !== undefined && { buyId: own.id }),
    ...(code !== undefined && { buyType: code }),
    freeAmt: fromCents(bill.discount),
  };
}
