import { UserService } from "../account/user_service.ts";
import { AppEventBus, EventBusMsgType } from "../core/event_bus.ts";
import { Container } from "../kit/container.ts";
import { showTopSnackbar } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { KeptPayments } from "./kept_payments.ts";
import type { PayOrderRequest } from "./pay_types.ts";
import { isReplaced, type PaymentOutcome, type PendingPayment } from "./pending_payment.ts";

const toldMs = 5_000;

const texts: Partial<Record<PaymentOutcome, [title: string, text: string]>> = {
  paid: ["支付成功", "您之前的支付已到账"],
  arrived: ["支付结果", "已到账，但未能完成购买，请重新确认"],
  unpaid: ["支付失败", "您之前的支付没有成功，没有扣款"],
};
const moneyTexts = ["充值成功", "您之前的支付已到账"];
const giftTexts = ["赠送成功", "上一份礼物已送出"];

/** Tells the user, wherever he is by now, what has become of a payment that no sheet shows any more. */
export function tellLate(payment: PendingPayment, outcome: PaymentOutcome, request?: PayOrderRequest): void {
  const { type, buys } = payment;
  const isGift = type === "gift" && outcome === "paid";
  // Who has paid twice may have bought once: the rest of his money is his.
  const isMoney = !buys || (outcome === "arrived" && isReplaced(payment, KeptPayments.mine));
  const [title, text] = isGift ? giftTexts : isMoney ? moneyTexts : (texts[outcome] ?? []);
  if (!title || !text) return;
  showTopSnackbar(title, text, toldMs);
  void Unasked.run(() => Container.find(UserService).refresh());
  if (!buys || outcome !== "paid") return;
  AppEventBus.emit(EventBusMsgType.latePurchase);
  request?.onPaidLate?.();
}
