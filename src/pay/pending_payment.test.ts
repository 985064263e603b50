import { expect, test } from "vitest";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { KeptPayments } from "./kept_payments.ts";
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

test.each([
  ["yesterday", -23, 1],
  ["two days ago", -48, 0],
  ["in two days, before the date was put back", 48, 1],
])("whether a payment of an earlier start is kept: %s", (from, hours, kept) => {
  Session.token = "t";
  Session.userId = "7";
  const payment = PendingPayment.create({ key: from, userId: "7", begunAt: Date.now() + hours * 3_600_000 });
  void StorageService.writeJson("openPayments", [payment]);
  expect(KeptPayments.mine).toHaveLength(kept);
});
