/*
 * Runs the payment endpoints against a fresh demo backend and checks the user's books after each
 * step. A payment is begun through pay1, whose ticket is then handed to the demo's pay control, as
 * a vendor would report it. The one plan on sale has a mocked delivery, and the calls of that mock
 * show whether a purchase went through.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Backend } from "../backend.ts";
import { booksOf, diamondsOf } from "../books.ts";
import { createBackend } from "../demo.ts";
import type { User } from "../users.ts";

let backend: Backend;
let user: User;
const deliver = vi.fn();

afterEach(() => backend.close());

// The mock is reset as well as the backend, because isBought is derived from its calls: a delivery
// left over from an earlier test would make the plan count as bought.
beforeEach(() => {
  deliver.mockReset();
  backend = createBackend();
  user = backend.users.create({ points: 100 });
  // Nobody else may sell in this test.
  backend.offers.clear();
  backend.sell("plan", (id) => {
    if (id !== "7") return undefined;
    const seller = { id: "1001", name: "老陈看球", logo: "" };
    return {
      price: 30,
      points: 60,
      seller,
      item: { planId: id },
      isBought: deliver.mock.calls.length > 0,
      deliver,
    };
  });
});

const call = (path: string, data: object) =>
  backend.answer(path, data, { host: "demo", authorization: backend.users.signIn(user) });
/**
 * The whole ticket goes in, not a bare id, since the control finds the payment by the id inside
 * the text.
 */
const pay = (payment: string) => backend.controls.get("POST /demo/pay")!.run({ payment });
const topUp = async (order: object) => {
  const { d } = await call("/user/app-pay/pay1", { bigType: "wechat", ...order });
  return (d as { data: string }).data;
};
/**
 * Pairs of change and balance, the newest entry first.
 */
const entries = () => booksOf(user).diamonds.map(({ change, after }) => [change, after]);

test("a payment counts once, however often it is reported, and buys what it names", async () => {
  expect(await call("/plan/app-plan-do/order", { id: "7" })).toMatchObject({ c: 400, m: "余额不足" });
  const part = await topUp({ payAmt: 10.1 });
  expect([pay(part), pay(part), pay("nothing")]).toEqual([
    { isPaid: true },
    { isPaid: false },
    { isPaid: false },
  ]);
  const coupon = booksOf(user).coupons[0]!;
  // The plan costs 30 and the coupon takes 5 off. The 10.1 from before and the 14.9 of this
  // payment make 25, just enough, so the balance ends at 0.
  pay(await topUp({ payAmt: 14.9, buyId: "7", buyType: 1, buyCouponId: coupon.id }));
  expect(entries()).toEqual([
    [-25, 0],
    [14.9, 25],
    [10.1, 10.1],
  ]);
  expect([deliver.mock.calls.length, coupon.isUsed]).toEqual([1, true]);
  expect(await call("/plan/app-plan-do/order", { id: "7" })).toMatchObject({ c: 400, m: "已购买" });
  expect(await call("/user/usr-do/orderList", { page: 1, pageSize: 50, data: { type: 1 } })).toMatchObject({
    d: [{ type: 1, name: "老陈看球", payInfo: "25钻", couponInfo: "5钻", plan: { planId: "7" } }],
  });
});

test("what the sheet took off for the staff counts for an order that names nobody", async () => {
  pay(await topUp({ payAmt: 27 }));
  // 30 less the 3 of freeAmt is 27, exactly what was paid in. The order carries no kefuId, and the
  // discount still has to count.
  expect(await call("/plan/app-plan-do/order", { id: "7", freeAmt: 3 })).toMatchObject({ c: 200 });
  expect(entries()[0]).toEqual([-27, 0]);
});

// Newest first, the purchase of -30 normally stands before its recharge of 30; isReversed turns
// the two round.
test.each([
  [{ gapMs: 10 }, [-30, 30]],
  [{ isReversed: true }, [30, -30]],
  [{ lateMs: 10, gapMs: 10 }, [-30, 30]],
])("with books %j a payment ends as always", async (order, changes) => {
  backend.controls.get("POST /demo/books")!.run(order);
  pay(await topUp({ payAmt: 30, buyId: "7", buyType: 1 }));
  // With a gap the purchase is booked by a timer after pay has returned, so the test has to wait
  // for it.
  await vi.waitFor(() => expect(booksOf(user).diamonds.map(({ change }) => change)).toEqual(changes));
  expect([diamondsOf(user), deliver.mock.calls.length]).toEqual([0, 1]);
});

test("points buy as well, and have orders of their own", async () => {
  expect(await call("/activity/app-point/order", { goodId: 7, points: 60, type: 1 })).toMatchObject({
    c: 200,
  });
  // 60 of the user's 100 points are spent, which leaves 40.
  expect([user.points, deliver.mock.calls.length]).toEqual([40, 1]);
  expect(await call("/activity/app-point/orderList", { page: 1, pageSize: 20 })).toMatchObject({
    d: { rows: [{ points: 60 }] },
  });
  expect(await call("/user/usr-do/orderList", { page: 1, pageSize: 50 })).toMatchObject({ d: [] });
});

test("the order of a live room says how the room does now", async () => {
  const seller = { id: "1001", name: "老陈看球", logo: "" };
  const item = { id: 901, status: 1 };
  booksOf(user).orders.push({
    id: "1",
    type: 8,
    time: Date.now(),
    seller,
    item,
    payInfo: "",
    couponInfo: "",
  });
  const orders = () => call("/user/usr-do/orderList", { page: 1, pageSize: 50 });
  expect(await orders()).toMatchObject({ d: [{ room: { status: 1 } }] });
  // The stored order keeps an item with status 1, so the 2 in the next answer has to come from the
  // room as it is when asked.
  backend.world.rooms.order(901, { status: 2 });
  expect(await orders()).toMatchObject({ d: [{ room: { status: 2 } }] });
});

test("a receipt is paid out once", async () => {
  // The second report of the same receipt is answered with 200 too, yet the balance below stays at
  // 30.
  for (const code of [200, 200])
    expect(await call("/user/app-pay/ios/notify", { receiptDate: "demo-30-a-b" })).toMatchObject({ c: code });
  expect(await call("/user/app-pay/ios/notify", { receiptDate: "demo" })).toMatchObject({ c: 400 });
  expect(diamondsOf(user)).toBe(30);
});

test("every order of the past has a number of its own", () => {
  const { orders } = booksOf(backend.users.findBy(({ phone }) => phone === "13800000001")!);
  // A set drops duplicates, so its size falls below the number of orders if two share an id.
  expect(new Set(orders.map(({ id }) => id)).size).toBe(orders.length);
});
