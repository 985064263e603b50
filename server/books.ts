import { randomUUID } from "node:crypto";
import { addDays, subDays } from "date-fns";
import { livePast } from "./past.ts";
import { type User, userPart } from "./users.ts";
import { experts } from "./world/experts.ts";

/** Of an account, in diamonds or points. */
export interface Entry {
  id: string;
  /** Epoch milliseconds, as all times here. */
  time: number;
  /** Below 0 for what was spent. */
  change: number;
  after: number;
  memo: string;
  payType: string;
}

export interface Coupon {
  id: number;
  /** The face value in diamonds. */
  gold: number;
  name: string;
  remark: string;
  /** The lowest price that it can be used for. */
  least: number;
  /** Of these alone: 1 experts, 5 plans, 6 packs, by their ids. */
  only?: { type: 1 | 5 | 6; ids: string[] };
  created?: number;
  end: number;
  isUsed: boolean;
}

export interface Seller {
  id: string;
  name: string;
  logo: string;
}

/** What 我的订单 shows of a purchase. */
export interface Order {
  id: string;
  /** As the app numbers them: 1 plan, 2 pack, 3 model, 4 plan list, 6 VIP, 7 gift, 8 live room. */
  type: number;
  time: number;
  seller: Seller;
  /** What was bought, under the name that the app knows it by. */
  item: object;
  /** Where a tap on it leads, when the app doesn't know by itself. */
  typePath?: string;
  payInfo: string;
  couponInfo: string;
  /** Paid with 紫钻 instead. */
  points?: number;
  /** When the access ends. */
  end?: number;
  activityInfo?: string;
}

/** Everything about a user's money; all lists begin with the newest. */
export interface Books {
  diamonds: Entry[];
  points: Entry[];
  orders: Order[];
  coupons: Coupon[];
  /** The receipts of an app store that have been paid out. */
  receipts: Set<string>;
}

export const booksOf = userPart("books", (user): Books => {
  const books: Books = {
    diamonds: [],
    points: [],
    orders: [],
    coupons: firstCoupons(user.isRegular),
    receipts: new Set(),
  };
  if (user.isRegular) {
    livePast({
      orders: books.orders,
      diamonds: (...entry) => enter(books.diamonds, ...entry),
      points: (...entry) => enter(books.points, ...entry),
    });
  }
  // Whatever else the user has was a present.
  const given = user.points - (books.points[0]?.after ?? 0);
  if (given > 0) enter(books.points, given, "签到奖励", "", subDays(Date.now(), 1).getTime());
  return books;
});

export const diamondsOf = (user: User): number => booksOf(user).diamonds[0]?.after ?? 0;

/** Books what a user got or, below 0, spent. */
export const book = (user: User, change: number, memo: string, payType: string): void =>
  enter(booksOf(user).diamonds, change, memo, payType, Date.now());

/** The last two changes of the diamonds, the other way round. */
export function swapLast(user: User): void {
  const { diamonds } = booksOf(user);
  const [last, before] = diamonds.splice(0, 2);
  for (const { change, memo, payType, time } of [last!, before!])
    enter(diamonds, change, memo, payType, time);
}

export function bookPoints(user: User, change: number, memo: string): void {
  const { points } = booksOf(user);
  enter(points, change, memo, "", Date.now());
  user.points = points[0]!.after;
}

function enter(entries: Entry[], change: number, memo: string, payType: string, time: number): void {
  const after = Math.round(((entries[0]?.after ?? 0) + change) * 100) / 100;
  entries.unshift({ id: randomUUID(), time, change, after, memo, payType });
}

/** Gives a coupon to a user. */
export function giveCoupon(user: User, coupon: Omit<Coupon, "id" | "created" | "isUsed">): void {
  const { coupons } = booksOf(user);
  const id = Math.max(0, ...coupons.map((other) => other.id)) + 1;
  coupons.unshift({ ...coupon, id, created: Date.now(), isUsed: false });
}

function firstCoupons(isRegular: boolean): Coupon[] {
  const inDays = (days: number) => addDays(Date.now(), days).getTime();
  const coupon = (
    id: number,
    gold: number,
    name: string,
    end: number,
    more: Partial<Coupon> = {},
  ): Coupon => ({
    id,
    gold,
    name,
    end,
    least: 0,
    remark: "每笔订单限用一张，付款后不退回",
    isUsed: false,
    ...more,
  });
  if (!isRegular) return [coupon(1, 5, "新人见面礼", inDays(7))];
  const expert = experts.find(({ price }) => price > 0)!;
  const only = { type: 1 as const, ids: [expert.id] };
  return [
    coupon(1, 10, "看球满减券", inDays(12), { least: 50 }),
    coupon(2, 5, "无门槛券", inDays(3)),
    coupon(3, 8, `${expert.name}专享券`, inDays(20), { only, remark: `仅限购买${expert.name}的方案和套餐` }),
    coupon(4, 50, "套餐大额券", inDays(30), { least: 188 }),
    coupon(5, 10, "周末看球券", inDays(-2)),
    coupon(6, 5, "无门槛券", inDays(2), { isUsed: true }),
    coupon(7, 20, "欧冠之夜券", inDays(-30), { isUsed: true }),
  ];
}
