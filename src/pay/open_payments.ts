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
import { showToastMessage, showTopSnackbar } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { AppState } from "../platform/app_state.ts";
import { randomUuid } from "../platform/random_uuid.ts";
import { askUser } from "../ui/dialogs/ask_user.ts";
import { toCents } from "./amounts.ts";
import { lookPatiently } from "./look_patiently.ts";
import { type PayOrderRequest, PayOrderType } from "./pay_types.ts";
import { type Finding, isOpen, lookUp, type PaymentOutcome, PendingPayment } from "./pending_payment.ts";

export const openOutcomeText = "支付结果待确认，请稍后再试";

const storageKey = "openPayments";
/** Vendors go on reporting a payment for a day. */
const openMs = 24 * 60 * 60_000;
/** How often somebody looks for a payment that is open. */
export const lookMs = 10_000;
const toldMs = 5_000;

/** Looks after its last payment by itself. */
interface PaySheet {
  readonly payment: PendingPayment | null;
  readonly request?: PayOrderRequest;
}

/** What a payment is for. The same thing at another price is another thing. */
type Thing = Pick<PendingPayment, "type" | "id" | "price">;

/** An order that the user pays with his own diamonds, or with 紫钻. */
interface OwnOrder extends Thing {
  type: "gift" | "points";
  since: string | null;
  send: () => Promise<ApiResponse<unknown>>;
}

/** A web page makes a new order of its own at each tap, whose id tells nothing. */
export const thingOf = ({ type, price, params }: PayOrderRequest): Thing => ({
  type,
  price,
  id: type === PayOrderType.outsideModel ? "" : String(params.id ?? ""),
});

/**
 * The payments of which nobody knows yet how they have ended. They are money, so they outlive their sheet, the app and a
 * logout. Somebody looks after each until it is settled: its sheet, or else this service, which then tells its user.
 */
export class OpenPayments extends Service {
  private readonly sheets = new Set<PaySheet>();
  private readonly looks = this.single();
  private readonly watch = this.own(new MutableDisposable());
  private readonly lookedAt = new Map<string, number>();
  /** Who else has to know when a payment comes in after its sheet has closed. */
  private readonly hearers = new Map<string, () => void>();

  override onInit(): void {
    this.own(AppState.changes.on((state) => state === "resumed" && this.lookNow()));
    this.own(Session.changes.on(() => this.lookNow()));
    this.lookNow(); // an earlier start may have left some
  }

  /** The last payment for what is to be paid for now, unless the user has set it aside. */
  find({ type, id, price }: Thing): PendingPayment | null {
    const isFor = (payment: PendingPayment) =>
      payment.type === type && payment.id === id && payment.price === price && !payment.isSetAside;
    return this.mine.findLast(isFor) ?? null;
  }

  add(payment: PendingPayment): void {
    write([...readAll(), payment]);
    this.lookedAt.set(payment.key, Date.now());
    this.keepWatch();
  }

  /** Keeps what has become known of it. One that is settled stays so. */
  change(payment: PendingPayment, change: Partial<PendingPayment>): void {
    Object.assign(payment, change);
    write(readAll().map((other) => (other.key === payment.key ? { ...other, ...change } : other)));
  }

  /** Looks what has become of it. What has told the end of another meanwhile doesn't count, nor what somebody else has paid. */
  async lookUp(payment: PendingPayment): Promise<Finding> {
    const found = await lookUp(readAll().find(({ key }) => key === payment.key) ?? payment);
    return payment.userId === Session.userId ? found : { outcome: "unknown" };
  }

  /** What its answer tells. The record is only looked for where that could tell the end of another payment, too. */
  async read(payment: PendingPayment, { success }: ApiResponse<unknown>): Promise<Finding> {
    if (!success) return { outcome: "unpaid" };
    const hasTwin = this.mine.some((other) => isTwin(other, payment));
    return { outcome: "paid", record: hasTwin ? (await this.lookUp(payment)).record : undefined };
  }

  /**
   * It has come to an end, which was found by `record`: that can't tell the end of another of the same amount, too. False
   * when another window has been faster.
   */
  settle(payment: PendingPayment, record?: string): boolean {
    const all = readAll();
    const others = all.filter(({ key }) => key !== payment.key);
    write(others.map((other) => (record && isTwin(other, payment) ? { ...other, since: record } : other)));
    return others.length < all.length;
  }

  /** Leaves the payment of an open sheet to that. */
  leaveTo(sheet: PaySheet): Disposable {
    this.sheets.add(sheet);
    return disposable(() => {
      this.sheets.delete(sheet);
      const { payment, request } = sheet;
      if (payment && request?.onPaidLate) this.hearers.set(payment.key, request.onPaidLate);
    });
  }

  /**
   * Makes an order for an open sheet, and gives what has become of it, also when its answer got lost. What nobody knows by
   * then is looked after like every open payment.
   */
  async order(
    sheet: Pick<Controller, "isClosed">,
    { send, ...order }: OwnOrder,
  ): Promise<{ reply: ApiResponse<unknown>; outcome: PaymentOutcome }> {
    const payment = PendingPayment.create({
      ...order,
      key: randomUuid(),
      userId: Session.userId,
      buys: true,
      cost: toCents(order.price),
      inPoints: order.type === "points",
      begunAt: Date.now(),
    });
    this.add(payment);
    const leaving = this.leaveTo({ payment });
    const reply = await send();
    const { outcome, record }: Finding = isOutcomeOpen(reply)
      ? await lookPatiently(
          () => this.lookUp(payment),
          (found) => isOpen(found.outcome),
        )
      : await this.read(payment, reply);
    leaving.dispose();
    if (payment.userId !== Session.userId) return { reply, outcome: "unknown" }; // he hears of it when he is back
    const isNews = !isOpen(outcome) && this.settle(payment, record);
    if (isNews && outcome === "paid" && sheet.isClosed) this.tellEnd(payment, outcome);
    return { reply, outcome };
  }

  /**
   * Whether the user may pay for a thing once more. Of the last payment for it he hears how it has ended; when nobody knows,
   * he is asked.
   */
  async mayPayAgain(thing: Thing, ask = askToPayAgain): Promise<boolean> {
    const last = this.find(thing);
    if (!last) return true;
    const outcome = await this.lookFor(last);
    if (outcome === "unknown") showToastMessage(openOutcomeText);
    const agrees = outcome === "open" && (await ask());
    if (agrees) this.change(last, { isSetAside: true });
    return agrees;
  }

  /** Tells the user, wherever he is by now, how a payment has ended that no sheet shows any more. */
  tellEnd({ key, type, buys, isSetAside }: PendingPayment, outcome: PaymentOutcome): void {
    if (isSetAside && outcome === "unpaid") return; // he has paid once more, and would take that for failed
    const isGift = type === "gift" && outcome === "paid";
    const [title, text] = isGift ? giftTexts : (endTexts[outcome] ?? []);
    if (!title || !text) return;
    showTopSnackbar(buys || outcome !== "paid" ? title : "充值成功", text, toldMs);
    void Container.find(UserService).refresh();
    if (!buys || outcome !== "paid") return;
    AppEventBus.emit(EventBusMsgType.latePurchase);
    this.hearers.get(key)?.();
  }

  private get mine(): PendingPayment[] {
    return Session.isSignedIn ? readAll().filter(({ userId }) => userId === Session.userId) : [];
  }

  private lookNow(): void {
    this.lookedAt.clear();
    this.keepWatch();
    void this.look();
  }

  /** Runs only while there is something to look for. */
  private keepWatch(): void {
    if (!this.mine.some(isFollowed)) this.watch.clear();
    else if (!this.watch.value) this.watch.hold(this.every(lookMs, () => this.look()));
  }

  private async look(): Promise<void> {
    if (AppState.current !== "resumed") return;
    await this.looks.run(async () => {
      // The newest first: what is in the books since its beginning can hardly be of an older one.
      for (const payment of this.mine.filter(isFollowed).reverse()) {
        if (!this.isInSheet(payment) && this.isDue(payment)) await this.lookFor(payment);
      }
    });
    this.keepWatch();
  }

  /** The longer it takes, the less likely it ends in the next seconds. */
  private isDue({ key, begunAt }: PendingPayment): boolean {
    return Date.now() - (this.lookedAt.get(key) ?? 0) >= (Date.now() - begunAt) / 10;
  }

  private async lookFor(payment: PendingPayment): Promise<PaymentOutcome> {
    this.lookedAt.set(payment.key, Date.now());
    const { outcome, record } = await this.lookUp(payment);
    // Meanwhile a sheet may have taken it up.
    if (!isOpen(outcome) && !this.isInSheet(payment) && this.settle(payment, record))
      Unasked.run(() => this.tellEnd(payment, outcome));
    return outcome;
  }

  private isInSheet({ key }: PendingPayment): boolean {
    return [...this.sheets].some(({ payment }) => payment?.key === key);
  }
}

const isFollowed = ({ isDenied }: PendingPayment) => !isDenied;

/** Two payments that one record could tell the end of. */
const isTwin = (one: PendingPayment, other: PendingPayment) =>
  one.key !== other.key &&
  one.userId === other.userId &&
  one.inPoints === other.inPoints &&
  one.diamonds === other.diamonds &&
  (one.diamonds > 0 || one.cost === other.cost);

const endTexts: Partial<Record<PaymentOutcome, [title: string, text: string]>> = {
  paid: ["支付成功", "您之前的支付已到账"],
  arrived: ["支付结果", "已到账，但未能完成购买，请重新确认"],
  unpaid: ["支付失败", "您之前的支付没有成功，没有扣款"],
};

const giftTexts = ["赠送成功", "上一份礼物已送出"];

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
