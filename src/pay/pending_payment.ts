import { bool, decimal, type Infer, int, optional, record, text } from "../core/json/schema.ts";
import { toCents } from "./amounts.ts";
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
  /** What the purchase takes of the diamonds. */
  cost: int,
  /** The newest record of the diamonds when it began; null when nobody could look. */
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

/** An order that the diamonds pay is in the books by then, or has never reached them. */
const orderMs = 120_000;

/**
 * Looks what has become of a payment, whatever its channel has said: the user's records show its amount coming in, and its
 * price going out after that. `record` is the one by which it was found.
 */
export async function lookUp(payment: PendingPayment): Promise<{ outcome: PaymentOutcome; record?: string }> {
  const { amount, diamonds, buys, cost, since, begunAt } = payment;
  if (since === null) return { outcome: "open" };
  const moves = await fetchMovementsSince(since);
  if (!moves) return { outcome: "unknown" };
  const find = (sign: number, cents: number, from = 0) =>
    moves.findIndex(
      ({ goldSign, goldChange }, index) =>
        index >= from && goldSign === sign && toCents(goldChange) === cents,
    );
  const income = amount > 0 ? find(2, diamonds) : -1;
  if (amount > 0 && income < 0) return { outcome: "open" };
  const purchase = buys ? find(-1, cost, income + 1) : -1;
  const record = moves[amount > 0 ? income : purchase]?.id;
  if (purchase >= 0 || !buys) return { outcome: "paid", record };
  if (amount > 0) return { outcome: "arrived", record };
  const wouldShow = cost > 0 && Date.now() - begunAt > orderMs;
  return { outcome: wouldShow ? "unpaid" : "open" };
}
