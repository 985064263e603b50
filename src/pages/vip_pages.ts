import { EnvConfig } from "../core/environment/env_config.ts";
import { isJsonMap } from "../core/json/schema.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { openWebPage } from "./web_pages.ts";

/** Where one becomes a VIP. Whoever opens it looks afterwards what has changed. */
export const openVipCentre = () => AppRouter.push("/my/vip");

/** For the route table: what the web page is given. The editors may have moved it. */
export const readVipCentre = (args: unknown) =>
  openWebPage.read({
    url: EnvConfig.lookup("VIPCENTER_URL"),
    title: "会员中心",
    ...(isJsonMap(args) && args),
  });
