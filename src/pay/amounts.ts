import { roundTo2Decimals } from "../ui/format/numbers.ts";

/*
 * What a payment comes to. Everything here counts in whole cents (hundredths of a diamond or a yuan), since sums of
 * decimals such as 0.1 + 0.2 miss by a hair, and a hair too much would ask for another cent.
 */

export const toCents = (amount: number): number => Math.round(roundTo2Decimals(amount) * 100);

/** Of a balance: a part of a cent pays for nothing. */
export const toWholeCents = (amount: number): number => Math.floor(Number((amount * 100).toPrecision(12)));

export const fromCents = (cents: number): number => cents / 100;

export const noLimit = Number.POSITIVE_INFINITY;

/** What a purchase costs and what there is to pay it with. */
export interface Bill {
  price: number;
  coupon: number;
  /** Taken off by the staff or by a sale code. */
  discount: number;
  /** What is there already: the user's diamonds, or what has been paid of a recharge. */
  available: number;
  /** The most that one payment through the chosen channel may come to. */
  limit: number;
  /** Diamonds don't pay for diamonds. */
  isRecharge: boolean;
}

/** What the user pays, with every reduction that is known. */
export const payable = ({ price, coupon, discount }: Pick<Bill, "price" | "coupon" | "discount">): number =>
  Math.max(0, price - coupon - discount);

/** What is still missing. */
export const amountDue = (bill: Omit<Bill, "limit" | "isRecharge">): number =>
  Math.max(0, payable(bill) - bill.available);

/** Whether money has to come in before the purchase can be paid. */
export const needsTopUp = (bill: Omit<Bill, "limit">): boolean => bill.isRecharge || amountDue(bill) > 0;

/** The next payment through a channel. A large amount takes several; the last of them also buys what is paid for. */
export function nextPayment(bill: Bill): { amount: number; isLast: boolean } {
  const missing = amountDue(bill);
  return { amount: Math.min(missing, bill.limit), isLast: missing <= bill.limit };
}

/** How many payments through a channel with this limit are still to be made. */
export const countPayments = (bill: Bill, limit: number): number =>
  Math.max(1, Math.ceil(amountDue(bill) / limit));
