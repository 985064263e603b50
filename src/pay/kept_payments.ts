import { rowsOf } from "../core/json/schema.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { hasEnded, PendingPayment } from "./pending_payment.ts";

const storageKey = "openPayments";
/** Vendors go on reporting a payment for a day. */
const keptMs = 24 * 60 * 60_000;
/** Clocks are put right by less all the time. */
const leapMs = 60_000;

/** When each has begun, by a clock that nobody sets; `steadyNow` goes along when the phone's is put ahead. */
const beginnings = new Map<string, number>();

/** The phone's clock may be put right while one pays: `begunAt` goes along with it. */
function dated(payment: PendingPayment): PendingPayment {
  const { key, begunAt } = payment;
  const beginning = beginnings.get(key) ?? performance.now() - Math.max(0, Date.now() - begunAt);
  beginnings.set(key, beginning);
  return { ...payment, begunAt: Math.round(Date.now() - performance.now() + beginning) };
}

const isRecent = ({ begunAt }: PendingPayment) => Date.now() - begunAt < keptMs;

const readStored = () => StorageService.readModel(storageKey, rowsOf(PendingPayment)) ?? [];
const readAll = () => readStored().map(dated);
const write = (payments: PendingPayment[]) => void StorageService.writeJson(storageKey, payments);

/** The payments of the last day, the oldest first. They outlive the app and a logout, and all its windows share them. */
export const KeptPayments = {
  /** Those of the user who is signed in. */
  get mine(): PendingPayment[] {
    const isMine = (payment: PendingPayment) => payment.userId === Session.userId && isRecent(payment);
    return Session.isSignedIn ? readAll().filter(isMine) : [];
  },

  /** The next start of the app knows nothing of a leap of the phone's clock: it finds the dates that go with the new one. */
  followClock(leastMs = leapMs): void {
    const payments = readAll();
    const hasLeapt = readStored().some(
      ({ begunAt }, at) => Math.abs(payments[at]!.begunAt - begunAt) > leastMs,
    );
    if (hasLeapt) write(payments);
  },

  /** The browser's clock may have stood still while the app was away, since the phone slept: only days are a leap then. */
  countSleep(): void {
    KeptPayments.followClock(keptMs);
    beginnings.clear();
  },

  add(payment: PendingPayment): void {
    write([...readAll().filter(isRecent), payment]);
  },

  /**
   * Keeps what has become known of one of his. False when nothing of it is new: another window may have known it before, and
   * an end is one for good.
   */
  change({ key }: PendingPayment, change: Partial<PendingPayment>): boolean {
    const payments = readAll();
    const kept = payments.find((payment) => payment.key === key && payment.userId === Session.userId);
    if (!kept || hasEnded(kept.end) || kept.end === change.end) return false;
    Object.assign(kept, change);
    if (change.isDenied) kept.deniedAfter = Date.now() - kept.begunAt;
    write(payments);
    return true;
  },
};
