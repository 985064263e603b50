import { UserService } from "../account/user_service.ts";
import { AppEventBus, EventBusMsgType } from "../core/event_bus.ts";
import { rowsOf } from "../core/json/schema.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { Container } from "../kit/container.ts";
import { type Disposable, disposable, MutableDisposable } from "../kit/disposable.ts";
import { Service } from "../kit/service.ts";
import { showTopSnackbar } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { AppState } from "../platform/app_state.ts";
import { type PayOrderRequest, PayOrderType } from "./pay_types.ts";
import { lookUp, type PaymentOutcome, PendingPayment } from "./pending_payment.ts";

const storageKey = "openPayments";
/** Vendors go on reporting a payment for a day. */
const openMs = 24 * 60 * 60_000;
/** How often somebody looks for a payment that is open. */
export const lookMs = 10_000;
const toldMs = 5_000;

/** Looks after its last payment by itself. */
interface PaySheet {
  readonly payment: PendingPayment | null;
}

/**
 * What a payment is for. The same thing at another price is another thing. A web page makes a new order of its own at each
 * tap, whose id tells nothing.
 */
export const thingOf = ({ type, price, params }: PayOrderRequest) => ({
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

  override onInit(): void {
    this.own(AppState.changes.on((state) => state === "resumed" && this.lookNow()));
    this.own(Session.changes.on(() => this.lookNow()));
    this.lookNow(); // an earlier start may have left some
  }

  /** The last payment for what is to be paid for now, unless the user has set it aside. */
  find(request: PayOrderRequest): PendingPayment | null {
    const { type, id, price } = thingOf(request);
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

  /** Looks what has become of it. What has told the end of another meanwhile doesn't count. */
  lookUp(payment: PendingPayment): ReturnType<typeof lookUp> {
    return lookUp(readAll().find(({ key }) => key === payment.key) ?? payment);
  }

  /**
   * It has come to an end, which was found by `record`: that can't tell the end of another of the same amount, too. False
   * when another window has been faster.
   */
  settle({ key, userId, diamonds, cost }: PendingPayment, record?: string): boolean {
    const all = readAll();
    const others = all.filter((other) => other.key !== key);
    const isLike = (other: PendingPayment) =>
      other.userId === userId && other.diamonds === diamonds && (diamonds > 0 || other.cost === cost);
    write(others.map((other) => (record && isLike(other) ? { ...other, since: record } : other)));
    return others.length < all.length;
  }

  /** Leaves the payment of an open sheet to that. */
  leaveTo(sheet: PaySheet): Disposable {
    this.sheets.add(sheet);
    return disposable(() => this.sheets.delete(sheet));
  }

  /** Tells the user, wherever he is by now, how a payment has ended that no sheet shows any more. */
  tellEnd({ buys }: Pick<PendingPayment, "buys">, outcome: PaymentOutcome): void {
    const [title, text] = endTexts[outcome] ?? [];
    if (!title || !text) return;
    showTopSnackbar(buys || outcome !== "paid" ? title : "充值成功", text, toldMs);
    void Container.find(UserService).refresh();
    if (buys && outcome === "paid") AppEventBus.emit(EventBusMsgType.latePurchase);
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
      for (const payment of this.mine.filter(isFollowed)) {
        if (!this.isInSheet(payment) && this.isDue(payment)) await this.lookFor(payment);
      }
    });
    this.keepWatch();
  }

  /** The longer it takes, the less likely it ends in the next seconds. */
  private isDue({ key, begunAt }: PendingPayment): boolean {
    return Date.now() - (this.lookedAt.get(key) ?? 0) >= (Date.now() - begunAt) / 10;
  }

  private async lookFor(payment: PendingPayment): Promise<void> {
    this.lookedAt.set(payment.key, Date.now());
    const { outcome, record } = await lookUp(payment);
    const isOpen = outcome === "open" || outcome === "unknown";
    // Meanwhile a sheet may have taken it up, or somebody else have signed in.
    if (isOpen || this.isInSheet(payment) || payment.userId !== Session.userId) return;
    if (this.settle(payment, record)) Unasked.run(() => this.tellEnd(payment, outcome));
  }

  private isInSheet({ key }: PendingPayment): boolean {
    return [...this.sheets].some(({ payment }) => payment?.key === key);
  }
}

const isFollowed = ({ isDenied }: PendingPayment) => !isDenied;

const endTexts: Partial<Record<PaymentOutcome, [title: string, text: string]>> = {
  paid: ["支付成功", "您之前的支付已到账"],
  arrived: ["支付结果", "已到账，但未能完成购买，请重新确认"],
  unpaid: ["支付失败", "您之前的支付没有成功，没有扣款"],
};

const readAll = (): PendingPayment[] =>
  (StorageService.readModel(storageKey, rowsOf(PendingPayment)) ?? []).filter(
    ({ begunAt }) => Math.abs(Date.now() - begunAt) < openMs,
  );

const write = (payments: PendingPayment[]) => void StorageService.writeJson(storageKey, payments);
