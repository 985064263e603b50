import { bool, decimal, type Infer, int, optional, record, type Schema, text } from "../core/json/schema.ts";

/** A payment as it is kept, until its end is known and for the rest of its day. Amounts in cents, but for the price. */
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
  /** What has become of it; empty until that is known. */
  end: text as Schema<PaymentOutcome | "">,
  endedAt: int,
});
export type PendingPayment = Infer<typeof PendingPayment>;

export type PaymentOutcome =
  | "paid"
  /** The money is there, but not what it was for. */
  | "arrived"
  /** Nothing was paid, and nothing can be on its way. */
  | "unpaid"
  /** The user has what it was for, but came by it in another way. */
  | "found"
  /** Nothing is there yet. */
  | "open"
  /** Nobody could look. */
  | "unknown";

/** Its end isn't known yet. */
export const isOpen = (outcome: PaymentOutcome) => outcome === "open" || outcome === "unknown";

/**
 * What becomes of a payment by what the books say, and by whether the user has what it was for: then it counts as paid,
 * although the books may be late, unless its channel has said that nothing was paid.
 */
export function endOf(outcome: PaymentOutcome, isBought: boolean, isDenied: boolean): PaymentOutcome {
  if (!isBought) return outcome;
  return isDenied && outcome !== "paid" && outcome !== "arrived" ? "found" : "paid";
}
