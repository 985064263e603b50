/*
 * Checks how amounts become cents, then pays whole bills as a pay sheet would: payment after
 * payment, each added to what is available, until the last one.
 */
import { expect, test } from "vitest";
import {
  amountDue,
  type Bill,
  needsTopUp,
  nextPayment,
  noLimit,
  payable,
  toCents,
  toWholeCents,
} from "./amounts.ts";

// A cost is rounded and a balance is cut: 9.996 costs 1000 cents but pays for 999. The last row is
// a hair below 0.8, and the balance must still count 80, not 79.
test.each([
  [0.1 + 0.2, 30, 30],
  [1.1 - 1 - 0.1, 0, 0],
  [99_999.99, 9_999_999, 9_999_999],
  [1.005, 101, 100],
  [9.996, 1_000, 999],
  [0.8 - 1e-16, 80, 80],
])("%d is %d cents, of which a balance can pay %d", (amount, cents, whole) => {
  expect([toCents(amount), toWholeCents(amount)]).toEqual([cents, whole]);
});

interface Case {
  price: number;
  coupon?: number;
  discount?: number;
  available?: number;
  limit?: number;
  isRecharge?: boolean;
  /** What is paid, one payment after the other; nothing when the diamonds are enough. */
  payments: number[];
}

const cases: Case[] = [
  { price: 30, available: 100, payments: [] },
  { price: 30, available: 30, payments: [] },
  { price: 30, available: 10, payments: [20] },
  { price: 30, available: 10, limit: 15, payments: [15, 5] },
  { price: 30, available: 10, limit: 20, payments: [20] },
  { price: 1.1, coupon: 1, available: 0.1, payments: [] },
  { price: 0.3, available: 0.1, payments: [0.2] },
  { price: 99_999.99, limit: 50_000, payments: [50_000, 49_999.99] },
  { price: 30, coupon: 50, payments: [] },
  { price: 30, available: 10, discount: 5, payments: [15] },
  { price: 30, available: 10, discount: 25, payments: [] },
  { price: 30, discount: 5, limit: 15, payments: [15, 10] },
  { price: 100, limit: 40, isRecharge: true, payments: [40, 40, 20] },
  { price: 6, isRecharge: true, payments: [6] },
];

test.each(cases)(
  "$price, less $coupon and $discount, with $available there, is paid as $payments",
  (given) => {
    const { price, coupon = 0, discount = 0, available = 0, limit = noLimit, isRecharge = false } = given;
    const bill: Bill = {
      price: toCents(price),
      coupon: toCents(coupon),
      discount: toCents(discount),
      available: toCents(available),
      limit: toCents(limit),
      isRecharge,
    };
    // A coupon of 50 on a price of 30 must give 0, not -20.
    expect(payable(bill)).toBeGreaterThanOrEqual(0);
    const payments: number[] = [];
    // `needsTopUp` is asked just once, because it stays true for a recharge even when all is paid;
    // `isLast` ends the loop. With 100 to pay and a limit of 40, 100, 60 and 20 are missing in
    // turn, which gives 40, 40 and 20.
    for (let isLast = !needsTopUp(bill); !isLast; ) {
      const next = nextPayment(bill);
      payments.push(next.amount / 100);
      // Without this the missing amount would never shrink, and a bill above the limit would never
      // come to its last payment.
      bill.available += next.amount;
      isLast = next.isLast;
    }
    expect(payments).toEqual(given.payments);
    expect(amountDue(bill)).toBe(0);
  },
);
