import { pageOpener } from "../core/navigation/page_opener.ts";

export const openRecharge = pageOpener<void>("/my/recharge");
export const openAccountDetail = pageOpener<void>("/mine/recharge/rechageDetailPage");
export const openPointsDetail = pageOpener<void>("/my/credits");
export const openPointsOrders = pageOpener<void>("/my/creditsOrder");
export const openMyOrders = pageOpener<void>("/my/order");
export const openMyCoupons = pageOpener<void>("/my/coupons");
