import type { PaymentOutcome, PendingPayment } from "./pending_payment.ts";
import type { Movement } from "./wallet/wallet_records.ts";

/** An order that the diamonds pay is in the books by then, or has never reached them. */
const orderMs = 120_000;

/**
 * Tells by their keys what has become of payments, whatever their channels have said: the books show the amount of each
 * coming in, and its price going out. They don't say whose a record is, so each is given away once: to the newest payment
 * first, and last to those of which their channel says that nothing was paid. One whose end is known keeps its share.
 *
 * `payments` and `moves` begin with the oldest.
 */
export function shareOut(
  payments: readonly PendingPayment[],
  moves: readonly Movement[],
): Map<string, PaymentOutcome> {
  const left = new Set(moves);
  /** Gives a payment the first record since its beginning that fits. */
  const take = ({ since }: PendingPayment, fits: (change: number) => boolean): boolean => {
    const begin = moves.findIndex(({ id }) => id === since);
    const found = moves.find((move, index) => index > begin && left.has(move) && fits(move.change));
    return found !== undefined && left.delete(found);
  };
  const takers = payments
    .filter(({ since, end }) => end !== "unpaid" && end !== "found" && moves.some(({ id }) => id === since))
    .toReversed()
    .sort((one, other) => doubtOf(one) - doubtOf(other));
  const paidIn = new Set(
    takers.filter((payment) => payment.amount > 0 && take(payment, (change) => change === payment.diamonds)),
  );
  // A recharge may bring a present. What is just its price is more likely another's.
  for (const payment of takers)
    if (mayBringMore(payment) && !paidIn.has(payment) && take(payment, (change) => change > payment.diamonds))
      paidIn.add(payment);
  const outcomeOf = (payment: PendingPayment): PaymentOutcome => {
    const { amount, buys, cost, end, begunAt } = payment;
    if (amount > 0 && !paidIn.has(payment)) return "open";
    if (!buys || (cost > 0 && end !== "arrived" && take(payment, (change) => change === -cost)))
      return "paid";
    if (amount > 0) return "arrived";
    return cost > 0 && Date.now() - begunAt > orderMs ? "unpaid" : "open";
  };
  return new Map(takers.map((payment) => [payment.key, outcomeOf(payment)]));
}

/** A payment that was set aside has a newer one for the same thing. */
const doubtOf = ({ isDenied, isSetAside }: PendingPayment) => (isSetAside ? 2 : Number(isDenied));

const mayBringMore = ({ amount, buys, isDenied }: PendingPayment) => amount > 0 && !buys && !isDenied;
