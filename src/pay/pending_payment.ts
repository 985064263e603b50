import { toCents, toWholeCents } from "./amounts.ts";
import { fetchLatestGoldRecords } from "./wallet/wallet_records.ts";

/** A payment on its way. Amounts in cents. */
export interface PendingPayment {
  /** What comes in through a channel; nothing when the diamonds pay. */
  amount: number;
  /** It also buys what it is for; otherwise it only brings in money. */
  buys: boolean;
  /** What the purchase takes of the diamonds. */
  cost: number;
  diamondsBefore: number;
  /** Its channel has said that nothing was paid. */
  isDenied: boolean;
}

export type PaymentOutcome =
  | "paid"
  /** The money is there, but not what it was for. */
  | "arrived"
  /** Nothing is there, and nothing can be on its way. */
  | "unpaid"
  /** Nothing is there yet. */
  | "open"
  /** Nobody could look. */
  | "unknown";

/**
 * What has become of a payment, whatever its channel has said. `diamonds` is null when they could not be loaded, and
 * `isBought` when nobody could tell whether the user has what it buys; undefined when there is nobody to ask.
 */
export function outcomeOf(
  { amount, buys, cost, diamondsBefore }: PendingPayment,
  diamonds: number | null,
  isBought: boolean | null | undefined,
): PaymentOutcome {
  if (buys && isBought) return "paid";
  if (diamonds === null || isBought === null) return "unknown";
  if (amount > 0 && diamonds >= diamondsBefore + amount) return buys ? "arrived" : "paid";
  if (isBought === undefined && buys && diamonds !== diamondsBefore) {
    // Something else may have been bought meanwhile: only this purchase leaves just that.
    return diamonds === diamondsBefore + amount - cost ? "paid" : "open";
  }
  return amount > 0 ? "open" : "unpaid";
}

/** Whether the user's records show the money of a recharge that the balance can't, since he has spent some meanwhile. */
export async function isInRecords({ amount, diamondsBefore }: PendingPayment): Promise<boolean> {
  const { data } = await fetchLatestGoldRecords();
  const rows = data?.rows ?? []; // the newest first
  const last = rows.findIndex(({ goldAfter }) => toWholeCents(Number(goldAfter)) === diamondsBefore);
  // A new user has no record of his empty balance.
  const since = rows.slice(0, last < 0 && diamondsBefore === 0 ? rows.length : Math.max(last, 0));
  return since.some(({ goldSign, goldChange }) => goldSign === 2 && toCents(Number(goldChange)) === amount);
}
