import { expect, test } from "vitest";
import { shareOut } from "./payment_shares.ts";
import { PendingPayment } from "./pending_payment.ts";

const payment = (values: Partial<PendingPayment>) =>
  PendingPayment.create({ since: "", begunAt: Date.now(), ...values });
/** Something for 18 that money pays for, of which 5 were there. */
const purchase = (values: Partial<PendingPayment> = {}) =>
  payment({ amount: 1_300, diamonds: 1_300, buys: true, cost: 1_800, ...values });
const recharge = (diamonds: number, values: Partial<PendingPayment> = {}) =>
  payment({ amount: diamonds, diamonds, ...values });
const order = (values: Partial<PendingPayment> = {}) => payment({ buys: true, cost: 1_800, ...values });
const threeMinutesAgo = Date.now() - 180_000;

test.each<[string, PendingPayment[], changes: number[], outcomes: string[]]>([
  ["nothing has come", [purchase(), recharge(3_000), order()], [], ["open", "open", "open"]],
  ["money and purchase", [purchase()], [1_300, -1_800], ["paid"]],
  ["the other way round", [purchase()], [-1_800, 1_300], ["paid"]],
  ["money alone", [purchase()], [1_300], ["arrived"]],
  ["a purchase without its money is another's", [purchase()], [-1_800], ["open"]],
  ["a recharge with a present", [recharge(3_000)], [3_500], ["paid"]],
  ["a recharge of less", [recharge(3_000)], [2_900], ["open"]],
  ["its diamonds alone", [order()], [-1_800], ["paid"]],
  ["an order that never came", [order({ begunAt: threeMinutesAgo })], [700], ["unpaid"]],
  ["what was there before", [recharge(3_000, { since: "1" })], [3_000, 700], ["open"]],
  ["a beginning that nobody knows", [order({ since: null, begunAt: threeMinutesAgo })], [-1_800], ["open"]],
  ["one of two", [purchase(), purchase()], [1_300, -1_800], ["open", "paid"]],
  ["both, but one purchase", [purchase(), purchase()], [1_300, 1_300, -1_800], ["arrived", "paid"]],
  ["the newer has ended", [purchase(), purchase({ end: "paid" })], [1_300, -1_800], ["open", "paid"]],
  [
    "the newer has ended, whose beginning nobody knows",
    [order(), order({ since: null, end: "paid" })],
    [-1_800],
    ["open", "paid"],
  ],
  [
    "both, of which the newer has ended",
    [purchase(), purchase({ end: "paid" })],
    [1_300, -1_800, 1_300, -1_800],
    ["paid", "paid"],
  ],
  ["one that has ended as unpaid", [purchase(), purchase({ end: "unpaid" })], [1_300], ["arrived", "unpaid"]],
  ["the newer was denied", [purchase(), purchase({ isDenied: true })], [1_300, -1_800], ["paid", "open"]],
  [
    "the newer was denied, after the older was set aside",
    [purchase({ isSetAside: true }), purchase({ isDenied: true })],
    [1_300, -1_800],
    ["open", "paid"],
  ],
  [
    "another thing was denied, after which this one was set aside",
    [purchase({ type: "plan", isDenied: true }), purchase({ type: "vip", isSetAside: true })],
    [1_300, -1_800],
    ["open", "paid"],
  ],
  [
    "one was set aside and paid for once more, another thing was denied",
    [purchase({ type: "plan", isDenied: true }), purchase({ isSetAside: true }), purchase({ end: "paid" })],
    [1_300, -1_800, 1_300],
    ["open", "arrived", "paid"],
  ],
  [
    "the older has ended before its records came",
    [purchase({ end: "paid" }), purchase()],
    [1_300, -1_800],
    ["paid", "open"],
  ],
  [
    "both, of which the older has ended after its page was late",
    [purchase({ end: "paid", deniedSince: "2" }), purchase({ since: "2" })],
    [1_300, -1_800, 1_300, -1_800],
    ["paid", "paid"],
  ],
  [
    "the older has ended, and its records are no longer among these",
    [purchase({ since: "gone", end: "paid" }), purchase()],
    [1_300, -1_800],
    ["paid", "paid"],
  ],
  [
    "the older has ended, whose beginning nobody knows",
    [order({ since: null, end: "paid" }), order({ since: "1" })],
    [-1_800, -1_800],
    ["paid", "paid"],
  ],
  [
    "another thing was paid for once more, after which this one was, too, and then denied",
    [
      purchase({ type: "vip", isSetAside: true }),
      purchase({ type: "vip", end: "paid" }),
      purchase({ type: "model", isSetAside: true }),
      purchase({ type: "model", isDenied: true }),
    ],
    [1_300, -1_800, 1_300, -1_800],
    ["open", "paid", "open", "paid"],
  ],
  [
    "an order of another thing has ended, whose beginning nobody knows",
    [order({ type: "vip" }), order({ type: "model", since: null, end: "paid" })],
    [-1_800],
    ["open", "paid"],
  ],
  [
    "an earlier one has ended, whose beginning nobody knows",
    [order({ since: null, end: "paid" }), purchase({ since: "1" })],
    [-1_800, 1_300, -1_800],
    ["paid", "paid"],
  ],
  [
    "earlier ones have ended, whose beginnings aren't among the records any more",
    [order({ since: "a", end: "paid" }), order({ since: "b", end: "paid" }), order({ since: "1" })],
    [-1_800, -1_800],
    ["paid", "paid", "paid"],
  ],
  [
    "a purchase, and a newer recharge of as much",
    [purchase(), recharge(1_300)],
    [1_300, -1_800],
    ["paid", "open"],
  ],
  [
    "the same, after the recharge has ended, and something else was bought",
    [purchase(), recharge(1_300, { end: "paid" })],
    [1_300, -1_800],
    ["open", "paid"],
  ],
  ["the same, before the purchase is entered", [purchase(), recharge(1_300)], [1_300], ["open", "arrived"]],
  [
    "the same, after the purchase was denied",
    [purchase({ isDenied: true }), recharge(1_300)],
    [1_300],
    ["open", "paid"],
  ],
  ["two recharges, one paid", [recharge(4_500), recharge(3_000)], [4_500], ["paid", "open"]],
  ["two recharges, one with a present", [recharge(4_500), recharge(3_000)], [3_500, 4_500], ["paid", "paid"]],
  ["two recharges, the older with a present", [recharge(4_500), recharge(3_000)], [5_000], ["paid", "open"]],
  ["two recharges with presents", [recharge(4_500), recharge(3_000)], [5_000, 3_500], ["paid", "paid"]],
])("%s", (_, payments, changes, outcomes) => {
  const moves = [0, ...changes].map((change, index) => ({ id: index === 0 ? "" : String(index), change }));
  const keyed = payments.map((one, index) => ({ ...one, key: String(index) }));
  expect([...shareOut(keyed, moves).values()]).toEqual(outcomes);
});
