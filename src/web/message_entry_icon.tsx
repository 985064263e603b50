import { AppRouter } from "../core/navigation/app_router.ts";
import { BarAction } from "../ui/bars/bar_action.tsx";
import { assetUrl } from "../ui/images/asset_url.ts";

/** Leads to the messages. */
export const MessageEntryIcon = () => (
  <BarAction label="消息" onTap={() => AppRouter.push("/messageCenter", { needLogin: true })}>
    <img src={assetUrl("assets/images/common/kefu_icon.png")} alt="" width={22} height={22} />
  </BarAction>
);
