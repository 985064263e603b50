import {
  anyAsText,
  anything,
  decimal,
  type Infer,
  int,
  isJsonMap,
  listOf,
  optional,
  record,
  text,
} from "../../core/json/schema.ts";

/** What was bought; only the member of the order's own kind is there. */
const purchases = {
  plan: anything,
  pack: anything,
  planList: anything,
  model: anything,
  ai: anything,
  vip: anything,
  gift: anything,
  room: anything,
};

const order = {
  type: int,
  /** Of the seller; the order's own is `orderId`. */
  id: text,
  name: text,
  logo: text,
  status: int,
  orderId: text,
  /** Where a tap leads, as the backend writes jumps. */
  typePath: anyAsText,
  activityInfo: anyAsText,
  couponInfo: text,
  payInfo: text,
  /** The price in 紫钻, when it was paid with them. */
  points: optional(decimal),
  orderTime: text,
  endTime: text,
  refundInfo: anyAsText,
  refundTime: anyAsText,
  ...purchases,
};

const PastOrder = record(order);
export type PastOrder = Infer<typeof PastOrder>;

export const MyOrderEntity = record({
  ...order,
  /** Earlier orders of the same thing, which this one renews. */
  historyList: listOf(PastOrder),
});
export type MyOrderEntity = Infer<typeof MyOrderEntity>;

export const purchaseOf = (order: PastOrder, member: keyof typeof purchases): Record<string, unknown> => {
  const purchase = order[member];
  return isJsonMap(purchase) ? purchase : {};
};

interface OrderKind {
  /** By which the backend filters. */
  code: number;
  name: string;
  /** On a card. */
  label: string;
}

/** The kinds of orders, in the order of the filter. */
export const orderKinds = {
  all: { code: 0, name: "全部", label: "" },
  plan: { code: 1, name: "方案", label: "方案" },
  pack: { code: 2, name: "套餐", label: "包月" },
  vmodel: { code: 3, name: "模型", label: "模型" },
  planlist: { code: 4, name: "计划单", label: "计划单" },
  vip: { code: 6, name: "VIP会员", label: "VIP会员" },
  gift: { code: 7, name: "礼物", label: "礼物" },
  liveroom: { code: 8, name: "付费直播间", label: "付费直播间" },
} as const satisfies Record<string, OrderKind>;
export type OrderType = keyof typeof orderKinds;

export const orderTypes = Object.keys(orderKinds) as OrderType[];

const modelOfOldOrders = 5;

export function orderTypeOf(code: number): OrderType {
  if (code === modelOfOldOrders) return "vmodel";
  return orderTypes.find((type) => orderKinds[type].code === code) ?? "all";
}

/** How long the access lasts that was bought; empty for what has no end. */
export function subscriptionPeriod(order: PastOrder): string {
  const members = { pack: "pack", vmodel: order.model ? "model" : "ai", vip: "vip" } as const;
  const member = members[orderTypeOf(order.type) as keyof typeof members];
  const { times } = member ? purchaseOf(order, member) : {};
  return typeof times === "string" ? times : "";
}
