import { EnvConfig } from "../core/environment/env_config.ts";
import { AppRouter } from "../core/navigation/app_router.ts";

/** Where one becomes a VIP. Whoever opens it looks afterwards what has changed. */
export const openVipCentre = () =>
  AppRouter.push("/my/vip", { url: EnvConfig.lookup("VIPCENTER_URL"), title: "会员中心" });
