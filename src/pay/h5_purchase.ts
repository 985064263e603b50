import { CouponModel } from "../account/coupons/coupon_models.ts";
import { CouponScene, fetchUsableCoupons } from "../account/coupons/coupons_api.ts";
import { isJsonMap, listOf } from "../core/json/schema.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { Session } from "../core/session.ts";
import { showLoadingOverlay } from "../ui/overlay/loading_overlay.tsx";
import { askToPayWithoutCoupons } from "./for_sale.ts";
import { queryOutsideOrder } from "./pay_api.ts";
import { runPayChannel } from "./pay_channels.ts";
import {
  PaymentType,
  PayOrderType,
  type PayResultType,
  paymentTypeOf,
  productTypeFromCode,
} from "./pay_types.ts";
import { showPaySheet } from "./show_pay_sheet.tsx";

/*
 * What web pages sell. Each answers how the purchase has ended; null when there was nothing to buy, or nobody knows. Who has
 * closed the sheet may have paid all the same: `onPaidLate` hears of it.
 */

type JsonMap = Record<string, unknown>;

const amountOf = (value: unknown): number => Number(value) || 0;

interface OutsidePurchase {
  /** Who led the user there. */
  kefuId?: unknown;
  /** Whether the order names its price as a number, however the backend has written it. */
  sendsNumber?: boolean;
  onPaidLate?: () => void;
}

/** Buys an order that a web page has made on the backend. */
export async function buyOutsideOrder(
  orderId: unknown,
  { kefuId, sendsNumber, onPaidLate }: OutsidePurchase = {},
): Promise<PayResultType | null> {
  if (typeof orderId !== "string") return null;
  const isStillHere = AppRouter.markPlace();
  if (!(await Session.ensureLoggedIn())) return "cancel"; // coupons belong to somebody
  const overlay = showLoadingOverlay({ mask: "transparent" });
  const { data: order } = await queryOutsideOrder(orderId);
  const coupons = order?.id ? await couponsFor(order) : [];
  overlay.dispose();
  if (!order?.id || !isStillHere()) return null;
  if (coupons === null && !(await askToPayWithoutCoupons())) return "cancel";
  const { id, price } = order;
  return showPaySheet(coupons, {
    type: PayOrderType.outsideModel,
    price: amountOf(price),
    kefuId: typeof kefuId === "number" ? kefuId : undefined,
    params: { id, orderId: id, price: sendsNumber ? amountOf(price) : price },
    onPaidLate,
  });
}

/** Null when they could not be loaded. */
async function couponsFor({ id, price }: JsonMap): Promise<CouponModel[] | null> {
  if (typeof id !== "string" || typeof price !== "number") return [];
  const ask = () => fetchUsableCoupons({ otherId: id, gold: price, scene: CouponScene.outsideOrder });
  const reply = await ask();
  const { success, data } = reply.success ? reply : await ask();
  return success ? data : null;
}

/** What a page sends to have something paid. */
interface PagePayment {
  /** The channel, as the backend numbers it, and its ticket when the page has ordered by itself. */
  payType?: unknown;
  d?: unknown;
  /** What is to be ordered, and the coupons that it may take. */
  params?: unknown;
  couponsList?: unknown;
}

/** Pays for what a page describes, on the pay sheet or, when the page has the channel's ticket, through the channel. */
export async function payForPage(
  { payType, d, params, couponsList }: PagePayment,
  { mayRunChannels, onPaidLate }: { mayRunChannels: boolean; onPaidLate?: () => void },
): Promise<PayResultType | null> {
  const ticket = isJsonMap(d) ? d : {};
  const type = paymentTypeOf(Number(payType));
  const isTicket =
    type !== PaymentType.none && type !== PaymentType.h5cardChannel && Object.keys(ticket).length > 0;
  if (mayRunChannels && isTicket) {
    const result = await runPayChannel({ ...ticket, type }, { params: {}, href: "" });
    return result === "unknown" || result === "stayed" ? null : result;
  }
  const coupons = readCoupons(couponsList);
  if (!coupons || !isJsonMap(params) || Object.keys(params).length === 0) return null;
  const order: JsonMap = { ...params, price: ticket.price ?? params.price ?? 0 };
  const payUrl = order.payUrl ?? "";
  if (!isBackendPath(payUrl)) return null;
  return showPaySheet(coupons, {
    type: productTypeFromCode(order.source),
    price: amountOf(order.price),
    oldPrice: amountOf(order.oldPrice),
    payUrl,
    params: order,
    onPaidLate,
  });
}

function readCoupons(list: unknown): CouponModel[] | null {
  try {
    return listOf(CouponModel).fromJson(list);
  } catch {
    return null;
  }
}

/** With anything else a page could send the order, and the login with it, to another host. */
const isBackendPath = (path: unknown): path is string =>
  path === "" || (typeof path === "string" && /^\/[^/\\]/.test(path));
