import { EnvConfig } from "../../core/environment/env_config.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { openLiveRoom } from "../../live/player/open_live_room.ts";
import { openPack, openPackPurchase, openPlan } from "../../pages/plan_pages.ts";
import { openMyCoupons } from "../../pages/wallet_pages.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { UserMessageContentType as Kind, type UserMessageModel } from "./user_messages.ts";

const openPlanOf = (planId: string) => openPlan(openPlan.read({ planId }));
const openRoom = (liveId: string) => openLiveRoom({ liveId });
const openCoupons = () => openMyCoupons();

/** A code that isn't one must not change where the address leads. */
function openPlanSheet(code: string): unknown {
  if (!/^[\w-]+$/.test(code)) return undefined;
  return openWebPage({ url: `${EnvConfig.webBase}/cycle/detail-${code}?appLogin=true&from=app` });
}

/** Where the kinds of messages lead that are about something. */
const targets = new Map<number, (id: string) => unknown>([
  [Kind.newUser, openCoupons],
  [Kind.renewal, openCoupons],
  [Kind.coupon, openCoupons],
  [Kind.packExpired, (id) => openPackPurchase(openPackPurchase.read({ id }))],
  [Kind.packUpdate, (id) => openPack(openPack.read({ id }))],
  [Kind.jihuadanUpdate, openPlanSheet],
  [Kind.planUpdate, openPlanOf],
  [Kind.planReupdate, openPlanOf],
  [Kind.liveStart, openRoom],
  [Kind.subscribeLiveStart, openRoom],
]);

export const leadsSomewhere = ({ path, type2 }: UserMessageModel): boolean =>
  path !== "" || targets.has(type2);

export const openUserMessage = ({ path, type2, relateData }: UserMessageModel): unknown =>
  path === "" ? targets.get(type2)?.(relateData) : AppRouter.pushJson(path);
