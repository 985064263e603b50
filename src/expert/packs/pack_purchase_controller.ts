import { CouponScene } from "../../account/coupons/coupons_api.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import { Controller } from "../../kit/controller.ts";
import { showToastMessage, showUnlessTold } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import type { BuyParams, PackArguments } from "../../pages/plan_pages.ts";
import { ForSale } from "../../pay/for_sale.ts";
import { saleContext } from "../../pay/order_source.ts";
import { type PayOrderRequest, PayOrderType } from "../../pay/pay_types.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { BoughtContent } from "../plans/bought_content.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { packDetail } from "../plans/plan_api.ts";
import { defaultTerm, type PackTerm, packTerms } from "./pack_terms.ts";

/** Sells one pack. How it is paid stands in `pack_purchase.tsx`. */
export class PackPurchaseController extends Controller {
  readonly sale = this.own(
    new ForSale<ExpertPackModel>(
      {
        fetch: () => packDetail(this.args.packId),
        // Who holds it may buy it again: a later end tells that he has, whatever the phone's clock thinks of that end.
        isBought: (pack, before) =>
          (pack.buy !== 0 || BoughtContent.holdsPack(pack)) &&
          ((before !== null && pack.endTime > before.endTime) || null),
        tellHeHasIt: (pack) => {
          BoughtContent.addPack(pack);
          showToastMessage("该套餐已开通，再次购买可延长有效期");
        },
        order: (pack) => (this.term ? orderOf(pack, this.term, this.args.buyParams) : null),
        coupons: ({ id, expertId }) =>
          this.term && this.term.price > 0
            ? { scene: CouponScene.pack, otherId: expertId, shopId: String(id), gold: this.term.price }
            : null,
        showsUnusableCoupons: true,
      },
      () => this.onLoaded(),
    ),
  );

  private chosenNumber: number | null = null;

  constructor(
    readonly args: Required<PackArguments>,
    /** Closes the page, which answers that the pack was bought. */
    readonly finish: () => void,
  ) {
    super();
  }

  get loaded() {
    return this.sale.loaded;
  }

  get pack(): ExpertPackModel | null {
    return this.sale.item;
  }

  /** What the user has chosen stays, also when the pack is loaded again. */
  get term(): PackTerm | undefined {
    const { pack } = this;
    if (!pack) return undefined;
    return packTerms(pack).find(({ number }) => number === this.chosenNumber) ?? defaultTerm(pack);
  }

  /** When the gifts for buying again are over, in epoch milliseconds. */
  get renewalEnd(): number {
    return tryParseDateTime(this.pack?.payAgainTime)?.getTime() ?? 0;
  }

  override onInit(): void {
    // The same pack may be open twice, one page above the other.
    this.own(BoughtContent.purchases.on(() => !this.sale.purchases.isRunning && this.loaded.load()));
    void this.loaded.load();
  }

  selectTerm(number: number): void {
    this.chosenNumber = number;
    void this.sale.loadCoupons();
    this.notify();
  }

  private onLoaded(): void {
    if (this.pack) BoughtContent.learnPack(this.pack);
    else if (this.loaded.state === LoadingState.failure && !Unasked.isRunning) showUnlessTold("获取数据失败");
    this.notify();
  }
}

function orderOf(
  { id }: ExpertPackModel,
  { number, price, oldPrice }: PackTerm,
  buyParams: BuyParams,
): PayOrderRequest {
  const { params, kefuId } = saleContext(buyParams);
  return {
    type: PayOrderType.pack,
    price,
    oldPrice,
    params: { id: `${id}-${number}`, packId: id, price, type: number, ...params },
    kefuId,
  };
}
