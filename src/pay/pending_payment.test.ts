import { expect, test } from "vitest";
import { endOf, PendingPayment } from "./pending_payment.ts";

test.each([
  // The books say, and he has it or not: its channel has denied it or not.
  ["open", false, "open", "open"],
  ["unknown", false, "unknown", "unknown"],
  ["arrived", false, "arrived", "arrived"],
  ["unpaid", false, "unpaid", "unpaid"],
  ["paid", false, "paid", "paid"],
  ["open", true, "paid", "found"],
  ["unknown", true, "paid", "found"],
  ["arrived", true, "paid", "paid"],
  ["unpaid", true, "paid", "found"],
] as const)("%s, and bought: %s", (outcome, isBought, end, endWhenDenied) => {
  expect([false, true].map((isDenied) => endOf(outcome, isBought, isDenied))).toEqual([end, endWhenDenied]);
});

test("a payment that an earlier release has kept is still open", () => {
  const kept = { key: "k", type: "vip", price: 18, amount: 1800, buys: true, since: "r1", isSetAside: false };
  expect(PendingPayment.fromJson(kept)).toMatchObject({ ...kept, end: "" });
});
