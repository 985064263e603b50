import { bool, decimal, type Infer, int, optional, record, type Schema, text } from "../core/json/schema.ts";
import { type PayOrderRequest, PayOrderType } from "./pay_types.ts";

/** A payment as it is kept for a day, whatever becomes of it. Amounts in cents, but for the price. */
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
  /** The newest when the page that sells it denied that the user has it: no purchase up to there was this one. */
  deniedSince: text,
  /** In epoch milliseconds. */
  begunAt: int,
  /** Its channel has said that nothing was paid. */
  isDenied: bool,
  /** How long after its beginning, in milliseconds; also kept while the books make that doubtful. */
  deniedAfter: optional(int),
  /** The user knows, and has chosen to pay once more. */
  isSetAside: bool,
  /** He seems not to have left the app for it, and is free to pay once more as long as he hasn't. */
  hasStayed: bool,
  /** What the user knows of what has become of it. Empty at first; after "arrived" there may be more to come. */
  end: text as Schema<PaymentOutcome | "">,
});
export type PendingPayment = Infer<typeof PendingPayment>;

/** What a payment is for. The same thing at another price is another thing. */
export type Thing = Pick<PendingPayment, "type" | "id" | "price">;

/** A web page makes a new order of its own at each tap, whose id tells nothing. */
export const thingOf = ({ type, price, params }: PayOrderRequest): Thing => ({
  type,
  price,
  id: type === PayOrderType.outsideModel ? "" : String(params.id ?? ""),
});

export const isFor = ({ type, id, price }: Thing, payment: PendingPayment): boolean =>
  payment.type === type && payment.id === id && payment.price === price;

export type PaymentOutcome =
  | "paid"
  /** The money is there, but not what it was for, which may still come. */
  | "arrived"
  /** Nothing was paid, and nothing can be on its way. */
  | "unpaid"
  /** The user has what it was for, but came by it in another way. */
  | "found"
  /** Nothing is there yet. */
  | "open"
  /** The books show it, but the page that sells it doesn't yet. */
  | "booked"
  /** Nobody could look. */
  | "unknown";

/** There is nothing to tell the user yet. */
export const isOpen = (outcome: PaymentOutcome) =>
  outcome === "open" || outcome === "booked" || outcome === "unknown";

/** Nothing more becomes of it. */
export const hasEnded = (end: PendingPayment["end"]): end is "paid" | "unpaid" | "found" =>
  end === "paid" || end === "unpaid" || end === "found";

/** The page that sells something shows a purchase at most so much later. */
const pageLagMs = 60_000;

/** Its channel has denied it, and if that were wrong, the page that sells it would show it by now. */
export const isDeniedForGood = ({ begunAt, deniedAfter }: PendingPayment): boolean =>
  deniedAfter !== null && Date.now() - begunAt > deniedAfter + pageLagMs;

/** The user has chosen to pay for the same thing once more, and has begun to. */
export const isReplaced = (payment: PendingPayment, all: readonly PendingPayment[]): boolean =>
  payment.isSetAside && lastFor(payment, all)?.key !== payment.key;

/** The last payment for a thing, but for those that came to nothing. */
export const lastFor = (thing: Thing, all: readonly PendingPayment[]): PendingPayment | undefined =>
  all.findLast((payment) => isFor(thing, payment) && payment.end !== "unpaid");

/**
 * What becomes of a payment by what the books say, and by whether the user has what it was for: then it counts as paid,
 * although the books may be late, unless its channel has said that nothing was paid.
 */
export function endOf(outcome: PaymentOutcome, isBought: boolean, isDenied: boolean): PaymentOutcome {
  if (!isBought) return outcome;
  return isDenied && outcome !== "paid" && outcome !== "arrived" ? "found" : "paid";
}
