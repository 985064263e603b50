import type { CouponModel } from "../account/coupons/coupon_models.ts";
import { isJsonMap } from "../core/json/schema.ts";
import { AppLogger } from "../core/log/app_logger.ts";
import {
  type ApiResponse,
  expiredLoginCode,
  isGone,
  isOutcomeOpen,
  wantsRealName,
} from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { showToastMessage } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { steadyNow } from "../platform/steady_clock.ts";
import { showConfirmSheet } from "../ui/dialogs/confirm_sheet.tsx";
import { enumText } from "../ui/format/enum_text.ts";
import { amountDue, fromCents, needsTopUp, nextPayment, payable, toCents } from "./amounts.ts";
import { KeptPayments } from "./kept_payments.ts";
import { lookPatiently } from "./look_patiently.ts";
import {
  askToPayAgain,
  OpenPayments,
  type OwnOrder,
  onNobodyKnows,
  openOutcomeText,
} from "./open_payments.ts";
import { type Attempt, orderParams } from "./order_params.ts";
import { createOrder, fetchFreeAmountBySaleCode, isBoughtBefore, orderData } from "./pay_api.ts";
import { type ChannelOrder, runPayChannel } from "./pay_channels.ts";
import { PayChoices } from "./pay_choices.ts";
import { PaymentType, type PayOrderRequest, type PayResultType, saleKinds } from "./pay_types.ts";
import {
  hasEnded,
  isFor,
  isOpen,
  lastFor,
  type PaymentOutcome,
  type PendingPayment,
  thingOf,
} from "./pending_payment.ts";
import { fetchNewestRecordId } from "./wallet/wallet_records.ts";

/**
 * A look may get lost on the way back from a channel, and the next one gets through: until then it still counts that the user
 * has cancelled. What has failed may have done so only because there was no line.
 */
const returnMs = 12_000;

/**
 * The way from a tap to the paid order. One tap makes one order: the sheet is busy until its reply, and after a payment
 * until its end is known. What a channel says is never believed: the end is looked up in the user's records, also before
 * another order goes out. When the sheet closes before that, `OpenPayments` goes on.
 */
export class PayController extends PayChoices {
  readonly thing = thingOf(this.request);
  private worksUnderWay = 0;
  /** As it opens, the sheet looks for an earlier payment. The user may go meanwhile; a tap waits, and counts if there is none. */
  private opening = Promise.resolve(true);
  private readonly payments = Container.find(OpenPayments);
  private readonly boughtBefore = this.timesBought;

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

  /** What has become of a payment is looked for without the sheet, too. */
  get mayLeave(): boolean {
    return !this.payments.isOrdering(this);
  }

  override onInit(): void {
    super.onInit();
    // Somebody else's diamonds must not be spent here.
    this.own(Session.whenUserLeaves(() => this.close("cancel")));
    this.own(this.payments.leaveTo(this));
    this.opening = this.mayPay({ isOpening: true });
    void this.opening.then(() => {
      this.opening = Promise.resolve(true);
    });
  }

  cancel(): void {
    if (this.mayLeave) this.close("cancel");
  }

  /** The sheet can still be seen for a moment, but does nothing more: of what comes now the user hears elsewhere. */
  private close(result: PayResultType): void {
    if (this.isClosed) return;
    this.dispose();
    this.finish(result);
  }

  async confirmPay(): Promise<void> {
    if (this.isBusy) return;
    if (!this.isBalanceLoaded) return showToastMessage("余额加载中...");
    if (!this.canPay) {
      if (!this.isLoadingChannels) void this.loadChannels();
      return showToastMessage("加载支付方式中...");
    }
    await this.whileBusy(async () => {
      if (!(await this.opening) || !(await this.mayPay())) return;
      const [since] = await Promise.all([fetchNewestRecordId(), this.closeIfOutdated()]);
      if (this.isClosed || (await this.refuseIfBalanceMoved(since))) return;
      const attempt = await this.beginAttempt();
      if (attempt && !this.isClosed) await this.order(attempt, since);
    });
  }

  private async closeIfOutdated(): Promise<void> {
    const isBoughtElsewhere = this.timesBought > this.boughtBefore; // in another window
    if (isBoughtElsewhere) this.close("success");
    else if (await this.request.checkIsOutdated?.()) this.close("cancel"); // the page that sells it shows how it stands now
  }

  /**
   * Nobody is asked for money that he has: it may have come in since the sheet has opened. Nor for money that nobody could
   * look for afterwards, without the newest record before it.
   */
  private async refuseIfBalanceMoved(since: string | null): Promise<boolean> {
    if (!needsTopUp(this.bill)) return false;
    const { available } = this.bill;
    const isKnown = (await this.loadBalance()) && since !== null;
    if (this.isClosed) return true;
    if (isKnown && this.bill.available === available) return false;
    if (isKnown) showToastMessage("余额已更新，请确认后支付");
    else await this.onNobodyKnows("余额加载失败，请重试");
    return true;
  }

  private async onNobodyKnows(text: string): Promise<void> {
    if (await onNobodyKnows(text)) await this.loadBalance();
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

  private async order(attempt: Attempt, since: string | null): Promise<void> {
    const { request } = this;
    const { bill, channel } = attempt;
    const params = orderData(orderParams(request.type, request.params, attempt));
    const terms = { ...this.thing, since, cost: payable(bill) };
    if (!needsTopUp(bill))
      return this.payWithDiamonds({ ...terms, send: () => createOrder(request, params) });
    const reply = await createOrder(request, params, { forceUnified: true });
    if (this.isClosed || this.hasLeftAfterAll) return; // nothing is paid before the channel runs
    if (isOutcomeOpen(reply)) return showToastMessage("没有收到订单信息，尚未付款，请重试");
    if (!reply.success) return this.onRefused(reply);
    this.hadBefore = bill.available - this.paidHere;
    const { amount, isLast } = nextPayment(bill);
    const isWhole = amount === bill.price;
    const payment = this.payments.begin({
      ...terms,
      amount,
      diamonds: isWhole && request.gold ? toCents(request.gold) : amount,
      buys: !bill.isRecharge && isLast,
    });
    const ticket = isJsonMap(reply.data) ? reply.data : {};
    void this.payThroughChannel(payment, ticket, { params, href: channel?.href ?? "" });
  }

  private async payWithDiamonds(order: OwnOrder): Promise<void> {
    const { reply, outcome } = await this.payments.order(this, order);
    if (this.isClosed) return;
    if (outcome === "paid") this.close("success");
    else if (isOpen(outcome)) showToastMessage(openOutcomeText);
    else await this.onRefused(reply);
  }

  /** The page that sells it says so, if it can look whether it is bought. */
  private onBoughtBefore(): void {
    const { checkIsBought } = this.request;
    if (!checkIsBought) this.payments.settleBought(this.thing);
    this.close(checkIsBought ? "cancel" : "success");
  }

  /** The diamonds may have been spent elsewhere meanwhile: then money has to come in first. */
  private async onRefused(reply: ApiResponse<unknown>): Promise<void> {
    const { code, message, tip } = reply;
    if (this.isClosed || wantsRealName(reply)) return;
    if (isBoughtBefore(reply)) return this.onBoughtBefore();
    if (code === expiredLoginCode) return this.onNobodyKnows(tip);
    if (await this.replaceLostCoupon()) showToastMessage("优惠券已失效，请确认金额后支付");
    else showToastMessage(`支付失败: ${message || tip}`);
    if (isGone(reply))
      this.close("cancel"); // it isn't sold any more
    else await this.loadBalance();
  }

  /** `ticket` is the backend's answer to the order: it says through which channel it is paid. */
  private async payThroughChannel(
    payment: PendingPayment,
    ticket: Record<string, unknown>,
    order: ChannelOrder,
  ) {
    const result = await runPayChannel(ticket, order);
    AppLogger.info("PayController", "支付渠道返回", {
      channel: enumText<unknown>({ PaymentType }, ticket.type),
      amount: payment.amount,
      result,
    });
    if (result === null) return void this.payments.settle(payment, "unpaid");
    const isDenied = result === "cancel" || result === "failure";
    if (isDenied) KeptPayments.change(payment, { isDenied });
    if (result === "stayed") KeptPayments.change(payment, { isSetAside: true, hasStayed: true });
    if (result === "stayed" || result === "unknown") return this.payments.lookNow();
    const isWaiting = () => !this.isClosed && this.isWaitedFor(payment);
    // What the channel says only tells how long to look.
    const look = () => Unasked.run(() => this.payments.lookFor(payment));
    const backAt = steadyNow();
    const isLost = (found: PaymentOutcome) => found === "unknown" && steadyNow() - backAt < returnMs;
    let outcome = await this.whileBusy(() => lookPatiently(look, () => result === "success" && isWaiting()));
    if (result === "cancel") {
      if (ticket.type === PaymentType.alipay && isWaiting()) showToastMessage("支付取消");
      if (isLost(outcome)) outcome = await lookPatiently(look, isLost);
    }
    const isUnknown = outcome === "unknown";
    if (isUnknown) {
      KeptPayments.change(payment, { isDenied: false, deniedAfter: null }); // whatever the channel has said
      this.payments.lookNow();
    }
    if (result === "cancel" || !isWaiting()) return;
    if (!isDenied || isUnknown) showToastMessage(openOutcomeText);
    else tell("支付失败", "这笔支付没有完成，请重试或换一种支付方式。", "知道了");
  }

  /** For the last payment, since he has tapped to pay once more: the next tap asks him. */
  private get hasLeftAfterAll(): boolean {
    const last = lastFor(this.thing, KeptPayments.mine);
    return last !== undefined && !hasEnded(last.end) && !last.isSetAside;
  }

  /** The user has heard nothing of it yet, nor begun to pay once more. */
  private isWaitedFor({ key }: PendingPayment): boolean {
    const last = lastFor(this.thing, KeptPayments.mine);
    return last?.key === key && last.end === "";
  }

  /** Within a day, also in other windows. */
  private get timesBought(): number {
    const isBought = (payment: PendingPayment) => payment.buys && payment.end === "paid";
    return KeptPayments.mine.filter((payment) => isFor(this.thing, payment) && isBought(payment)).length;
  }

  /** From `OpenPayments`, which has looked for it. */
  async onNews({ buys, amount }: PendingPayment, outcome: PaymentOutcome): Promise<void> {
    if (outcome === "found") return this.onBoughtBefore();
    if (outcome === "paid") {
      if (!buys) this.paidHere += amount;
      if (buys || (this.bill.isRecharge && amountDue(this.bill) === 0)) return this.close("success");
    }
    if (outcome === "arrived") tell("支付结果", "已到账，但未能完成购买，请重新确认", "知道了");
    else if (outcome === "unpaid") showToastMessage("支付没有成功，请重试");
    else tell("支付成功", "本次支付成功，还有待支付的部分，请继续支付。", "好的");
    await this.whileBusy(() => Unasked.run(() => this.loadBalance()));
  }

  /** False when there is an earlier payment that has ended now, or for which the user rather waits. */
  private async mayPay({ isOpening = false } = {}): Promise<boolean> {
    const ask = async (last: PendingPayment) => {
      const agrees = !this.isClosed && (await askToPayAgain(last));
      // The page that sells it looks whether it has been bought.
      if (!agrees && !this.isClosed && (isOpening || last.buys)) this.close("cancel");
      return agrees;
    };
    const mayPay = await this.payments.mayPayAgain(this.thing, ask);
    return mayPay && !this.isClosed;
  }

  private async whileBusy<T>(work: () => Promise<T>): Promise<T> {
    this.worksUnderWay++;
    this.notify();
    try {
      return await work();
    } finally {
      this.worksUnderWay--;
      this.notify();
    }
  }
}

const tell = (title: string, content: string, confirmText: string) =>
  void showConfirmSheet({ title, content, cancelText: "取消", confirmText });
