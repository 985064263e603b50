import type { CouponModel } from "../account/coupons/coupon_models.ts";
import { isJsonMap } from "../core/json/schema.ts";
import { type ApiResponse, expiredLoginCode, isOutcomeOpen } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { showToastMessage } from "../kit/toast.ts";
import { AppState } from "../platform/app_state.ts";
import { showConfirmSheet } from "../ui/dialogs/confirm_sheet.tsx";
import { amountDue, fromCents, needsTopUp, nextPayment, payable, toCents } from "./amounts.ts";
import { type Attempt, orderParams } from "./order_params.ts";
import { createOrder, fetchFreeAmountBySaleCode } from "./pay_api.ts";
import { runPayChannel } from "./pay_channels.ts";
import { PayChoices } from "./pay_choices.ts";
import { orderKinds, PaymentType, type PayOrderRequest, type PayResultType } from "./pay_types.ts";
import { hasGoneThrough, type PendingPayment } from "./pending_payment.ts";

const alreadyBought = "已购买";
const openOutcomeText = "支付结果待确认，请稍后再试";

/**
 * The way from a tap to the paid order. One tap makes one order: the sheet is busy until its reply, and after a payment
 * until the new balance has come. A payment whose end nobody has told is looked for, in the balance and where it was
 * sold, before another order goes out.
 */
export class PayController extends PayChoices {
  private readonly ownParams = { ...this.request.params };
  private worksUnderWay = 0;
  private pendingPayment: PendingPayment | null = null;
  private readonly counted = new WeakSet<PendingPayment>();
  /** In cents: what the backend must come to show after the money that came in here, however late it does. */
  private diamondsToCome = 0;

  constructor(
    request: PayOrderRequest,
    coupons: readonly CouponModel[],
    private readonly finish: (result: PayResultType) => void,
  ) {
    super(request, coupons);
  }

  get isBusy(): boolean {
    return this.worksUnderWay > 0;
  }

  override onInit(): void {
    super.onInit();
    // Somebody else's diamonds must not be spent here.
    this.own(Session.whenUserLeaves(() => this.finish("cancel")));
    this.own(AppState.changes.on((state) => state === "resumed" && this.onAppResumed()));
  }

  /** An order that is on its way can't be called back. */
  cancel(): void {
    if (!this.isBusy) this.finish("cancel");
  }

  async confirmPay(): Promise<void> {
    if (this.isBusy) return;
    if (!this.isBalanceLoaded) return showToastMessage("余额加载中...");
    if (!this.canPay) {
      if (!this.isLoadingChannels) void this.loadChannels();
      return showToastMessage("加载支付方式中...");
    }
    await this.whileBusy(async () => {
      const mayOrder = (await this.isBillRight()) && (await this.isLastPaymentOver());
      const attempt = mayOrder && (await this.beginAttempt());
      if (attempt && !this.isClosed) await this.order(attempt);
    });
  }

  /** Null when nobody can say what the sale code takes off: the user would pay more than he expects. */
  private async beginAttempt(): Promise<Attempt | null> {
    await this.freeAmountLoaded;
    const { selectedCoupon: coupon, selectedChannel: channel, saleCode, bill } = this;
    const isKnown = this.freeAmount.freeAmt !== undefined || saleCode === "";
    const cost = needsTopUp(bill) ? amountDue(bill) : payable(bill);
    const discount = isKnown ? bill.discount : await this.discountOf(saleCode, cost);
    return discount === null ? null : { coupon, channel, saleCode, bill: { ...bill, discount } };
  }

  private async discountOf(saleCode: string, cost: number): Promise<number | null> {
    const { code } = orderKinds[this.request.type];
    if (code === undefined) return 0;
    const { success, data } = await fetchFreeAmountBySaleCode(code, saleCode, fromCents(cost));
    return success ? Math.max(0, toCents(data)) : null;
  }

  private async order(attempt: Attempt): Promise<void> {
    const { request } = this;
    const { bill } = attempt;
    const isElsewhere = needsTopUp(bill);
    const { amount, isLast } = nextPayment(bill);
    const buys = !bill.isRecharge && (isLast || !isElsewhere);
    const payment: PendingPayment = {
      amount: isElsewhere ? amount : 0,
      buys,
      isElsewhere,
      availableBefore: bill.available,
      diamondsBefore: buys ? this.knownDiamonds : Math.max(this.knownDiamonds, this.diamondsToCome),
    };
    // The page's own map becomes what is sent, and nothing of an earlier attempt stays in it.
    for (const name of Object.keys(request.params)) delete request.params[name];
    const params = orderParams(request.type, this.ownParams, attempt);
    const reply = await createOrder(request, params, { forceUnified: isElsewhere });
    if (this.isClosed) return;
    if (isOutcomeOpen(reply)) await this.onReplyLost(payment);
    else if (!reply.success && reply.message !== alreadyBought) await this.onRefused(reply);
    else if (!reply.success || !isElsewhere) this.finish("success");
    else void this.payElsewhere(payment, attempt, isJsonMap(reply.data) ? reply.data : {});
  }

  /** The diamonds may have been spent elsewhere meanwhile: then money has to come in first. */
  private async onRefused({ code, message, tip }: ApiResponse<unknown>): Promise<void> {
    if (code !== expiredLoginCode) showToastMessage(`支付失败: ${message || tip}`);
    else if (!(await Session.ensureLoggedIn())) return;
    await this.loadBalance();
    if (!this.canPay) void this.loadChannels();
  }

  /** The order may have been taken all the same. */
  private async onReplyLost(payment: PendingPayment): Promise<void> {
    if (payment.isElsewhere) {
      await this.loadBalance();
      return showToastMessage("没有收到订单信息，尚未付款，请重试"); // it would have been paid only now
    }
    this.pendingPayment = payment;
    if ((await this.lookFor(payment)) !== "paid") showToastMessage(openOutcomeText);
  }

  /** `ticket` is the backend's answer to the order: it says through which channel it is paid. */
  private async payElsewhere(payment: PendingPayment, { channel }: Attempt, ticket: Record<string, unknown>) {
    this.pendingPayment = payment;
    const { params } = this.request;
    const result = await runPayChannel(ticket, { params, href: channel?.href ?? "" });
    if (this.isClosed) return;
    if (result === "success") return this.whileBusy(() => this.onPaid(payment));
    if (result === "unknown") return this.whileBusy(() => this.lookFor(payment));
    if (this.pendingPayment === payment) this.pendingPayment = null;
    if (result === "failure") tell("支付失败", "这笔支付没有完成，请重试或换一种支付方式。", "知道了");
    if (result === "cancel" && ticket.type === PaymentType.alipay) showToastMessage("支付取消");
  }

  private async onPaid(payment: PendingPayment): Promise<void> {
    if (this.counted.has(payment)) return;
    this.counted.add(payment);
    if (this.pendingPayment === payment) this.pendingPayment = null;
    if (payment.buys) return this.finish("success");
    this.received = Math.max(this.received, payment.availableBefore) + payment.amount;
    this.diamondsToCome = payment.diamondsBefore + payment.amount;
    if (this.bill.isRecharge && amountDue(this.bill) === 0) return this.finish("success");
    await this.loadBalance();
    if (!this.isClosed) tell("支付成功", "本次支付成功，还有待支付的部分，请继续支付。", "好的");
  }

  private async lookFor(payment: PendingPayment): Promise<"paid" | "unpaid" | "unknown"> {
    const isBalanceKnown = await this.loadBalance();
    const isPaid =
      (isBalanceKnown && hasGoneThrough(payment, this.diamonds)) ||
      (payment.buys && (await this.request.checkIsBought?.()));
    if (!isPaid) return isBalanceKnown ? "unpaid" : "unknown";
    await this.onPaid(payment);
    return "paid";
  }

  /** Nobody is asked for money that he has: a balance that didn't come when the sheet opened is asked for once more. */
  private async isBillRight(): Promise<boolean> {
    if (!Number.isNaN(this.knownDiamonds)) return true;
    const { available } = this.bill;
    await this.loadBalance();
    if (this.bill.available === available) return true;
    showToastMessage("余额已更新，请确认后支付");
    void this.loadChannels();
    return false;
  }

  /** Whether another order may go out. */
  private async isLastPaymentOver(): Promise<boolean> {
    const payment = this.pendingPayment;
    if (!payment) return true;
    const outcome = await this.lookFor(payment);
    if (outcome === "unknown") showToastMessage(openOutcomeText);
    if (outcome !== "unpaid") return false;
    // Another app may take the money before the backend shows it.
    if (payment.isElsewhere && !(await askToPayAgain())) {
      if (payment.buys) this.finish("cancel"); // the page that sells it looks whether it has been bought
      return false;
    }
    this.pendingPayment = null;
    return true;
  }

  private onAppResumed(): void {
    const { pendingPayment } = this;
    if (pendingPayment && !this.isBusy) void this.whileBusy(() => this.lookFor(pendingPayment));
  }

  private async whileBusy(work: () => Promise<unknown>): Promise<void> {
    this.worksUnderWay++;
    this.notify();
    try {
      await work();
    } finally {
      this.worksUnderWay--;
      this.notify();
    }
  }
}

const tell = (title: string, content: string, confirmText: string) =>
  void showConfirmSheet({ title, content, cancelText: "取消", confirmText });

async function askToPayAgain(): Promise<boolean> {
  const answer = await showConfirmSheet({
    title: "支付结果待确认",
    content: "上一笔支付还没有结果。如果您已经付款，请稍后查看，不要重复支付。",
    cancelText: "稍后查看",
    confirmText: "重新支付",
  });
  return answer === "confirm";
}
