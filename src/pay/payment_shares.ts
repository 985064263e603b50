import type { PaymentOutcome, PendingPayment } from "./pending_payment.ts";
import type { Movement } from "./wallet/wallet_records.ts";

/** An order that the diamonds pay is in the books by then, or has never reached them. */
const orderMs = 120_000;

/**
 * Tells by their keys what has become of payments, whatever their channels have said: the books show the amount of each
 * coming in, and its price going out. They don't say whose a record is, so each is given away once, to the newest payment
 * first. One that has ended keeps its share. `payments` and `moves` begin with the oldest.
 */
export function shareOut(
  payments: readonly PendingPayment[],
  moves: readonly Movement[],
): Map<string, PaymentOutcome> {
  const left = new Set(moves);
  const beginOf = ({ since }: PendingPayment) => moves.findIndex(({ id }) => id === since);
  /** Gives a payment the first record since its beginning that fits. */
  const take = (payment: PendingPayment, fits: Fits): boolean => {
    const begin = beginOf(payment);
    const isFree = (move: Movement, index: number) =>
      index > begin && left.has(move) && fits(move.change, payment);
    // One that has ended, and of whose beginning nobody knows, has the last.
    const hasLast = payment.since === null && payment.end !== "";
    const found = hasLast ? moves.findLast(isFree) : begin < 0 ? undefined : moves.find(isFree);
    return found !== undefined && left.delete(found);
  };
  const takers = payments
    .filter(({ end }) => end !== "unpaid" && end !== "found")
    .toReversed()
    .sort((one, other) => doubtOf(one) - doubtOf(other));
  const takeAll = (whose: (payment: PendingPayment) => boolean, fits: Fits) =>
    takers.filter((payment) => whose(payment) && take(payment, fits));

  const paidIn = takeAll(bringsMoney, (change, { diamonds }) => change === diamonds);
  // A recharge may bring a present, too. What is just the price of another payment is that one's.
  const isShort = (payment: PendingPayment) => mayBringMore(payment) && !paidIn.includes(payment);
  paidIn.push(...takeAll(isShort, (change, { diamonds }) => change > diamonds));
  const mayBuy = (payment: PendingPayment) =>
    payment.buys && payment.end !== "arrived" && (!bringsMoney(payment) || paidIn.includes(payment));
  const bought = takeAll(mayBuy, (change, { cost }) => change < 0 && change === -cost);

  const outcomeOf = (payment: PendingPayment): PaymentOutcome => {
    const { buys, cost, begunAt, end } = payment;
    if (end !== "") return end;
    if (bringsMoney(payment) && !paidIn.includes(payment)) return "open";
    if (!buys || bought.includes(payment)) return "paid";
    if (bringsMoney(payment)) return "arrived";
    const wouldShow = cost > 0 && beginOf(payment) >= 0 && Date.now() - begunAt > orderMs;
    return wouldShow ? "unpaid" : "open";
  };
  return new Map(payments.map((payment) => [payment.key, outcomeOf(payment)]));
}

type Fits = (change: number, payment: PendingPayment) => boolean;

const bringsMoney = ({ amount }: PendingPayment) => amount > 0;
const mayBringMore = ({ amount, buys, isDenied }: PendingPayment) => amount > 0 && !buys && !isDenied;

/** What a channel has denied is less likely paid, and what was set aside has a newer payment for the same thing. */
const doubtOf = ({ isDenied, isSetAside }: PendingPayment) => (isSetAside ? 2 : Number(isDenied));
