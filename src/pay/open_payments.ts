import { UserService } from "../account/user_service.ts";
import { AppEventBus, EventBusMsgType } from "../core/event_bus.ts";
import { rowsOf } from "../core/json/schema.ts";
import { type ApiResponse, isOutcomeOpen } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { Container } from "../kit/container.ts";
import type { Controller } from "../kit/controller.ts";
import { type Disposable, disposable, MutableDisposable } from "../kit/disposable.ts";
import { Service } from "../kit/service.ts";
import { showTopSnackbar, showUnlessTold } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { AppState } from "../platform/app_state.ts";
import { randomUuid } from "../platform/random_uuid.ts";
import { askUser } from "../ui/dialogs/ask_user.ts";
import { toCents } from "./amounts.ts";
import { lookPatiently } from "./look_patiently.ts";
import { type PayOrderRequest, PayOrderType } from "./pay_types.ts";
import { shareOut } from "./payment_shares.ts";
import { endOf, isOpen, type PaymentOutcome, PendingPayment } from "./pending_payment.ts";
import { fetchMovementsSince } from "./wallet/wallet_records.ts";

export const openOutcomeText = "支付结果待确认，请稍后再试";

const storageKey = "openPayments";
/** Vendors go on reporting a payment for a day. */
const openMs = 24 * 60 * 60_000;
const lookMs = 10_000;
const toldMs = 5_000;

/** What a payment is for. The same thing at another price is another thing. */
type Thing = Pick<PendingPayment, "type" | "id" | "price">;

/** Where the user pays for something, and hears how his payments for it have ended. */
interface PaySheet {
  readonly thing: Thing;
  /** It looks by itself at the moment. */
  readonly isBusy: boolean;
  readonly request?: PayOrderRequest;
  onEnd(payment: PendingPayment, outcome: PaymentOutcome): void;
}

/** What is known of a payment before it begins. */
type Terms = Thing & Pick<PendingPayment, "since"> & Partial<PendingPayment>;

/** An order that the user pays with his own diamonds, or with 紫钻. */
export interface OwnOrder extends Terms {
  send: () => Promise<ApiResponse<unknown>>;
}

/** A web page makes a new order of its own at each tap, whose id tells nothing. */
export const thingOf = ({ type, price, params }: PayOrderRequest): Thing => ({
  type,
  price,
  id: type === PayOrderType.outsideModel ? "" : String(params.id ?? ""),
});

/**
 * The payments of the last day. Those of which nobody knows yet how they have ended are money, so they outlive their sheet,
 * the app and a logout. This service looks for each until it is settled, and tells its user, if its sheet doesn't.
 */
export class OpenPayments extends Service {
  private readonly sheets = new Set<PaySheet>();
  private readonly looks = this.single();
  private readonly watch = this.own(new MutableDisposable());
  private readonly lookedAt = new Map<string, number>();
  /** The payments that began here, by their keys, until their end is known here, too: another window may know it before. */
  private readonly begunHere = new Set<string>();
  /** Those whose order waits for its answer. Whoever has sent it tells how it ends. */
  private readonly ordered = new Set<string>();
  /** Who else has to know when a payment comes in after its sheet has closed. */
  private readonly hearers = new Map<string, () => void>();
  /** What the books of the diamonds and of the 紫钻 tell to those who ask at this moment. */
  private readonly asked = new Map<boolean, ReturnType<typeof this.readBooks>>();

  override onInit(): void {
    this.own(AppState.changes.on((state) => state === "resumed" && this.lookNow()));
    this.own(Session.changes.on(() => this.lookNow()));
    this.lookNow(); // an earlier start may have left some
  }

  /** The last payment for a thing that is open, or that another window has bought it with since `openedAt`. */
  find(thing: Thing, openedAt = Number.POSITIVE_INFINITY): PendingPayment | null {
    const isBoughtNow = ({ end, buys, endedAt }: PendingPayment) =>
      end === "paid" && buys && endedAt > openedAt;
    const isNews = (payment: PendingPayment) => this.isOpenHere(payment) || isBoughtNow(payment);
    return this.mine.findLast((payment) => isFor(thing, payment) && isNews(payment)) ?? null;
  }

  begin(terms: Terms): PendingPayment {
    const { userId } = Session;
    const payment = PendingPayment.create({ ...terms, userId, key: randomUuid(), begunAt: Date.now() });
    write([...readAll(), payment]);
    this.begunHere.add(payment.key);
    this.lookedAt.set(payment.key, Date.now());
    this.keepWatch();
    return payment;
  }

  /** Keeps what has become known of it. One that has ended stays as it is. */
  change(payment: PendingPayment, change: Partial<PendingPayment>): void {
    Object.assign(payment, change);
    const isMeant = ({ key, end }: PendingPayment) => key === payment.key && end === "";
    write(readAll().map((other) => (isMeant(other) ? { ...other, ...change } : other)));
  }

  /** Its end is known. False when somebody else knew it before, such as another window. */
  settle(payment: PendingPayment, end: PaymentOutcome): boolean {
    this.begunHere.delete(payment.key);
    const isNews = this.mine.some((kept) => kept.key === payment.key && kept.end === "");
    if (isNews) this.change(payment, { end, endedAt: Date.now() });
    return isNews;
  }

  /** The user has this by now. Gives his payment for it: of its end he needs to hear no more from here. */
  settleBought(thing: Thing): PendingPayment | null {
    const last = this.find(thing);
    if (!last || last.isDenied || this.isBoughtSince(last)) return null;
    this.settle(last, "paid");
    return last;
  }

  tellBought(thing: Thing): void {
    const payment = this.settleBought(thing);
    if (payment) this.tellEnd(payment, "paid");
  }

  /**
   * Looks what has become of a payment. Books enter one thing after the other: that the money is there, but not what it was
   * for, is believed after some patience.
   */
  private lookUp(payment: PendingPayment): Promise<PaymentOutcome> {
    const { key, inPoints } = payment;
    const look = async () => (await this.askBooks(inPoints)).get(key) ?? "unknown";
    return lookPatiently(look, (outcome) => outcome === "arrived");
  }

  private askBooks(inPoints: boolean): ReturnType<typeof this.readBooks> {
    const answer = this.asked.get(inPoints) ?? this.readBooks(inPoints);
    this.asked.set(inPoints, answer);
    queueMicrotask(() => this.asked.delete(inPoints));
    return answer;
  }

  /** Tells of all payments by their keys, and of none when nobody could look. */
  private async readBooks(inPoints: boolean): Promise<Map<string, PaymentOutcome>> {
    const isAsked = (payment: PendingPayment) => payment.inPoints === inPoints;
    const since = this.open.find((payment) => isAsked(payment) && payment.since !== null)?.since ?? null;
    const moves = since === null ? [] : await fetchMovementsSince(since, inPoints);
    return moves ? shareOut(this.mine.filter(isAsked), moves) : new Map();
  }

  /** Leaves it to an open sheet to tell the user. */
  leaveTo(sheet: PaySheet): Disposable {
    this.sheets.add(sheet);
    return disposable(() => {
      this.sheets.delete(sheet);
      const last = this.find(sheet.thing);
      if (last && sheet.request?.onPaidLate) this.hearers.set(last.key, sheet.request.onPaidLate);
    });
  }

  /**
   * Makes an order for an open sheet, and gives what has become of it, also when its answer got lost. What nobody knows by
   * then is looked after like every open payment.
   */
  async order(
    sheet: Pick<Controller, "isClosed">,
    { send, ...terms }: OwnOrder,
  ): Promise<{ reply: ApiResponse<unknown>; outcome: PaymentOutcome }> {
    const payment = this.begin({ cost: toCents(terms.price), ...terms, buys: true });
    this.ordered.add(payment.key);
    const reply = await send();
    const answer = reply.success ? "paid" : "unpaid";
    const outcome = isOutcomeOpen(reply) ? await lookPatiently(() => this.lookFor(payment), isOpen) : answer;
    this.ordered.delete(payment.key);
    const isNews = !isOpen(outcome) && this.settle(payment, outcome);
    if (isNews && outcome === "paid" && sheet.isClosed) this.tell(payment, outcome);
    return { reply, outcome };
  }

  /**
   * Whether the user may pay for a thing once more. Of his last payment for it he hears how it has ended; when nobody knows,
   * he is asked.
   */
  async mayPayAgain(
    thing: Thing,
    ask: (last: PendingPayment) => Promise<boolean> = askToPayAgain,
    openedAt?: number,
  ): Promise<boolean> {
    const last = this.find(thing, openedAt);
    if (!last) return true;
    const outcome = await this.lookFor(last);
    if (outcome === "unknown") await onNobodyKnows(openOutcomeText);
    if (last.isSetAside && (outcome === "open" || outcome === "unpaid")) return true;
    if (outcome !== "open") return false;
    if (last.isDenied) {
      this.settle(last, "unpaid");
      return this.mayPayAgain(thing, ask, openedAt); // there may be one before it
    }
    if (!(await ask(last)) || !isOpen(await this.lookFor(last))) return false; // it may have come during the question
    this.change(last, { isSetAside: true });
    return true;
  }

  /** Tells the user, wherever he is by now, how a payment has ended that no sheet shows any more. */
  tellEnd(payment: PendingPayment, outcome: PaymentOutcome): void {
    const { key, type, buys } = payment;
    const isGift = type === "gift" && outcome === "paid";
    const isMoney = !buys || (outcome === "arrived" && this.isBoughtSince(payment));
    const [title, text] = isGift ? giftTexts : isMoney ? moneyTexts : (endTexts[outcome] ?? []);
    if (!title || !text) return;
    showTopSnackbar(title, text, toldMs);
    void Container.find(UserService).refresh();
    if (!buys || outcome !== "paid") return;
    AppEventBus.emit(EventBusMsgType.latePurchase);
    this.hearers.get(key)?.();
  }

  /** By a later payment for the same thing. */
  private isBoughtSince(payment: PendingPayment): boolean {
    const isLater = ({ begunAt }: PendingPayment) => begunAt > payment.begunAt;
    return this.mine.some((other) => other.end === "paid" && isLater(other) && isFor(payment, other));
  }

  private get mine(): PendingPayment[] {
    return Session.isSignedIn ? readAll().filter(({ userId }) => userId === Session.userId) : [];
  }

  private get open(): PendingPayment[] {
    return this.mine.filter((payment) => this.isOpenHere(payment));
  }

  private isOpenHere({ key, end }: PendingPayment): boolean {
    return end === "" || this.begunHere.has(key);
  }

  /** What somebody has paid before he came back may show a little later. */
  lookNow(): void {
    this.lookedAt.clear();
    this.keepWatch();
    void this.look();
    if (this.watch.value) for (const ms of [1_000, 3_000, 8_000]) this.after(ms, () => this.look());
  }

  /** Runs only while there is something to look for. */
  private keepWatch(): void {
    if (!this.open.some(isFollowed)) this.watch.clear();
    else if (!this.watch.value) this.watch.hold(this.every(lookMs, () => this.look()));
  }

  private async look(): Promise<void> {
    if (AppState.current !== "resumed") return;
    await this.looks.run(async () => {
      const isLeft = (payment: PendingPayment) =>
        !this.ordered.has(payment.key) && !this.sheetOf(payment)?.isBusy;
      const waiting = this.open.filter(isLeft);
      const isWorthIt = waiting.some((payment) => isFollowed(payment) && this.isDue(payment));
      if (isWorthIt) await Promise.all(waiting.map((payment) => this.lookFor(payment)));
    });
    this.keepWatch();
  }

  /** The longer it takes, the less likely it ends in the next seconds. */
  private isDue({ key, begunAt }: PendingPayment): boolean {
    return Date.now() - (this.lookedAt.get(key) ?? 0) >= (Date.now() - begunAt) / 10;
  }

  /** Looks what has become of a payment. When it has ended, its sheet tells the user, or else this service does. */
  async lookFor(payment: PendingPayment): Promise<PaymentOutcome> {
    this.lookedAt.set(payment.key, Date.now());
    const found = await this.lookUp(payment);
    const checkIsBought = this.sheetOf(payment)?.request?.checkIsBought;
    // What was set aside, maybe while its channel ran, has a newer payment for the same thing, which may have bought it.
    const { isSetAside } = this.mine.find(({ key }) => key === payment.key) ?? payment;
    const asksForGoods = payment.buys && !isSetAside && found !== "paid" && checkIsBought;
    const isBought = asksForGoods && (await Unasked.run(checkIsBought));
    const outcome = endOf(found, isBought === true, payment.isDenied);
    if (isOpen(outcome)) return outcome;
    if (this.sheetOf(payment)) await Unasked.run(() => Container.find(UserService).loadUserInfo());
    if (this.isClosed || payment.userId !== Session.userId) return "unknown";
    if (this.ordered.has(payment.key)) return outcome;
    const isNewHere = payment.end !== "" || this.begunHere.has(payment.key);
    const isNews = this.settle(payment, outcome);
    // Who has paid once more would take it for a failure of that.
    const isWrong = isSetAside && outcome === "unpaid";
    if (!isWrong && (isNews || (isNewHere && this.sheetOf(payment)))) this.tell(payment, outcome);
    return outcome;
  }

  private tell(payment: PendingPayment, outcome: PaymentOutcome): void {
    const sheet = this.sheetOf(payment);
    if (sheet) sheet.onEnd(payment, outcome);
    else Unasked.run(() => this.tellEnd(payment, outcome));
  }

  private sheetOf(payment: PendingPayment): PaySheet | undefined {
    return [...this.sheets].findLast(({ thing }) => isFor(thing, payment));
  }
}

const isFollowed = ({ isDenied }: PendingPayment) => !isDenied;

const isFor = ({ type, id, price }: Thing, payment: PendingPayment) =>
  payment.type === type && payment.id === id && payment.price === price;

const endTexts: Partial<Record<PaymentOutcome, [title: string, text: string]>> = {
  paid: ["支付成功", "您之前的支付已到账"],
  arrived: ["支付结果", "已到账，但未能完成购买，请重新确认"],
  unpaid: ["支付失败", "您之前的支付没有成功，没有扣款"],
};
const moneyTexts = ["充值成功", "您之前的支付已到账"];
const giftTexts = ["赠送成功", "上一份礼物已送出"];

/** With an expired login nobody ever could look: it is renewed, and the next tap pays. True when it has been. */
export async function onNobodyKnows(text: string): Promise<boolean> {
  if (Session.hasExpired) return Session.ensureLoggedIn();
  showUnlessTold(text);
  return false;
}

const readAll = (): PendingPayment[] =>
  (StorageService.readModel(storageKey, rowsOf(PendingPayment)) ?? []).filter(
    ({ begunAt }) => Math.abs(Date.now() - begunAt) < openMs,
  );

const write = (payments: PendingPayment[]) => void StorageService.writeJson(storageKey, payments);

export const askToPayAgain = () =>
  askUser({
    look: "card",
    title: "支付结果待确认",
    content: "上一笔支付还没有结果。如果您已经付款，请稍后查看，不要重复支付。",
    cancelText: "稍后查看",
    confirmText: "重新支付",
  });
