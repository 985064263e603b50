import { hasEnded, isFor, isReplaced, type PaymentOutcome, type PendingPayment } from "./pending_payment.ts";
import type { Movement } from "./wallet/wallet_records.ts";

/** An order that the diamonds pay is in the books by then, or has never reached them. */
const orderMs = 120_000;

/**
 * Tells by their keys what has become of payments, whatever their channels have said: the books show the amount of each
 * coming in, and its price going out. They don't say whose a record is, so each is given away once, to the newest payment
 * first. One that has ended keeps its share, which may be older than all `moves`. `payments` and `moves` begin with the oldest.
 */
export function shareOut(
  payments: readonly PendingPayment[],
  moves: readonly Movement[],
): Map<string, PaymentOutcome> {
  const left = new Set(moves);
  const shares = new Map<PendingPayment, "money" | "whole">();

  /** The first record since its beginning that fits a payment, of those that are left. */
  const find = (payment: PendingPayment, fits: Fits): Movement | undefined => {
    const { since, deniedSince, end } = payment;
    const indexOf = (sought: string | null) => moves.findIndex(({ id }) => id === sought);
    if (indexOf(since) < 0 && (since !== null || !hasEnded(end))) return undefined;
    const mayBeDenied = fits === isPurchase && !hasEnded(end); // of one that has ended, the page was late
    const begin = Math.max(indexOf(since), mayBeDenied ? indexOf(deniedSince) : -1);
    const found = moves.slice(begin + 1).filter((move) => left.has(move) && fits(move.change, payment));
    return found.at(since === null ? -1 : 0); // one that has ended, and of whose beginning nobody knows, has the last
  };
  /** Gives a payment a record of each kind, or none. */
  const take = (payment: PendingPayment, ...kinds: Fits[]): boolean => {
    const found = kinds.map((fits) => find(payment, fits)).filter((move) => move !== undefined);
    return found.length === kinds.length && found.every((move) => left.delete(move));
  };
  const giveTo = (takers: readonly PendingPayment[]) => {
    // Money that has bought something isn't a recharge's.
    for (const payment of takers.filter(({ buys }) => buys)) {
      const whole = bringsMoney(payment) ? [isMoney, isPurchase] : [isPurchase];
      if (take(payment, ...whole)) shares.set(payment, "whole");
    }
    // A recharge may bring a present, too: then it is the one that comes closest.
    const others = takers.filter((payment) => bringsMoney(payment) && !shares.has(payment));
    for (const payment of others.sort((one, other) => other.diamonds - one.diamonds))
      if (take(payment, isMoney)) shares.set(payment, "money");
  };
  const isSettled = ({ end, since }: PendingPayment) => end === "paid" && since !== null;
  giveTo(payments.filter(isSettled));
  // What is newer comes before one that has ended, but of whose beginning nobody knows.
  const unsettled = payments.filter((one) => !isSettled(one) && one.end !== "unpaid" && one.end !== "found");
  giveTo([...unsettled].reverse().sort((one, other) => doubtOf(one, payments) - doubtOf(other, payments)));

  /** What came as a recharge may be for a purchase, which is entered after its money, unless nobody has paid for that. */
  const mayBuy = ({ diamonds }: PendingPayment) =>
    unsettled.some(
      (other) =>
        other.buys &&
        !other.isDenied &&
        !other.hasStayed &&
        other.diamonds === diamonds &&
        !shares.has(other),
    );
  const outcomeOf = (payment: PendingPayment): PaymentOutcome => {
    const { buys, cost, begunAt, since, deniedSince, end } = payment;
    if (hasEnded(end)) return end;
    const share = shares.get(payment);
    if (share === "whole") return "paid";
    // The page that has denied a purchase may lag behind the books, where nobody else has made it.
    if (deniedSince !== "" && find({ ...payment, deniedSince: "" }, isPurchase)) return "booked";
    if (share) return buys || mayBuy(payment) ? "arrived" : "paid";
    const wouldShow = !bringsMoney(payment) && cost > 0 && moves.some(({ id }) => id === since);
    return wouldShow && Date.now() - begunAt > orderMs ? "unpaid" : "open";
  };
  return new Map(payments.map((payment) => [payment.key, outcomeOf(payment)]));
}

type Fits = (change: number, payment: PendingPayment) => boolean;

const isMoney: Fits = (change, { diamonds, buys, isDenied }) =>
  change === diamonds || (change > diamonds && !buys && !isDenied);
const isPurchase: Fits = (change, { cost }) => change < 0 && change === -cost;

const bringsMoney = ({ amount }: PendingPayment) => amount > 0;

/**
 * What a channel has denied is less likely paid, unless an earlier payment for the same thing is still open; and what the user
 * has paid for once more comes after that payment.
 */
const doubtOf = (payment: PendingPayment, all: readonly PendingPayment[]): number => {
  const isAlike = (other: PendingPayment) => isFor(payment, other) && !hasEnded(other.end);
  const areDenied = payment.isDenied && all.filter(isAlike).every(({ isDenied }) => isDenied);
  return 4 * Number(areDenied) + 2 * Number(isReplaced(payment, all)) + Number(payment.isDenied);
};
