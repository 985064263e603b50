import {
  hasEnded,
  isReplaced,
  lastFor,
  type PaymentOutcome,
  type PendingPayment,
} from "./pending_payment.ts";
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
  /** The record that fits a payment, of those since its beginning that nobody has taken: the smallest that is enough. */
  const find = (payment: PendingPayment, fits: Fits): Movement | undefined => {
    const begin = moves.findIndex(({ id }) => id === payment.since);
    if (begin < 0 && !hasEnded(payment.end)) return undefined;
    const denied = fits === isCost ? moves.findIndex(({ id }) => id === payment.deniedSince) : -1;
    const isFree = (move: Movement, index: number) =>
      index > begin && index > denied && left.has(move) && fits(move.change, payment);
    const free = moves.filter(isFree);
    // One that has ended, and of whose beginning nobody knows, has the last.
    return payment.since === null ? free.at(-1) : free.sort((one, other) => one.change - other.change)[0];
  };
  /** Gives a payment a record of each kind, or none. */
  const take = (payment: PendingPayment, ...kinds: Fits[]): boolean => {
    const found = kinds.map((fits) => find(payment, fits)).filter((move) => move !== undefined);
    return found.length === kinds.length && found.every((move) => left.delete(move));
  };
  const takers = payments
    .filter(({ end }) => end !== "unpaid" && end !== "found")
    .toReversed()
    .sort((one, other) => doubtOf(one, payments) - doubtOf(other, payments));

  // Money that was spent on a purchase at once isn't a recharge.
  const bought = takers.filter(
    (payment) => payment.buys && take(payment, ...(bringsMoney(payment) ? [isMoney, isCost] : [isCost])),
  );
  const paidIn = takers.filter(
    (payment) => bringsMoney(payment) && (bought.includes(payment) || take(payment, isMoney)),
  );
  // A recharge may bring a present, too: it is the one that comes closest.
  const short = takers.filter((payment) => mayBringMore(payment) && !paidIn.includes(payment));
  short.sort((one, other) => other.diamonds - one.diamonds);
  paidIn.push(...short.filter((payment) => take(payment, isMore)));

  /** The money of a recharge may be that of a purchase, which is entered after it. */
  const isClaimed = ({ diamonds }: PendingPayment) =>
    takers.some((other) => other.buys && other.diamonds === diamonds && !paidIn.includes(other));

  const outcomeOf = (payment: PendingPayment): PaymentOutcome => {
    const { buys, cost, begunAt, since, end } = payment;
    if (hasEnded(end)) return end;
    if (bought.includes(payment)) return "paid";
    if (bringsMoney(payment))
      return !paidIn.includes(payment) ? "open" : buys || isClaimed(payment) ? "arrived" : "paid";
    const wouldShow = cost > 0 && moves.some(({ id }) => id === since) && Date.now() - begunAt > orderMs;
    return wouldShow ? "unpaid" : "open";
  };
  return new Map(payments.map((payment) => [payment.key, outcomeOf(payment)]));
}

type Fits = (change: number, payment: PendingPayment) => boolean;

const isMoney: Fits = (change, { diamonds }) => change === diamonds;
const isMore: Fits = (change, { diamonds }) => change > diamonds;
const isCost: Fits = (change, { cost }) => change < 0 && change === -cost;

const bringsMoney = ({ amount }: PendingPayment) => amount > 0;
const mayBringMore = ({ amount, buys, isDenied }: PendingPayment) => amount > 0 && !buys && !isDenied;

/** What a channel has denied is less likely paid, and what the user has paid for once more comes after that payment. */
const doubtOf = (payment: PendingPayment, all: readonly PendingPayment[]): number => {
  if (hasEnded(payment.end)) return -1;
  const isOld = isReplaced(payment, all);
  const { isDenied } = (isOld && lastFor(payment, all)) || payment;
  return 2 * Number(isDenied) + Number(isOld);
};
