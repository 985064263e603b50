import { bool, decimal, type Infer, int, optional, record, text } from "../core/json/schema.ts";
import { fetchMovementsSince } from "./wallet/wallet_records.ts";

/** A payment whose end nobody knows yet, as it is kept. Amounts in cents, but for the price. */
export const PendingPayment = record({
  key: text,
  userId: text,
  /** What it is for, with the price as the sheet was given it. */
  type: text,
  id: text,
  price: decimal,
  /** What is paid through a channel; nothing when the diamonds pay. */
  amount: int,
  /** The diamonds that come in for that. */
  diamonds: int,
  /** It also buys what it is for; otherwise it only brings in money. */
  buys: bool,
  /** What the purchase takes of the diamonds, or of the 紫钻. */
  cost: int,
  inPoints: bool,
  /** The newest record of those when it began; null when nobody could look. */
  since: optional(text),
  /** In epoch milliseconds. */
  begunAt: int,
  /** Its channel has said that nothing was paid. */
  isDenied: bool,
  /** The user knows, and has chosen to pay once more. */
  isSetAside: bool,
});
export type PendingPayment = Infer<typeof PendingPayment>;

export type PaymentOutcome =
  | "paid"
  /** The money is there, but not what it was for. */
  | "arrived"
  /** Nothing was paid, and nothing can be on its way. */
  | "unpaid"
  /** Nothing is there yet. */
  | "open"
  /** Nobody could look. */
  | "unknown";

/** Its end isn't known yet. */
export const isOpen = (outcome: PaymentOutcome) => outcome === "open" || outcome === "unknown";

/** An order that the diamonds pay is in the books by then, or has never reached them. */
const orderMs = 120_000;

export interface Finding {
  outcome: PaymentOutcome;
  /** By which it was found. */
  record?: string;
}

/**
 * Looks what has become of a payment, whatever its channel has said: the user's records show its amount coming in, and its
 * price going out after that.
 */
export async function lookUp(payment: PendingPayment): Promise<Finding> {
  const { amount, diamonds, buys, cost, since, begunAt } = payment;
  const moves = since === null ? undefined : await fetchMovementsSince(since, payment);
  if (moves === null) return { outcome: "unknown" };
  if (!moves) return { outcome: "open" };
  const find = (cents: number, from = 0) =>
    moves.findIndex(({ change }, index) => index >= from && change === cents);
  const income = amount > 0 ? find(diamonds) : -1;
  if (amount > 0 && income < 0) return { outcome: "open" };
  const purchase = buys && cost > 0 ? find(-cost, income + 1) : -1;
  const record = moves[amount > 0 ? income : purchase]?.id;
  if (purchase >= 0 || !buys) return { outcome: "paid", record };
  if (amount > 0) return { outcome: "arrived", record };
  const wouldShow = cost > 0 && Date.now() - begunAt > orderMs;
  return { outcome: wouldShow ? "unpaid" : "open" };
}
