import { type CouponModel, isUsable } from "../account/coupons/coupon_models.ts";
import { type CouponPurchase, fetchUsableCoupons } from "../account/coupons/coupons_api.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { ApiResponse } from "../core/net/api_response.ts";
import { Wanted } from "../core/net/wanted.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { type Disposable, DisposableStore } from "../kit/disposable.ts";
import { Single } from "../kit/tasks.ts";
import { showToastMessage } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { askUser } from "../ui/dialogs/ask_user.ts";
import { showLoadingWhile } from "../ui/overlay/loading_overlay.tsx";
import { LoadedForUser } from "../ui/page_states/loaded_for_user.ts";
import { type Coupons, chooseCoupon, noCoupons } from "./coupon_choice.ts";
import { OpenPayments } from "./open_payments.ts";
import type { PayOrderRequest, PayResultType } from "./pay_types.ts";
import { type PointsGoods, showPointsSheet } from "./points_sheet.tsx";
import { showPaySheet } from "./show_pay_sheet.tsx";

/** What a page tells of the thing that it sells. */
interface SaleTerms<T> {
  /** Asks the backend what it is for the user. */
  fetch: () => Promise<ApiResponse<T | null>>;
  /**
   * Whether the user has it. What can be bought again and again tells it by what has changed since `before`; null when nobody can
   * tell, since that may have shown the last purchase already.
   */
  isBought: (item: T, before: T | null) => boolean | null;
  /** Tells him who taps to buy it that he has it already: from another phone, or as a visitor who has just signed in. */
  tellHeHasIt: (item: T) => void;
  /** Null when it is no longer on sale. */
  order: (item: T) => PayOrderRequest | null;
  /** For which purchase coupons are asked for; null when it takes none. */
  coupons?: (item: T) => CouponPurchase | null;
  /** With the reason why not. */
  showsUnusableCoupons?: boolean;
}

/** How a purchase has ended: "found" when the user has it although nobody said that he has paid for it here. */
export type SaleEnd = "paid" | "found" | null;

class Purchases extends Single {
  private giveUpLook: (() => void) | null = null;

  /** Looks what has become of a purchase until the next tap, which looks by itself: that gives null here. */
  async lookBack<T>(looking: Promise<T>): Promise<T | null> {
    const nextTap = new Promise<null>((resolve) => {
      this.giveUpLook = () => resolve(null);
    });
    const found = await Promise.race([looking, nextTap]);
    this.giveUpLook = null;
    return found;
  }

  override run<T>(action: () => Promise<T>): Promise<T | undefined> {
    const { giveUpLook } = this;
    if (!giveUpLook) return super.run(action);
    this.giveUpLook = null;
    giveUpLook();
    return this.runInTurn(action);
  }
}

/**
 * Something that a page sells: its record as the backend has it for the user, the coupons that he may use for it, and
 * the way from a tap to what was bought.
 */
export class ForSale<T> implements Disposable {
  readonly loaded: LoadedForUser<T | null>;
  coupons: Coupons = noCoupons;
  /** One tap is one purchase, whichever button it was on. */
  readonly purchases = new Purchases();

  private shown: T | null = null;
  private couponsAreFor = "";
  private couponsLoaded: Promise<unknown> = Promise.resolve();
  private readonly wantedCoupons = new Wanted(
    () => this.fetchCoupons(),
    (coupons) => this.offer(chooseCoupon(coupons)),
    () => this.coupons === noCoupons && this.offer({ ...noCoupons, areLost: true }),
  );
  private readonly owned = new DisposableStore();

  constructor(
    private readonly terms: SaleTerms<T>,
    private readonly onChange: () => void,
  ) {
    this.loaded = new LoadedForUser(terms.fetch, () => this.onLoaded());
    for (const part of [this.loaded, this.purchases, this.wantedCoupons]) this.owned.add(part);
  }

  get item(): T | null {
    return this.loaded.data;
  }

  /**
   * The whole way from the tap. `sell` gets the item as it is for the user at this moment, asks him what there is to ask,
   * and lets him `pay`. Null when it doesn't come to that.
   */
  async buy<End>(sell: (item: T) => Promise<End>): Promise<End | null> {
    const end = await this.purchases.run(async () => {
      const item = await this.prepare();
      return item && sell(item);
    });
    return end ?? null;
  }

  /** Null when there is nothing to buy, which the user has been told, or when he has gone on meanwhile. */
  private async prepare(): Promise<T | null> {
    const isStillHere = AppRouter.markPlace();
    const { item: before } = this;
    let asked: Promise<ApiResponse<T | null>>;
    do {
      if (!(await Session.ensureLoggedIn())) return null;
      asked = this.terms.fetch();
      await showLoadingWhile(this.loaded.load(asked));
      if (!isStillHere()) return null;
    } while (Session.hasExpired); // which only this load has told
    const { item } = this;
    if (!this.loaded.isCurrent) showToastMessage((await asked).tip || "加载失败，请稍后再试");
    else if (item && this.terms.isBought(item, before)) this.tellHeHasIt(item);
    else return item;
    return null;
  }

  /** Who has paid for it here, and has closed the sheet before that was known, hears that instead. */
  private tellHeHasIt(item: T): void {
    this.terms.tellHeHasIt(item);
    Container.find(OpenPayments).lookNow();
  }

  /** Opens the pay sheet, and looks afterwards: also who closed it may have paid. */
  async pay(item: T): Promise<SaleEnd> {
    const isStillHere = AppRouter.markPlace();
    await showLoadingWhile(this.couponsLoaded);
    if (this.coupons.areLost) await showLoadingWhile(this.loadCoupons());
    if (!isStillHere() || (this.coupons.areLost && !(await askToPayWithoutCoupons()))) return null;
    const offered = () => (this.coupons.areLost ? null : this.coupons.offered);
    const renewCoupons = () => this.loadCoupons().then(offered);
    const order = this.terms.order(item);
    if (!order) return null;
    const checkIsOutdated = () => this.checkIsOutdated(item, order.price);
    return this.seeWhatIsBought(item, (checkIsBought) =>
      showPaySheet(offered(), { ...order, checkIsBought, renewCoupons, checkIsOutdated }),
    );
  }

  /** The same with 紫钻. */
  payWithPoints(item: T, goods: PointsGoods): Promise<SaleEnd> {
    return this.seeWhatIsBought(item, (checkIsBought) => showPointsSheet(goods, checkIsBought));
  }

  /**
   * Loads it again, and tells whether it was bought since `before`, is no longer on sale or costs something else than
   * `price` by now.
   */
  private async checkIsOutdated(before: T, price: number): Promise<boolean> {
    if (await this.checkIsBought(before)) return true;
    if (!this.loaded.isCurrent) return false;
    const order = this.item && this.terms.order(this.item);
    if (order?.price === price) return false;
    showToastMessage(order ? "价格已更新，请重新确认" : "商品已下架");
    return true;
  }

  private async seeWhatIsBought(
    item: T,
    openSheet: (checkIsBought: () => Promise<boolean | null>) => Promise<PayResultType>,
  ): Promise<SaleEnd> {
    const checkIsBought = () => this.checkIsBought(item);
    if ((await openSheet(checkIsBought)) === "success") return "paid";
    if (!(await this.purchases.lookBack(checkIsBought()))) return null;
    this.tellHeHasIt(this.item ?? item);
    return "found";
  }

  /**
   * Loads it again, and tells whether it was bought since `before`; null when nobody can tell, as when it is no longer sold.
   * The user hears of no failure, unless `asked` is a reply that he waits for.
   */
  async checkIsBought(before: T, asked = Unasked.run(this.terms.fetch)): Promise<boolean | null> {
    const [{ success, data }] = await Promise.all([asked, this.loaded.load(asked)]);
    if (!success || data === null) return null;
    const isBought = this.terms.isBought(data, before);
    return isBought || this.terms.order(data) ? isBought : null;
  }

  /** To be called when what it costs has changed: coupons for another price are void. */
  loadCoupons(): Promise<unknown> {
    this.couponsLoaded = this.wantedCoupons.load();
    return this.couponsLoaded;
  }

  dispose(): void {
    this.owned.dispose();
  }

  private onLoaded(): void {
    if (this.item !== this.shown) {
      this.shown = this.item;
      void this.loadCoupons();
    }
    this.onChange();
  }

  /** What is known stays until there is something newer, unless it was for another price. */
  private async fetchCoupons(): Promise<ApiResponse<CouponModel[]>> {
    const purchase = (Session.isSignedIn && this.item && this.terms.coupons?.(this.item)) || null;
    const isOther = this.couponsAreFor !== JSON.stringify(purchase);
    this.couponsAreFor = JSON.stringify(purchase);
    if (isOther) this.coupons = noCoupons;
    if (!purchase) return ApiResponse.of([]);
    const { showsUnusableCoupons = false } = this.terms;
    return ApiResponse.map(await fetchUsableCoupons(purchase), (coupons) =>
      coupons.filter((coupon) => showsUnusableCoupons || isUsable(coupon)),
    );
  }

  private offer(coupons: Coupons): void {
    this.coupons = coupons;
    this.onChange();
  }
}

export const askToPayWithoutCoupons = () =>
  askUser({
    look: "card",
    title: "优惠券加载失败",
    content: "暂时查不到您的优惠券，继续支付将不使用优惠券。",
    cancelText: "稍后再试",
    confirmText: "继续支付",
  });
