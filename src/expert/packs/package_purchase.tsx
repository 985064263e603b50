import { differenceInSeconds } from "date-fns";
import { loadMyCoupons } from "../../account/coupons/coupons_api.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { PayOrderType } from "../../pay/pay_types.ts";
import { showPointsSheet } from "../../pay/points_sheet.tsx";
import { showPaySheet } from "../../pay/show_pay_sheet.tsx";
import { showAppBottomSheet } from "../../ui/overlay/app_overlays.tsx";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { BoughtContent } from "../plans/bought_content.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { isReadyToBuy } from "../plans/ready_to_buy.ts";
import { saleContext } from "../plans/sale_terms.ts";
import { PackPurchaseSuccessSheet } from "./pack_purchase_success_sheet.tsx";
import { giftsFor, type PackTerm } from "./pack_terms.ts";
import type { PackageBuyController } from "./package_buy_controller.ts";

type Page = PackageBuyController;

export const buyWithDiamonds = (page: Page) =>
  buy(page, async (pack, { number, price, oldPrice }) => {
    await showLoadingWhile(page.couponsLoaded);
    const { params, kefuId } = saleContext(page.args.buyParams);
    return showPaySheet(page.coupons.offered, {
      type: PayOrderType.pack,
      price,
      oldPrice,
      params: { id: `${pack.id}-${number}`, packId: pack.id, price, type: number, ...params },
      kefuId,
      checkIsBought: () => hasLaterEnd(page, pack),
    });
  });

const packGoods = 2;

export const buyWithPoints = (page: Page) =>
  buy(page, (pack, { number, points }) =>
    showPointsSheet({ goodId: pack.id, points, type: packGoods, goodType: number }),
  );

const buy = (page: Page, pay: (pack: ExpertPackModel, term: PackTerm) => Promise<string>) =>
  page.purchases.run(async () => {
    const pack = await packForSale(page);
    const { term } = page;
    if (!pack || !term) return;
    const result = await pay(pack, term);
    // A reply may have been lost on its way.
    const isBought = result === "success" || (await hasLaterEnd(page, pack));
    if (!isBought) return;
    BoughtContent.addPack(pack);
    if (pack.type === 1 && giftsFor(pack, term.price).length > 0 && (await hasRecentNewCoupon()))
      await showAppBottomSheet(<PackPurchaseSuccessSheet />);
    else showToastMessage("支付成功");
    page.finish();
  });

/**
 * The pack as it is for the user who pays. Who turns out to have it is told so first: a visitor who bought it earlier,
 * or who paid for it just now and lost the connection.
 */
async function packForSale(page: Page): Promise<ExpertPackModel | null> {
  const shown = page.pack;
  if (!(await isReadyToBuy(page.loaded))) return null;
  const { pack } = page;
  if (!pack || !endsLater(pack, shown)) return pack;
  BoughtContent.addPack(pack);
  showToastMessage("该套餐已开通，再次购买可延长有效期");
  return null;
}

async function hasLaterEnd(page: Page, before: ExpertPackModel): Promise<boolean> {
  await page.loaded.load();
  return endsLater(page.pack, before);
}

/** A later end tells that the pack was bought in the meantime. */
const endsLater = (pack: ExpertPackModel | null, before: ExpertPackModel | null): boolean =>
  pack !== null && before !== null && pack.endTime > before.endTime;

/** Whether a coupon has come with what was just bought. */
async function hasRecentNewCoupon(): Promise<boolean> {
  const { data } = await loadMyCoupons();
  return (data ?? []).some(({ createTime }) => {
    const created = tryParseDateTime(createTime);
    return created !== null && differenceInSeconds(new Date(), created) <= 120;
  });
}
