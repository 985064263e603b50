/*
 * Draws the top of the user's own page from two sources: the user service says who is signed in,
 * and the update manager whether there is a new version. Avatar and name share one handler, which
 * opens the profile or asks a visitor to sign in.
 */
import { useUserService } from "../account/user_service.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { useView } from "../kit/use_controller.tsx";
import { openQrScan } from "../media/scan/scan_flow.tsx";
import { openProfile, openSettings } from "../pages/account_pages.ts";
import { copyAndSaySo } from "../ui/copy_and_say_so.ts";
import { assetUrl } from "../ui/images/asset_url.ts";
import { UserAvatarImage } from "../ui/images/logo_images.tsx";
import { UpdateManager } from "../update/update_manager.ts";
import styles from "./mine_header.module.css";

/** Who is signed in, with the ways to the scanner and the settings. */
export function MineHeader() {
  const { loggedIn, user } = useUserService();
  const { hasUpdate } = useView(Container.find(UpdateManager));
  // The last six characters: "123456789" becomes "456789", and a shorter id stays whole. Without a
  // login or a record it is empty, which hides the button. What gets copied is this short form
  // too.
  const shownId = (loggedIn && user?.id.slice(-6)) || "";
  const openUser = () => (loggedIn ? openProfile() : Session.ensureLoggedIn());
  // Signed in but without a record, the name stays blank; an empty name in the record becomes
  // 匿名用户. React writes data-news as "true" or "false", so a style must test its value, not its
  // presence.
  return (
    <header className={styles.header}>
      <button type="button" aria-label="头像" onClick={openUser}>
        <UserAvatarImage className={styles.avatar} src={user?.avatar ?? ""} diameter={50} />
      </button>
      <div className={styles.texts}>
        <button type="button" className={styles.name} onClick={openUser}>
          {loggedIn ? user && (user.name || "匿名用户") : "登录/注册"}
        </button>
        {shownId !== "" && (
          <button type="button" className={styles.id} onClick={() => copyAndSaySo(shownId, "已复制到剪切板")}>
            ID: {shownId}
            <span className={styles.copy}>复制</span>
          </button>
        )}
      </div>
      <button type="button" className={styles.icon} aria-label="扫一扫" onClick={openQrScan}>
        <img src={assetUrl("assets/images/mine/mine_qr.png")} alt="" width={24} height={24} />
      </button>
      <button
        type="button"
        className={styles.icon}
        aria-label="设置"
        data-news={hasUpdate}
        onClick={() => openSettings()}
      >
        <img src={assetUrl("assets/images/mine/mine_setting_white.png")} alt="" width={24} height={24} />
      </button>
    </header>
  );
}
