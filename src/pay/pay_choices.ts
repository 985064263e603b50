import type { CouponModel } from "../account/coupons/coupon_models.ts";
import { UserService } from "../account/user_service.ts";
import { Container } from "../kit/container.ts";
import { Controller } from "../kit/controller.ts";
import { formatDecimal2 } from "../ui/format/numbers.ts";
import {
  type Bill,
  fromCents,
  needsTopUp,
  nextPayment,
  noLimit,
  payable,
  toCents,
  toWholeCents,
} from "./amounts.ts";
import { fetchPayChannels, type PayChannelConfig } from "./channel_config.ts";
import { fetchFreeAmount } from "./pay_api.ts";
import { type PayOrderRequest, PayOrderType } from "./pay_types.ts";

/** What an open pay sheet shows and lets the user choose: what is paid, and with what. */
export abstract class PayChoices extends Controller {
  selectedCoupon: CouponModel | null;
  saleCode = "";
  channels: readonly PayChannelConfig[] = [];
  selectedChannel: PayChannelConfig | null = null;
  isLoadingChannels = false;
  isBalanceLoaded = false;
  /** What the staff takes off ("freeAmt"), with a "message" about it. */
  freeAmount: Record<string, unknown> = {};

  /** In cents: the user's diamonds as the backend shows them … */
  protected diamonds = 0;
  /** The same without those of an earlier time, which only serve until the balance has come: no number until then. */
  protected knownDiamonds = Number.NaN;
  /** … and what there must be after the payments made here, also while the backend doesn't show them yet. */
  protected received = 0;
  private readonly channelLoads = this.latest();
  private readonly freeAmountLoads = this.latest();
  /** An order waits for it: another coupon changes what the staff takes off. */
  protected freeAmountLoaded = Promise.resolve();

  constructor(
    readonly request: PayOrderRequest,
    readonly coupons: readonly CouponModel[],
  ) {
    super();
    this.selectedCoupon = coupons.findLast(({ autoSelect }) => autoSelect === 1) ?? null;
  }

  get bill(): Bill {
    const isRecharge = this.request.type === PayOrderType.recharge;
    return {
      price: toCents(this.request.price),
      coupon: toCents(this.selectedCoupon?.gold ?? 0),
      discount: toCents(Number(this.freeAmount.freeAmt ?? 0)),
      available: isRecharge ? this.received : Math.max(this.diamonds, this.received),
      limit: this.selectedChannel?.limit ?? noLimit,
      isRecharge,
    };
  }

  get canPay(): boolean {
    return !needsTopUp(this.bill) || this.channels.length > 0;
  }

  get confirmButtonText(): string {
    const { bill, saleCode } = this;
    const { amount, isLast } = nextPayment(bill);
    // What a sale code takes off the last payment is known once it has been asked for.
    const isKnown = !isLast || saleCode === "";
    if (!needsTopUp(bill) || payable(bill) <= bill.limit || !isKnown) return "确认支付";
    return `此次支付金额${formatDecimal2(fromCents(amount))}`;
  }

  override onInit(): void {
    void this.start();
  }

  private async start(): Promise<void> {
    await this.loadBalance();
    this.isBalanceLoaded = true;
    this.notify();
    void this.loadChannels();
    this.freeAmountLoaded = this.loadFreeAmount();
  }

  selectChannel(channel: PayChannelConfig): void {
    this.selectedChannel = channel;
    this.notify();
  }

  /** A coupon that is chosen again is taken off. */
  selectCoupon(coupon: CouponModel): void {
    this.selectedCoupon = coupon.id === this.selectedCoupon?.id ? null : coupon;
    this.notify();
    this.freeAmountLoaded = this.loadFreeAmount();
    void this.loadChannels();
  }

  enterSaleCode(code: string): void {
    this.saleCode = code.trim();
    this.notify();
  }

  /** A purchase for which the diamonds are enough needs no channel. */
  async loadChannels(): Promise<void> {
    if (!needsTopUp(this.bill)) return;
    this.isLoadingChannels = true;
    const channels = await this.channelLoads.run(fetchPayChannels);
    if (channels === undefined) return; // a newer load is under way
    this.isLoadingChannels = false;
    if (channels) this.channels = channels;
    const chosen = this.channels.find(({ key }) => key === this.selectedChannel?.key);
    this.selectedChannel = chosen ?? this.channels[0] ?? null;
    this.notify();
  }

  /** The last known balance counts when it could not be loaded; then the answer is false. */
  protected async loadBalance(): Promise<boolean> {
    const users = Container.find(UserService);
    const user = await users.loadUserInfo();
    this.diamonds = toWholeCents(users.user?.paoGold ?? 0);
    if (user) this.knownDiamonds = this.diamonds;
    this.notify();
    return user !== null;
  }

  private async loadFreeAmount(): Promise<void> {
    const { kefuId } = this.request;
    if (kefuId === undefined) return;
    const amount = fromCents(payable(this.bill));
    const reply = await this.freeAmountLoads.run(() => fetchFreeAmount(kefuId, amount));
    if (!reply) return;
    this.freeAmount = (reply.success && reply.data) || {};
    this.notify();
  }
}
