import { parseIntOrZero } from "../core/json/schema.ts";
import { pageOpener } from "../core/navigation/page_opener.ts";

export const openRecharge = pageOpener<void>("/my/recharge");
export const openAccountDetail = pageOpener<void>("/mine/recharge/rechageDetailPage");
export const openPointsDetail = pageOpener<void>("/my/credits");
export const openPointsOrders = pageOpener<void>("/my/creditsOrder");
/** `type` is the kind of orders that is shown first, as the backend numbers them. */
export const openMyOrders = pageOpener("/my/order", ({ type }) => ({
  type: parseIntOrZero(type) || undefined,
}));
export const openMyCoupons = pageOpener<void>("/my/coupons");
