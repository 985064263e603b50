/*
 * Buys the chosen term of a pack with diamonds or with points. Both ways run through the same
 * steps inside the page's sale: pay, tell of the success if it was paid, then finish the page.
 * After a payment the bought content is updated first, and then either a sheet or a toast tells
 * the user.
 */
import { loadMyCoupons } from "../../account/coupons/coupons_api.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { showToastMessage } from "../../kit/toast.ts";
import type { SaleEnd } from "../../pay/for_sale.ts";
import { showAppBottomSheet } from "../../ui/overlay/app_overlays.tsx";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { BoughtContent } from "../plans/bought_content.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import type { PackPurchaseController } from "./pack_purchase_controller.ts";
import { PackPurchaseSuccessSheet } from "./pack_purchase_success_sheet.tsx";
import { giftsFor, type PackTerm } from "./pack_terms.ts";

type Page = PackPurchaseController;

export const buyWithDiamonds = (page: Page) => buy(page, (pack) => page.sale.pay(pack));

const packGoods = 2;

/**
 * The term's number goes along as goodType, so that the order says which duration of the pack is
 * meant.
 */
export const buyWithPoints = (page: Page) =>
  buy(page, (pack, { number, points }) =>
    page.sale.payWithPoints(pack, { goodId: pack.id, points, type: packGoods, goodType: number }),
  );

const buy = (page: Page, pay: (pack: ExpertPackModel, term: PackTerm) => Promise<SaleEnd>) =>
  page.sale.buy(async (pack) => {
    // Taken once, when the sale calls back, so that the payment and the message speak of the same
    // term even if the selection changes meanwhile.
    const { term } = page;
    const end = term && (await pay(pack, term));
    // Without a term or an outcome the page stays open. Any other outcome finishes it, but "paid"
    // alone is announced.
    if (!end) return;
    if (end === "paid") await tellSuccess(page, pack, term);
    page.finish();
  });

async function tellSuccess(page: Page, pack: ExpertPackModel, term: PackTerm): Promise<void> {
  // Marked before the first wait; the sheet appears only if the user is still here after the
  // requests.
  const isStillHere = AppRouter.markPlace();
  const isCurrent = await showLoadingWhile(page.sale.checkIsBought(pack));
  // If the check didn't confirm the purchase, the pack is still added, but with an empty end time,
  // since the one in the old record is from before the payment.
  BoughtContent.addPack(isCurrent && page.pack ? page.pack : { ...pack, endTime: "" });
  // Tested first, so that the coupons aren't requested for a purchase that can't bring one.
  const mayBringCoupon = pack.type === 1 && giftsFor(pack, term.price).length > 0;
  if (mayBringCoupon && (await hasRecentNewCoupon()) && isStillHere())
    await showAppBottomSheet(<PackPurchaseSuccessSheet />, { label: "购买成功" });
  else showToastMessage("支付成功");
}

const recentMs = 120_000;

/** Whether a coupon has come with what was just bought. */
async function hasRecentNewCoupon(): Promise<boolean> {
  // A failed request counts as no coupon, and the user gets the plain toast.
  const { data } = await loadMyCoupons();
  return (data ?? []).some(({ createTime }) => {
    const created = tryParseDateTime(createTime);
    // A coupon made 90 seconds ago counts, one made 121 seconds ago doesn't. A time ahead of this
    // device's clock gives a negative difference and counts as well.
    return created !== null && Date.now() - created.getTime() <= recentMs;
  });
}
