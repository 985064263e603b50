import { AppRouter } from "../core/navigation/app_router.ts";
import { type ApiResponse, isOutcomeOpen } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import type { Controller } from "../kit/controller.ts";
import { type Disposable, disposable, MutableDisposable } from "../kit/disposable.ts";
import { Service } from "../kit/service.ts";
import { showUnlessTold } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { AppState } from "../platform/app_state.ts";
import { randomUuid } from "../platform/random_uuid.ts";
import { askUser } from "../ui/dialogs/ask_user.ts";
import { toCents } from "./amounts.ts";
import { KeptPayments } from "./kept_payments.ts";
import { tellLate } from "./late_news.ts";
import { lookPatiently } from "./look_patiently.ts";
import type { PayOrderRequest } from "./pay_types.ts";
import { shareOut } from "./payment_shares.ts";
import {
  endOf,
  hasEnded,
  isDeniedForGood,
  isFor,
  isOpen,
  isReplaced,
  lastFor,
  type PaymentOutcome,
  PendingPayment,
  type Thing,
} from "./pending_payment.ts";
import { fetchMovementsSince } from "./wallet/wallet_records.ts";

export const openOutcomeText = "支付结果待确认，请稍后再试";

/** Where the user pays for something, and hears what has become of his payments for it. */
interface PaySheet {
  readonly thing: Thing;
  readonly request: PayOrderRequest;
  onNews(payment: PendingPayment, outcome: PaymentOutcome): void;
}

/** Where an order is made. */
type OrderSheet = Pick<Controller, "isClosed">;

/** What is known of a payment before it begins. */
type Terms = Thing & Pick<PendingPayment, "since"> & Partial<PendingPayment>;

/** An order that the user pays with his own diamonds, or with 紫钻. */
export interface OwnOrder extends Terms {
  send: () => Promise<ApiResponse<unknown>>;
}

/** What has become of payments, by their keys. */
type Outcomes = Map<string, PaymentOutcome>;

/**
 * Only the user's books tell how a payment has ended, and that may take longer than its sheet, the app or his login last. So
 * each is kept as it begins, and looked for until it has ended. One look is for all of them: it reads the books, writes down
 * what is new, and tells it once, on the open sheet for that thing or else wherever the user is.
 */
export class OpenPayments extends Service {
  private readonly ordering = new Set<OrderSheet>();
  private readonly sheets = new Set<PaySheet>();
  /** The payments of whose end he has yet to hear in this window, by their keys, with what is sold. */
  private readonly awaited = new Map<string, PayOrderRequest>();
  /** Those of whose end he hears from whoever has sent the order. */
  private readonly ordered = new Set<string>();
  private readonly looks = this.single();
  private readonly nextLook = this.own(new MutableDisposable());

  override onInit(): void {
    this.own(AppState.changes.on((state) => (state === "resumed" ? this.onResumed() : this.onLeft())));
    this.own(Session.changes.on(() => this.lookNow()));
    this.own(StorageService.changedElsewhere.on(() => this.hearOtherWindows()));
    this.lookNow(); // an earlier start may have left some
  }

  /** Leaves it to an open sheet to tell the user, also of earlier payments for the same thing. */
  leaveTo(sheet: PaySheet): Disposable {
    this.sheets.add(sheet);
    for (const { key, end } of KeptPayments.mine.filter((payment) => isFor(sheet.thing, payment))) {
      if (hasEnded(end)) this.awaited.delete(key);
      else this.awaited.set(key, sheet.request);
    }
    return disposable(() => this.sheets.delete(sheet));
  }

  /** Keeps a payment before its channel runs or its order goes out, and looks for it from then on. */
  begin(terms: Terms): PendingPayment {
    const { userId } = Session;
    const payment = PendingPayment.create({ ...terms, userId, key: randomUuid(), begunAt: Date.now() });
    KeptPayments.add(payment);
    const sheet = this.sheetFor(payment);
    if (sheet) this.awaited.set(payment.key, sheet.request);
    this.keepWatch();
    return payment;
  }

  /** An order that is on its way can't be called back: its sheet stays open until it is answered. */
  isOrdering(sheet: OrderSheet): boolean {
    return this.ordering.has(sheet);
  }

  /**
   * Makes an order for an open sheet, and gives what has become of it, also when its answer got lost. What nobody knows by
   * then is looked after like every open payment.
   */
  async order(
    sheet: OrderSheet,
    { send, ...terms }: OwnOrder,
  ): Promise<{ reply: ApiResponse<unknown>; outcome: PaymentOutcome }> {
    const payment = this.begin({ cost: toCents(terms.price), ...terms, buys: true });
    this.ordered.add(payment.key);
    this.ordering.add(sheet);
    const reply = await send();
    this.ordering.delete(sheet);
    const answer = reply.success ? "paid" : "unpaid";
    const isWaitedFor = (found: PaymentOutcome) => isOpen(found) && !sheet.isClosed;
    const outcome = isOutcomeOpen(reply)
      ? await lookPatiently(() => this.lookFor(payment), isWaitedFor)
      : answer;
    this.ordered.delete(payment.key);
    if (!isOpen(outcome)) {
      if (sheet.isClosed) this.tell(payment, outcome);
      else this.settle(payment, outcome);
    }
    return { reply, outcome };
  }

  /**
   * Whether the user may pay for a thing once more. Not when he has just heard something of his last payment for it; as long
   * as that has bought nothing, he is asked.
   */
  async mayPayAgain(
    thing: Thing,
    ask: (last: PendingPayment) => Promise<boolean> = askToPayAgain,
  ): Promise<boolean> {
    const isStillHere = AppRouter.markPlace();
    const last = lastFor(thing, KeptPayments.mine);
    if (!last) return true;
    if (hasEnded(last.end)) return !this.hearEnd(last);
    const isNews = (found: PaymentOutcome) => !isOpen(found) && found !== last.end;
    const outcome = await this.lookFor(last);
    if (outcome === "unknown" && isStillHere()) await onNobodyKnows(openOutcomeText);
    if (outcome === "unknown" || isNews(outcome)) return false;
    if (last.isSetAside) return true;
    if ((last.isDenied && outcome !== "booked") || isDeniedForGood(last)) {
      this.settle(last, "unpaid");
      return this.mayPayAgain(thing, ask); // there may be one before it
    }
    if (!(await ask(last))) return false;
    if (isNews(await this.lookFor(last))) return false; // it may have come during the question
    KeptPayments.change(last, { isSetAside: true });
    return true;
  }

  /** The user has this by now, of which he needs to hear no more from here. True when he has paid for it here. */
  settleBought(thing: Thing): boolean {
    const last = lastFor(thing, KeptPayments.mine);
    return last !== undefined && !last.isDenied && this.settle(last, "paid");
  }

  /** Writes down what has become of a payment. False when that was known before, maybe in another window. */
  settle(payment: PendingPayment, end: PaymentOutcome): boolean {
    const isNews = KeptPayments.change(payment, { end, isDenied: false, deniedAfter: null });
    if (isNews && hasEnded(end)) this.awaited.delete(payment.key);
    return isNews;
  }

  /** What somebody has paid before he came back may show a little later. */
  lookNow(): void {
    this.hearOtherWindows();
    this.keepWatch();
    if (this.nextLook.value)
      for (const ms of [0, 1_000, 3_000, 8_000]) this.after(ms, () => this.lookByItself());
  }

  private onResumed(): void {
    KeptPayments.countSleep();
    this.lookNow();
  }

  /** Who leaves after all may do so for the payment that he has begun last: from now on it is open like every other. */
  private onLeft(): void {
    const last = KeptPayments.mine.findLast(({ amount }) => amount > 0);
    if (last?.hasStayed) KeptPayments.change(last, { isSetAside: false, hasStayed: false });
  }

  /** Looks while there is something to look for. The longer it takes, the less likely it ends in the next seconds. */
  private keepWatch(): void {
    const last = KeptPayments.mine.findLast(({ end, isDenied }) => !hasEnded(end) && !isDenied);
    this.nextLook.clear();
    if (!last) return;
    const ms = Math.max(10_000, (Date.now() - last.begunAt) / 10);
    const lookOn = () => {
      this.lookByItself();
      this.keepWatch();
    };
    this.nextLook.hold(this.after(ms, lookOn));
  }

  private lookByItself(): void {
    if (AppState.current !== "resumed") return;
    KeptPayments.followClock();
    void this.looks.run(() => this.look());
  }

  async lookFor({ key }: PendingPayment): Promise<PaymentOutcome> {
    return (await this.look()).get(key) ?? "unknown";
  }

  /** Looks what has become of all payments, and tells the user what is new. */
  private async look(): Promise<Outcomes> {
    const find = async () =>
      new Map([...(await this.findOutcomes(false)), ...(await this.findOutcomes(true))]);
    // Books enter one thing after the other: that money is there, but not what it was for, is told after some patience.
    const isHalfEntered = (found: Outcomes) =>
      KeptPayments.mine.some(({ key, end }) => end === "" && found.get(key) === "arrived");
    const outcomes = await lookPatiently(async () => this.tellAll(await find(), hasEnded), isHalfEntered);
    return this.tellAll(outcomes, (outcome) => !isOpen(outcome));
  }

  /** Of the payments in diamonds, or of those in 紫钻. The page that sells a thing may know better than the books. */
  private async findOutcomes(inPoints: boolean): Promise<Outcomes> {
    const { userId } = Session;
    const read = () => KeptPayments.mine.filter((payment) => payment.inPoints === inPoints);
    const since = read().find((payment) => !hasEnded(payment.end) && payment.since !== null)?.since ?? null;
    const moves = since === null ? [] : await fetchMovementsSince(since, inPoints);
    if (Session.userId !== userId) return new Map(); // these books are another user's
    const payments = read(); // some may have begun or ended meanwhile
    const open = payments.filter(({ end }) => !hasEnded(end));
    const outcomes: Outcomes = moves ? shareOut(payments, moves) : new Map();
    for (const payment of open) {
      if (!payment.buys || isReplaced(payment, payments)) continue; // the newer payment may have bought it
      const found = outcomes.get(payment.key) ?? "unknown";
      const isBought = await this.askPage(payment, found);
      if (found === "paid" && isBought === false) {
        // Something else has cost as much; or the page is late, and a channel that has denied the payment was wrong.
        KeptPayments.change(payment, { deniedSince: moves?.at(-1)?.id, isDenied: false });
        return this.findOutcomes(inPoints);
      }
      outcomes.set(payment.key, endOf(found, isBought === true, payment.isDenied));
    }
    return outcomes;
  }

  /**
   * Whether the user has what he pays for, as far as the page that sells it can tell. It may know that before the books, which
   * matters while its sheet is open, or after them: what it has denied it is asked again.
   */
  private async askPage(payment: PendingPayment, found: PaymentOutcome): Promise<boolean | null> {
    const ask = this.awaited.get(payment.key)?.checkIsBought;
    const isSheetOpen = this.sheetFor(payment) !== undefined;
    if (!ask || !(found === "paid" || payment.deniedSince !== "" || isSheetOpen)) return null;
    const mayComeSoon =
      !isDeniedForGood(payment) && (found === "paid" || (found === "booked" && isSheetOpen));
    return lookPatiently(
      () => Unasked.run(ask),
      (isBought) => mayComeSoon && isBought === false,
    );
  }

  private tellAll(outcomes: Outcomes, isMeant: (outcome: PaymentOutcome) => boolean): Outcomes {
    for (const payment of this.isClosed ? [] : KeptPayments.mine) {
      const outcome = outcomes.get(payment.key) ?? "unknown";
      if (isMeant(outcome) && !this.ordered.has(payment.key)) this.tell(payment, outcome);
    }
    return outcomes;
  }

  /** Tells the user what has become of a payment, unless that was known before. */
  private tell(payment: PendingPayment, found: PaymentOutcome): void {
    const outcome = found === "arrived" && !payment.buys ? "paid" : found; // no purchase has followed its money
    const request = this.awaited.get(payment.key);
    if (!this.settle(payment, outcome)) return;
    const isOld = isReplaced(payment, KeptPayments.mine);
    if (isOld && outcome === "unpaid") return; // he would take it for a failure of what he has paid since
    const sheet = isOld && outcome === "arrived" ? undefined : this.sheetFor(payment);
    if (sheet) sheet.onNews(payment, outcome);
    else tellLate(payment, outcome, request);
  }

  private hearOtherWindows(): void {
    for (const payment of KeptPayments.mine) this.hearEnd(payment);
  }

  /** What another window has found first, it has told there: a sheet that is open here still waits for it. */
  private hearEnd(payment: PendingPayment): boolean {
    const { key, end } = payment;
    if (!hasEnded(end) || !this.awaited.delete(key)) return false;
    this.sheetFor(payment)?.onNews(payment, end);
    return true;
  }

  private sheetFor(payment: PendingPayment): PaySheet | undefined {
    return [...this.sheets].findLast(({ thing }) => isFor(thing, payment));
  }
}

/** With an expired login nobody ever could look: it is renewed, and the next tap pays. True when it has been. */
export async function onNobodyKnows(text: string): Promise<boolean> {
  if (Session.hasExpired) return Session.ensureLoggedIn();
  showUnlessTold(text);
  return false;
}

const openQuestion = {
  title: "支付结果待确认",
  content: "上一笔支付还没有结果。如果您已经付款，请稍后查看，不要重复支付。",
  confirmText: "重新支付",
};
const arrivedQuestion = {
  title: "购买结果待确认",
  content: "上一笔支付已到账，购买可能稍后自动完成。如果现在重新购买，可能会重复。",
  confirmText: "重新购买",
};

export const askToPayAgain = ({ end }: PendingPayment): Promise<boolean> =>
  askUser({
    look: "card",
    cancelText: "稍后查看",
    ...(end === "arrived" ? arrivedQuestion : openQuestion),
  });
