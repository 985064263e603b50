import { Refusal } from "../answers.ts";
import type { Backend, Caller } from "../backend.ts";
import { booksOf, type Coupon, type Entry, type Order } from "../books.ts";
import { type PageQuery, pageOf } from "../paging.ts";
import { planItem } from "../past.ts";
import { saleKinds } from "../shop.ts";
import { timeText } from "../world/days.ts";
import type { World } from "../world/world.ts";

/** What members can look up about their money. */
export function walletEndpoints(backend: Backend) {
  backend.on("/user/usr-do/gold/list", (call: PageQuery, caller) => ({
    rows: pageOf(booksOf(backend.member(caller)).diamonds, call).map(goldRecord),
  }));

  backend.on("/user/usr-do/gold/detailInfo", ({ goldId }, caller) => {
    const record = booksOf(backend.member(caller)).diamonds.find(({ id }) => id === goldId);
    if (!record) throw new Refusal(404, "没有找到这笔订单");
    return goldRecord(record);
  });

  backend.on("/activity/app-point/detailList", (call: PageQuery, caller) => {
    const user = backend.member(caller);
    return {
      rows: pageOf(booksOf(user).points, call).map(({ time, change, memo }) => ({
        createTime: timeText(time),
        message: memo,
        points: Math.abs(change),
        sign: Math.sign(change),
        userId: user.id,
      })),
    };
  });

  const ordersOf =
    (isPaid: (order: Order) => boolean) =>
    (call: PageQuery & { data?: { type?: number } }, caller: Caller) => {
      const { orders } = booksOf(backend.member(caller));
      const type = call.data?.type;
      const asked = orders.filter((order) => isPaid(order) && (!type || order.type === type));
      return pageOf(withoutRenewed(asked), call).map((order) => ({
        ...orderRow(order, backend.world),
        historyList: asked
          .filter((other) => isRenewedBy(other, order))
          .map((other) => orderRow(other, backend.world)),
      }));
    };
  const diamondOrders = ordersOf(({ points }) => points === undefined);
  backend.on("/user/usr-do/orderList", diamondOrders);
  const pointsOrders = ordersOf(({ points }) => points !== undefined);
  backend.on("/activity/app-point/orderList", (call, caller) => ({ rows: pointsOrders(call, caller) }));

  backend.on("/user/usr-coupon-do/myCouponList", ({ status }, caller) => {
    const isPending = (coupon: Coupon) => statusOf(coupon) === 0;
    return booksOf(backend.member(caller))
      .coupons.filter((coupon) => isPending(coupon) === (status === 1))
      .map(couponRow);
  });

  backend.on("/user/usr-coupon-do/canUseCouponList", ({ otherId, shopId, gold }, caller) => {
    const coupons = booksOf(backend.member(caller)).coupons.filter((coupon) => statusOf(coupon) === 0);
    const rows = coupons.map((coupon) => {
      const reason = whyNot(coupon, String(otherId), String(shopId), gold);
      return { ...couponRow(coupon), canUse: reason === "" ? 1 : 0, reason };
    });
    const best = rows.filter(({ canUse }) => canUse === 1).sort((a, b) => b.gold - a.gold)[0];
    return rows.map((row) => ({ ...row, autoSelect: row === best ? 1 : 0 }));
  });
}

const goldRecord = ({ id, time, change, after, memo, payType }: Entry) => ({
  id,
  goldId: id,
  createTime: timeText(time),
  goldSign: change < 0 ? -1 : 2,
  goldChange: String(Math.abs(change)),
  goldAfter: String(after),
  memo,
  payType,
});

/** A pack is shown once, with its earlier orders below it. */
const withoutRenewed = (orders: Order[]) =>
  orders.filter((order) => !orders.some((newer) => isRenewedBy(order, newer)));

function isRenewedBy(order: Order, newer: Order): boolean {
  const packOf = ({ type, item }: Order) => type === 2 && (item as { packId: number }).packId;
  return newer.time > order.time && packOf(order) !== false && packOf(order) === packOf(newer);
}

const memberOf = (type: number) => Object.values(saleKinds).find(({ order }) => order === type)!.member;

const orderRow = ({ id, type, time, seller, item, end, ...paid }: Order, world: World) => ({
  ...paid,
  type,
  ...seller,
  orderId: id,
  orderTime: timeText(time),
  endTime: end ? timeText(end) : "",
  [memberOf(type)]: (type === saleKinds.liveRoom.order ? roomItemNow : planItemNow)(item, world) ?? item,
});

/** A room that was on air when it was bought may be over by now. */
const roomItemNow = (item: { id?: unknown }, world: World) => ({
  ...item,
  status: world.rooms.find(Number(item.id))?.status ?? 2,
});

/** A plan that was open when it was bought has a result by now. */
function planItemNow(item: { planId?: unknown; planStatus?: unknown }, world: World) {
  const plan = item.planStatus === "0" ? world.plans.find(Number(item.planId)) : undefined;
  return plan && planItem(plan, world.now());
}

/** 0 to be used, 1 used, 2 out of date. */
const statusOf = ({ isUsed, end }: Coupon) => (isUsed ? 1 : end < Date.now() ? 2 : 0);

const couponRow = (coupon: Coupon) => ({
  id: coupon.id,
  gold: coupon.gold,
  typeUpper: String(coupon.gold),
  typeLower: "钻",
  name: coupon.name,
  remark: coupon.remark,
  condition: coupon.least > 0 ? `满${coupon.least}钻可用` : "无门槛",
  conditionType: coupon.only?.type ?? 0,
  conditionValue: coupon.only?.ids.join(",") ?? "",
  createTime: timeText(coupon.created ?? 0),
  endTime: timeText(coupon.end),
  status: statusOf(coupon),
});

/** Why a coupon can't be used for a purchase; empty when it can. */
function whyNot({ least, only }: Coupon, sellerId: string, itemId: string, price: number): string {
  if (price < least) return `未满${least}钻`;
  if (only && !only.ids.includes(only.type === 1 ? sellerId : itemId)) return "不适用于本商品";
  return "";
}
