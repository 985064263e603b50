/*
 * Turns a tap on an order into a navigation. A `typePath` from the backend decides first; without
 * one, the order's kind picks the page, and the purchase record of that kind supplies the
 * arguments.
 */
import { EnvConfig } from "../../core/environment/env_config.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { parseIntOrZero } from "../../core/json/schema.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { openLiveRoom } from "../../pages/live_pages.ts";
import { openPack, openPlan } from "../../pages/plan_pages.ts";
import { openVipCentre } from "../../pages/vip_pages.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { type MyOrderEntity, orderTypeOf, purchaseOf } from "./order_models.ts";

const isLive = 1;

/** Leads to what was bought. */
export function openOrderTarget(order: MyOrderEntity): unknown {
  // This has to come before the switch: a `typePath` wins even when the kind has a page of its
  // own.
  if (order.typePath !== "") return openTypePath(order);
  // "planlist", "gift" and "all", which also stands for unknown codes, have no case, so a tap on
  // them does nothing.
  switch (orderTypeOf(order.type)) {
    case "plan":
      return openPlan(openPlan.read(purchaseOf(order, "plan")));
    case "pack":
      return openPack(openPack.read(purchaseOf(order, "pack")));
    case "vmodel": {
      const { type = "" } = purchaseOf(order, order.model ? "model" : "ai");
      return openWebPage({ url: `${EnvConfig.newWebBase}/h5/vzModel/index.html?type=${type}` });
    }
    case "vip":
      return openVipCentre();
    case "liveroom": {
      const room = purchaseOf(order, "room");
      // A room with status 2, for example, opens nothing.
      if (room.status !== isLive) return;
      // `order.id` is the seller, here the expert; the room has its own id inside the purchase.
      return openLiveRoom({ expertId: order.id, liveId: parseIntOrZero(room.id) });
    }
  }
}

/** A jump, or the address of a page on the operator's site. */
function openTypePath({ typePath, name }: MyOrderEntity): unknown {
  if (tryDecodeJsonMap(typePath)) return AppRouter.pushJson(typePath);
  // "/cycle/1" gets the web base put in front, while "http…" is used as it stands.
  const url = typePath.startsWith("http") ? typePath : EnvConfig.newWebBase + typePath;
  return openWebPage({ url, title: name });
}
