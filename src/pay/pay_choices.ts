import { type CouponModel, isUsable } from "../account/coupons/coupon_models.ts";
import { UserService } from "../account/user_service.ts";
import { Wanted } from "../core/net/wanted.ts";
import { Container } from "../kit/container.ts";
import { Controller } from "../kit/controller.ts";
import { disposable } from "../kit/disposable.ts";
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
  coupons: readonly CouponModel[];
  readonly areCouponsLost: boolean;
  selectedCoupon: CouponModel | null;
  saleCode = "";
  channels: readonly PayChannelConfig[] = [];
  selectedChannel: PayChannelConfig | null = null;
  isLoadingChannels = false;
  areChannelsLost = false;
  isBalanceLoaded = false;
  /** What the staff takes off ("freeAmt"), with a "message" about it. */
  freeAmount: Record<string, unknown> = {};

  /** In cents, what the sale code takes off: known once an order has asked for it. */
  protected codeDiscount = 0;
  /** In cents, what has come in through channels while the sheet is open. */
  paidHere = 0;
  /** What there was besides that at the last order: a new balance comes later than the money. */
  protected hadBefore: number | null = null;
  private readonly users = Container.find(UserService);
  private readonly offeredChannels = this.own(
    new Wanted(
      fetchPayChannels,
      (channels) => this.showChannels(channels),
      () => this.showChannels(this.channels),
    ),
  );
  private readonly offeredFreeAmount = this.own(
    new Wanted(
      () => fetchFreeAmount(this.request.kefuId ?? 0, fromCents(payable({ ...this.bill, discount: 0 }))),
      (amount) => this.showFreeAmount(amount),
      () => this.showFreeAmount({}),
    ),
  );
  /** An order waits for it: another coupon changes what the staff takes off. */
  protected freeAmountLoaded = Promise.resolve();

  constructor(
    readonly request: PayOrderRequest,
    /** Null when they could not be loaded. */
    coupons: readonly CouponModel[] | null,
  ) {
    super();
    this.areCouponsLost = coupons === null;
    this.coupons = coupons ?? [];
    this.selectedCoupon = proposedOf(this.coupons);
  }

  /** Without it, nobody has told what there is to pay with. */
  get isBalanceKnown(): boolean {
    return this.isBalanceLoaded && this.users.user !== null;
  }

  /** In cents, as the backend showed them last. */
  get diamonds(): number {
    return toWholeCents(this.users.user?.paoGold ?? 0);
  }

  get bill(): Bill {
    const isRecharge = this.request.type === PayOrderType.recharge;
    const { freeAmt } = this.freeAmount;
    return {
      price: toCents(this.request.price),
      coupon: toCents(this.selectedCoupon?.gold ?? 0),
      discount: freeAmt === undefined ? this.codeDiscount : toCents(Number(freeAmt) || 0),
      available: isRecharge ? this.paidHere : this.diamonds,
      limit: this.selectedChannel?.limit ?? noLimit,
      isRecharge,
    };
  }

  /** In cents, what the channels bring in all, with what is still due. */
  get totalHere(): number {
    const { bill, paidHere } = this;
    return payable(bill) - (this.hadBefore ?? bill.available - paidHere);
  }

  get canPay(): boolean {
    return !needsTopUp(this.bill) || this.channels.length > 0;
  }

  get confirmButtonText(): string {
    const { bill, saleCode, codeDiscount } = this;
    const { amount, isLast } = nextPayment(bill);
    // What a sale code takes off the last payment is known once it has been asked for.
    const isKnown = !isLast || saleCode === "" || codeDiscount > 0;
    if (!needsTopUp(bill) || payable(bill) <= bill.limit || !isKnown) return "确认支付";
    return `此次支付金额${formatDecimal2(fromCents(amount))}`;
  }

  override onInit(): void {
    // Diamonds come and go in other windows and on other phones, too.
    this.own(disposable(this.users.subscribe("", () => this.onBalanceShown())));
    void this.start();
  }

  private async start(): Promise<void> {
    await this.loadBalance();
    this.isBalanceLoaded = true;
    this.notify();
    void this.loadChannels();
    this.freeAmountLoaded = this.loadFreeAmount();
  }

  private onBalanceShown(): void {
    if (this.isBalanceLoaded && !this.canPay && !this.isLoadingChannels) void this.loadChannels();
    this.notify();
  }

  selectChannel(channel: PayChannelConfig): void {
    this.selectedChannel = channel;
    this.notify();
  }

  /** A coupon that is chosen again is taken off. */
  selectCoupon(coupon: CouponModel): void {
    this.takeCoupon(coupon.id === this.selectedCoupon?.id ? null : coupon);
  }

  /** Chooses anew when the chosen coupon is gone, and tells whether it was: the price has changed then. */
  protected async replaceLostCoupon(): Promise<boolean> {
    const { selectedCoupon } = this;
    const coupons = selectedCoupon && (await this.request.renewCoupons?.());
    if (!coupons || coupons.some((coupon) => coupon.id === selectedCoupon.id && isUsable(coupon)))
      return false;
    this.coupons = coupons;
    this.takeCoupon(proposedOf(coupons));
    return true;
  }

  private takeCoupon(coupon: CouponModel | null): void {
    this.selectedCoupon = coupon;
    this.codeDiscount = 0;
    this.notify();
    this.freeAmountLoaded = this.loadFreeAmount();
    void this.loadChannels();
  }

  enterSaleCode(code: string): void {
    this.saleCode = code.trim();
    this.codeDiscount = 0;
    this.notify();
  }

  /** A purchase for which the diamonds are enough needs no channel. */
  async loadChannels(): Promise<void> {
    if (!needsTopUp(this.bill)) return;
    this.isLoadingChannels = true;
    this.areChannelsLost = false;
    this.notify();
    await this.offeredChannels.load();
  }

  private showChannels(channels: readonly PayChannelConfig[]): void {
    this.isLoadingChannels = false;
    this.channels = channels;
    this.areChannelsLost = this.channels.length === 0;
    const chosen = this.channels.find(({ key }) => key === this.selectedChannel?.key);
    this.selectedChannel = chosen ?? this.channels[0] ?? null;
    this.notify();
  }

  /** The last known balance counts when it could not be loaded; then the answer is false. */
  protected async loadBalance(): Promise<boolean> {
    return (await this.users.loadUserInfo()) !== null;
  }

  private async loadFreeAmount(): Promise<void> {
    if (this.request.kefuId !== undefined) await this.offeredFreeAmount.load();
  }

  private showFreeAmount(amount: Record<string, unknown>): void {
    this.freeAmount = amount;
    this.notify();
  }
}

const proposedOf = (coupons: readonly CouponModel[]): CouponModel | null =>
  coupons.findLast(({ autoSelect }) => autoSelect === 1) ?? null;
