import type { CouponModel } from "../account/coupons/coupon_models.ts";
import { isJsonMap } from "../core/json/schema.ts";
import { AppLogger } from "../core/log/app_logger.ts";
import {
  type ApiResponse,
  expiredLoginCode,
  isOutcomeOpen,
  wantsRealName,
} from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { showToastMessage } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { AppState } from "../platform/app_state.ts";
import { askUser } from "../ui/dialogs/ask_user.ts";
import { showConfirmSheet } from "../ui/dialogs/confirm_sheet.tsx";
import { enumText } from "../ui/format/enum_text.ts";
import { amountDue, fromCents, needsTopUp, nextPayment, payable, toCents } from "./amounts.ts";
import { lookPatiently } from "./look_patiently.ts";
import { type Attempt, orderParams } from "./order_params.ts";
import { createOrder, fetchFreeAmountBySaleCode, orderData } from "./pay_api.ts";
import { type ChannelOrder, runPayChannel } from "./pay_channels.ts";
import { PayChoices } from "./pay_choices.ts";
import { PaymentType, type PayOrderRequest, type PayResultType, saleKinds } from "./pay_types.ts";
import { isInRecords, outcomeOf, type PaymentOutcome, type PendingPayment } from "./pending_payment.ts";

const alreadyBought = "已购买";
const openOutcomeText = "支付结果待确认，请稍后再试";

/**
 * The way from a tap to the paid order. One tap makes one order: the sheet is busy until its reply, and after a payment
 * until its end is known. What a channel says is never believed: the end is looked up, in the balance and where the
 * thing is sold, also before another order goes out.
 */
export class PayController extends PayChoices {
  private worksUnderWay = 0;
  private pendingPayment: PendingPayment | null = null;

  constructor(
    request: PayOrderRequest,
    coupons: readonly CouponModel[] | null,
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
      if (!(await this.settleLastPayment())) return;
      if (await this.closeIfOutdated()) return;
      if (await this.refuseIfBalanceMoved()) return;
      const attempt = await this.beginAttempt();
      if (attempt && !this.isClosed) await this.order(attempt);
    });
  }

  private async closeIfOutdated(): Promise<boolean> {
    const isOutdated = (await this.request.checkIsOutdated?.()) ?? false;
    if (isOutdated) this.finish("cancel"); // the page that sells it shows how it stands now
    return isOutdated;
  }

  /** Nobody is asked for money that he has: it may have come in since the sheet has opened. */
  private async refuseIfBalanceMoved(): Promise<boolean> {
    if (!needsTopUp(this.bill)) return false;
    const { available } = this.bill;
    const isKnown = await this.loadBalance();
    if (isKnown && this.bill.available === available) return false;
    if (isKnown) showToastMessage("余额已更新，请确认后支付");
    else await this.onNothingFound("余额加载失败，请重试");
    return true;
  }

  /** Nobody could look. With an expired login nobody ever could: it is renewed, and the next tap pays. */
  private async onNothingFound(text: string): Promise<void> {
    if (Session.hasExpired) await this.renewLogin();
    else showToastMessage(text);
  }

  private async renewLogin(): Promise<void> {
    if (await Session.ensureLoggedIn()) await this.loadBalance();
  }

  /** Null when nobody can say what the sale code takes off: the user would pay more than he expects. */
  private async beginAttempt(): Promise<Attempt | null> {
    await this.freeAmountLoaded;
    const { selectedCoupon: coupon, selectedChannel: channel, saleCode } = this;
    if (saleCode !== "" && this.freeAmount.freeAmt === undefined) {
      const discount = await this.discountOf(saleCode);
      if (discount === null) return null;
      this.codeDiscount = discount;
      this.notify();
    }
    return { coupon, channel, saleCode, bill: this.bill };
  }

  private async discountOf(saleCode: string): Promise<number | null> {
    const { code } = saleKinds[this.request.type];
    if (code === undefined) return 0;
    const bill = { ...this.bill, discount: 0 };
    const cost = needsTopUp(bill) ? amountDue(bill) : payable(bill);
    const { success, data } = await fetchFreeAmountBySaleCode(code, saleCode, fromCents(cost));
    return success ? Math.max(0, toCents(data)) : null;
  }

  private async order(attempt: Attempt): Promise<void> {
    const { request } = this;
    const { bill } = attempt;
    const needsChannel = needsTopUp(bill);
    const { amount, isLast } = nextPayment(bill);
    const payment: PendingPayment = {
      amount: needsChannel ? amount : 0,
      buys: !bill.isRecharge && (isLast || !needsChannel),
      cost: payable(bill),
      diamondsBefore: this.diamonds,
      isDenied: false,
    };
    const sent = orderData(orderParams(request.type, request.params, attempt));
    const reply = await createOrder(request, sent, { forceUnified: needsChannel });
    if (this.isClosed) return;
    if (isOutcomeOpen(reply)) await this.onReplyLost(payment);
    else if (!reply.success && reply.message === alreadyBought) this.onBoughtBefore();
    else if (!reply.success) await this.onRefused(reply);
    else if (!needsChannel) this.finish("success");
    else
      void this.payThroughChannel(payment, isJsonMap(reply.data) ? reply.data : {}, {
        params: sent,
        href: attempt.channel?.href ?? "",
      });
  }

  /** Nothing was paid here: who can look whether it is bought says so himself. */
  private onBoughtBefore(): void {
    this.finish(this.request.checkIsBought ? "cancel" : "success");
  }

  /** The diamonds may have been spent elsewhere meanwhile: then money has to come in first. */
  private async onRefused(reply: ApiResponse<unknown>): Promise<void> {
    const { code, message, tip } = reply;
    if (wantsRealName(reply)) return;
    if (code === expiredLoginCode) return this.renewLogin();
    if (await this.replaceLostCoupon()) showToastMessage("优惠券已失效，请确认金额后支付");
    else showToastMessage(`支付失败: ${message || tip}`);
    await this.loadBalance();
  }

  /** The order may have been taken all the same. */
  private async onReplyLost(payment: PendingPayment): Promise<void> {
    if (payment.amount > 0) return showToastMessage("没有收到订单信息，尚未付款，请重试"); // it would have been paid only now
    this.pendingPayment = payment;
    const outcome = await this.keepLookingFor(payment, () => true);
    if (outcome === "unpaid") showToastMessage("支付没有成功，请重试");
    else if (outcome !== "paid") showToastMessage(openOutcomeText);
  }

  /** `ticket` is the backend's answer to the order: it says through which channel it is paid. */
  private async payThroughChannel(
    payment: PendingPayment,
    ticket: Record<string, unknown>,
    order: ChannelOrder,
  ) {
    this.pendingPayment = payment;
    const result = await runPayChannel(ticket, order);
    AppLogger.info("PayController", "支付渠道返回", {
      channel: enumText<unknown>({ PaymentType }, ticket.type),
      amount: payment.amount,
      result,
    });
    if (this.isClosed || this.pendingPayment !== payment) return;
    if (result === null) this.pendingPayment = null;
    else if (result === "unknown") await this.lookAfterReturn(payment);
    else await this.whileBusy(() => this.conclude(payment, result));
    if (result === "cancel" && ticket.type === PaymentType.alipay && this.pendingPayment === payment)
      showToastMessage("支付取消");
  }

  /** What the channel says only tells how long to look. */
  private async conclude(payment: PendingPayment, result: PayResultType): Promise<void> {
    payment.isDenied = result !== "success";
    const outcome = await this.keepLookingFor(payment, () => result === "success");
    if (this.isClosed || this.pendingPayment !== payment) return;
    // A balance that has moved for another reason may hide the money.
    if (outcome === "unknown" || this.diamonds !== payment.diamondsBefore) payment.isDenied = false;
    if (result === "success" && payment.buys && !this.request.checkIsBought) this.finish("success");
    else if (result === "success" || (result === "failure" && !payment.isDenied))
      showToastMessage(openOutcomeText);
    else if (result === "failure") tell("支付失败", "这笔支付没有完成，请重试或换一种支付方式。", "知道了");
  }

  /** Until the payment is settled, or the wait isn't worth it any more. */
  private keepLookingFor(
    payment: PendingPayment,
    isWorthIt: (outcome: PaymentOutcome) => boolean,
  ): Promise<PaymentOutcome> {
    const isOpen = () => !this.isClosed && this.pendingPayment === payment;
    return lookPatiently(
      () => Unasked.run(() => this.lookFor(payment)),
      (outcome) => isOpen() && isWorthIt(outcome),
    );
  }

  /** Looks what has become of a payment, and goes on from there if it has come to an end. */
  private async lookFor(payment: PendingPayment): Promise<PaymentOutcome> {
    const isBalanceKnown = await this.loadBalance();
    const isBought = payment.buys ? await this.request.checkIsBought?.() : undefined;
    let outcome = outcomeOf(payment, isBalanceKnown ? this.diamonds : null, isBought);
    const mayBeHidden = outcome === "open" && !payment.buys && this.diamonds !== payment.diamondsBefore;
    if (mayBeHidden && (await isInRecords(payment))) outcome = "paid";
    const isUnsettled = !this.isClosed && this.pendingPayment === payment;
    if (isUnsettled && outcome === "paid") this.onPaid(payment);
    if (isUnsettled && outcome === "arrived") {
      this.pendingPayment = null;
      tell("支付结果", "已到账，但未能完成购买，请重新确认", "知道了");
    }
    return outcome;
  }

  private onPaid(payment: PendingPayment): void {
    this.pendingPayment = null;
    if (payment.buys) {
      const isPaidHere = !payment.isDenied && (payment.amount > 0 || this.diamonds < payment.diamondsBefore);
      if (isPaidHere) this.finish("success");
      else this.onBoughtBefore();
      return;
    }
    this.paidHere += payment.amount;
    if (this.bill.isRecharge && amountDue(this.bill) === 0) this.finish("success");
    else tell("支付成功", "本次支付成功，还有待支付的部分，请继续支付。", "好的");
  }

  /**
   * Looks what has become of the last payment, and asks the user about one that is still open. True when another order
   * may go out.
   */
  private async settleLastPayment(): Promise<boolean> {
    const payment = this.pendingPayment;
    if (!payment) return true;
    const outcome = await this.lookFor(payment);
    if (outcome === "unknown") await this.onNothingFound(openOutcomeText);
    if (outcome !== "unpaid" && outcome !== "open") return false;
    // The money may still be on its way.
    if (outcome === "open" && !payment.isDenied && !(await askToPayAgain())) {
      if (payment.buys) this.finish("cancel"); // the page that sells it looks whether it has been bought
      return false;
    }
    this.pendingPayment = null;
    return true;
  }

  private onAppResumed(): void {
    if (this.pendingPayment && !this.isBusy) void this.lookAfterReturn(this.pendingPayment);
  }

  /** Who comes back without an answer isn't held up, but what he has paid may show a little later. */
  private async lookAfterReturn(payment: PendingPayment): Promise<void> {
    await this.whileBusy(() => this.lookFor(payment));
    void this.keepLookingFor(payment, () => !this.isBusy);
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

const askToPayAgain = () =>
  askUser({
    look: "card",
    title: "支付结果待确认",
    content: "上一笔支付还没有结果。如果您已经付款，请稍后查看，不要重复支付。",
    cancelText: "稍后查看",
    confirmText: "重新支付",
  });
