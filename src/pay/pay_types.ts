import type { CouponModel } from "../account/coupons/coupon_models.ts";
import { formatDecimal2 } from "../ui/format/numbers.ts";

/** What is paid for. Web pages name it by the member's name. */
export const PayOrderType = {
  none: "none",
  plan: "plan",
  model: "model",
  outsideModel: "outsideModel",
  subscribe: "subscribe",
  pack: "pack",
  vip: "vip",
  live: "live",
  liveRoom: "liveRoom",
  cycle: "cycle",
  recharge: "recharge",
} as const;
export type PayOrderType = (typeof PayOrderType)[keyof typeof PayOrderType];

/** By the name that a web page gives; `none` for one that the app doesn't know. */
export const productTypeFromCode = (name: unknown): PayOrderType =>
  Object.values(PayOrderType).find((type) => type === name) ?? PayOrderType.none;

interface SaleKind {
  /** The backend's number for it, sent as "buyType". */
  code?: number;
  /** Where it is ordered; without one the page that sells it says where. */
  path?: string;
  takesSaleCode: boolean;
  takesCoupon: boolean;
  showsBalance: boolean;
}

const kind = (code?: number, path?: string, differences: Partial<SaleKind> = {}): SaleKind => ({
  code,
  path,
  takesSaleCode: false,
  takesCoupon: true,
  showsBalance: true,
  ...differences,
});
const withSaleCode = { takesSaleCode: true };

/** Where money comes in, whatever it is for. */
export const unifiedOrderPath = "/user/app-pay/pay1";

/** How each type is sold. */
export const saleKinds: Record<PayOrderType, SaleKind> = {
  none: kind(),
  plan: kind(1, "/plan/app-plan-do/order", withSaleCode),
  model: kind(3, "/ai/app-ai-order/order"),
  outsideModel: kind(6, "/user/app-outside/order"),
  subscribe: kind(2, "/plan/app-pack/order", withSaleCode),
  pack: kind(5, "/plan/app-pack/order", withSaleCode),
  vip: kind(4, "/user/app-vip/order"),
  live: kind(),
  liveRoom: kind(10, "/plan/app-live/order", { takesCoupon: false }),
  cycle: kind(8, "/plan/app-plan-list/order", withSaleCode),
  recharge: kind(undefined, unifiedOrderPath, { takesCoupon: false, showsBalance: false }),
};

/** The ways to pay, as the backend numbers them. */
export const PaymentType = {
  none: -1,
  wechat: 2,
  wechatH5: 200,
  alipay: 1,
  alipaySxyH5: 11,
  alipayH5: 100,
  alipayAppHuifu: 20,
  h5cardChannel: 23,
} as const;
export type PaymentType = (typeof PaymentType)[keyof typeof PaymentType];

/** Every order tells the backend which ones this app knows. */
export const paymentTypes = Object.values(PaymentType).filter((type) => type !== PaymentType.none);

export const paymentTypeOf = (code: unknown): PaymentType =>
  paymentTypes.find((type) => type === code) ?? PaymentType.none;

/** Those that the user chooses from, by the key under which the backend configures them. */
const choices = new Map<string, { type: PaymentType; icon: string }>([
  ["wechat", { type: PaymentType.wechat, icon: "assets/images/common/pay_wechat.png" }],
  ["alipay", { type: PaymentType.alipay, icon: "assets/images/common/pay_alipay.png" }],
  ["card", { type: PaymentType.h5cardChannel, icon: "assets/images/common/card_bank.png" }],
]);

export const paymentChoice = (key: string) => choices.get(key) ?? null;

export type PayResultType = "success" | "failure" | "cancel";

/** What a page hands to the pay sheet. */
export interface PayOrderRequest {
  type: PayOrderType;
  /** In diamonds; a recharge in yuan. */
  price: number;
  /** Before a reduction. */
  oldPrice?: number;
  /** The diamonds that a recharge brings when it is paid at once; without it as many as it costs. */
  gold?: number;
  /** What the backend needs to know of the purchase. */
  params: Readonly<Record<string, unknown>>;
  /** Where a purchase without a place of its own is ordered. */
  payUrl?: string;
  /** The member of the staff who led the user to the purchase. */
  kefuId?: number;
  /**
   * Looks whether the user has it by now; null when nobody can tell. Without it, only his records tell how an order
   * without an answer has ended.
   */
  checkIsBought?: () => Promise<boolean | null>;
  /**
   * Looks whether what the sheet says no longer holds, which the user is then told: it may have been open for hours. The
   * sheet closes then.
   */
  checkIsOutdated?: () => Promise<boolean>;
  /** Told when it is paid after the sheet has closed without that. */
  onPaidLate?: () => void;
  /** Asks for the coupons once more: the chosen one may have been used on another phone. Null when nobody can tell. */
  renewCoupons?: () => Promise<readonly CouponModel[] | null>;
}

/** An amount that came as text; "0" when it is none. */
export const formatAmount = (amount: string): string => formatDecimal2(Number(amount) || 0);
