import { parseIntOrZero } from "../../core/json/schema.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { openLiveRoom } from "../../pages/live_pages.ts";
import { openPack, openPackPurchase, openPlan, openPlanSheet } from "../../pages/plan_pages.ts";
import { openMyCoupons } from "../../pages/wallet_pages.ts";
import { UserMessageContentType as Kind, type UserMessageModel } from "./user_messages.ts";

const openPlanOf = (planId: string) => openPlan(openPlan.read({ planId }));
const openRoom = (id: string) => {
  const liveId = parseIntOrZero(id);
  return liveId > 0 ? openLiveRoom({ liveId }) : undefined;
};
const openCoupons = () => openMyCoupons();

/** Where the kinds of messages lead that are about something. */
const targets = new Map<number, (id: string) => unknown>([
  [Kind.newUser, openCoupons],
  [Kind.renewal, openCoupons],
  [Kind.coupon, openCoupons],
  [Kind.packExpired, (id) => openPackPurchase(openPackPurchase.read({ id }))],
  [Kind.packUpdate, (id) => openPack(openPack.read({ id }))],
  [Kind.jihuadanUpdate, (code) => openPlanSheet(code, "message")],
  [Kind.planUpdate, openPlanOf],
  [Kind.planReupdate, openPlanOf],
  [Kind.liveStart, openRoom],
  [Kind.subscribeLiveStart, openRoom],
]);

export const leadsSomewhere = ({ path, type2 }: UserMessageModel): boolean =>
  path !== "" || targets.has(type2);

export const openUserMessage = ({ path, type2, relateData }: UserMessageModel): unknown =>
  path === "" ? targets.get(type2)?.(relateData) : AppRouter.pushJson(path);
