import { Refusal } from "./answers.ts";
import type { Backend } from "./backend.ts";
import { book, bookPoints, booksOf, type Coupon, diamondsOf, type Order, type Seller } from "./books.ts";
import type { User } from "./users.ts";

/**
 * What is sold: where it is ordered, the numbers by which a payment names what it buys, and the number and the name of
 * such an order in 我的订单.
 */
export const saleKinds = {
  plan: { path: "/plan/app-plan-do/order", buyTypes: [1], order: 1, member: "plan", name: "方案" },
  pack: { path: "/plan/app-pack/order", buyTypes: [5, 2], order: 2, member: "pack", name: "套餐" },
  model: { path: "/ai/app-ai-order/order", buyTypes: [3], order: 3, member: "model", name: "模型" },
  outsideModel: { path: "/user/app-outside/order", buyTypes: [6], order: 3, member: "model", name: "模型" },
  planList: {
    path: "/plan/app-plan-list/order",
    buyTypes: [8],
    order: 4,
    member: "planList",
    name: "计划单",
  },
  vip: { path: "/user/app-vip/order", buyTypes: [4], order: 6, member: "vip", name: "VIP会员" },
  gift: { path: "", buyTypes: [], order: 7, member: "gift", name: "礼物" },
  liveRoom: { path: "/plan/app-live/order", buyTypes: [10], order: 8, member: "room", name: "付费直播间" },
} as const;
export type SaleKind = keyof typeof saleKinds;

/** Sells what no expert does. */
export const operator: Seller = { id: "", name: "赛澜汇", logo: "/icon.svg" };

/** Something that a user can buy now. */
export interface Offer {
  /** In diamonds. */
  price: number;
  /** In 紫钻, when it can be paid with them. */
  points?: number;
  seller: Seller;
  /** What 我的订单 shows of it: the members that the app reads of a plan, a pack, … */
  item: object;
  /** Where 我的订单 leads from it, when the app doesn't know by itself. */
  typePath?: string;
  /** When the access ends, in epoch milliseconds. */
  end?: number;
  /** The user has it, and can't buy it again. */
  isBought?: boolean;
  /** Gives it to the user, who has paid. */
  deliver: () => void;
}

/** Gives what an order's id stands for; nothing when it isn't on sale. */
export type FindOffer = (id: string, user: User) => Offer | undefined;

/** What an order sends about the way it is paid. */
interface Payment {
  couponId?: number;
  saleCode?: string;
  /** The member of the staff who led to the purchase. */
  kefuId?: number;
  /** What the sheet has taken off: the order of a web page names nobody. */
  freeAmt?: number;
}

export function findOffer({ offers }: Backend, kind: SaleKind, id: unknown, user: User): Offer {
  const offer = offers.get(kind)?.(String(id), user);
  if (!offer) throw new Refusal(404, "商品已下架");
  if (offer.isBought) throw new Refusal(400, "已购买");
  return offer;
}

/** Takes the diamonds, gives what they are for and enters both in the books. */
export function buy(user: User, kind: SaleKind, offer: Offer, payment: Payment = {}): void {
  const coupon = payment.couponId ? usableCoupon(user, payment.couponId, offer.price) : undefined;
  const saved = (coupon?.gold ?? 0) + discountOn(offer.price, payment);
  const cost = Math.max(0, Math.round((offer.price - saved) * 100) / 100);
  if (diamondsOf(user) < cost) throw new Refusal(400, "余额不足");
  if (cost > 0) book(user, -cost, `购买${saleKinds[kind].name}`, "钻支付");
  if (coupon) coupon.isUsed = true;
  hand(user, kind, offer, { payInfo: `${cost}钻`, couponInfo: saved > 0 ? `${saved}钻` : "" });
}

export function buyWithPoints(user: User, kind: SaleKind, offer: Offer): void {
  if (offer.points === undefined) throw new Refusal(400, "该商品不支持紫钻支付");
  if (user.points < offer.points) throw new Refusal(400, "紫钻余额不足");
  bookPoints(user, -offer.points, `兑换${saleKinds[kind].name}`);
  hand(user, kind, offer, { payInfo: "", couponInfo: "", points: offer.points });
}

function hand(
  user: User,
  kind: SaleKind,
  { seller, item, typePath, end, deliver }: Offer,
  paid: Pick<Order, "payInfo" | "couponInfo" | "points">,
): void {
  const id = `${Date.now()}${booksOf(user).orders.length}`;
  const type = saleKinds[kind].order;
  booksOf(user).orders.unshift({ id, type, time: Date.now(), seller, item, typePath, end, ...paid });
  deliver();
}

function usableCoupon(user: User, id: number, price: number): Coupon {
  const coupon = booksOf(user).coupons.find((other) => other.id === id);
  if (!coupon || coupon.isUsed || coupon.end < Date.now() || coupon.least > price)
    throw new Refusal(400, "优惠券不可用");
  return coupon;
}

const staffOff = 3;
const saleCodes: Record<string, number> = { SLH5: 5, SLH2: 2.5 };

/** What a sale code or the staff takes off a price. */
export function discountOn(price: number, { saleCode, kefuId, freeAmt }: Payment): number {
  const off = kefuId || freeAmt === staffOff ? staffOff : (saleCodes[saleCode?.toUpperCase() ?? ""] ?? 0);
  return Math.min(off, price);
}
