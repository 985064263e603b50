import { AppRouter } from "../core/navigation/app_router.ts";
import { assetUrl } from "../ui/images/asset_url.ts";
import styles from "./web_page.module.css";

/** Leads to the messages. */
export const MessageEntryIcon = () => (
  <button
    type="button"
    className={styles.action}
    aria-label="消息"
    onClick={() => AppRouter.push("/messageCenter", { needLogin: true })}
  >
    <img src={assetUrl("assets/images/common/kefu_icon.png")} alt="" width={22} height={22} />
  </button>
);
