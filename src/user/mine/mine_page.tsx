import { useEffect } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { Session } from "../../core/session.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { openQrScan } from "../../media/scan/scan_flow.tsx";
import { openAccountDetail, openMyOrders, openPointsOrders } from "../../pages/wallet_pages.ts";
import { copyText } from "../../platform/clipboard.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { SettingsAction, SettingsCard, SettingsRow } from "../../ui/settings/settings_card.tsx";
import { WeChatRow } from "../account/security/wechat_row.tsx";
import { useUserService } from "../account/user_service.ts";
import styles from "./mine_page.module.css";
import { MineWalletCard } from "./mine_wallet_card.tsx";

const pages = [
  { title: "我的订单", path: openMyOrders.path, icon: "assets/images/mine/mine_menu_hongzuandingdan.png" },
  {
    title: "账户明细",
    path: openAccountDetail.path,
    icon: "assets/images/mine/mine_menu_zhanghuomingxi.png",
  },
  {
    title: "紫钻订单",
    path: openPointsOrders.path,
    icon: "assets/images/mine/mine_menu_huanledoudingdan.png",
  },
  { title: "我的关注", path: "/my/focus", icon: "assets/images/mine/mine_menu_guanzhu.png" },
  { title: "账号与安全", path: "/my/accountSecurity", icon: "assets/images/mine/mine_menu_security.png" },
];

export function MinePage() {
  const users = useUserService();
  useEffect(() => {
    const listener = MainTabEvents.selected.on((path) => {
      if (path !== "/mine") return;
      void users.loadUserInfo();
      void users.refreshCouponCounts();
    });
    return () => listener.dispose();
  }, [users]);
  return (
    <ScrollArea className={styles.page}>
      <AppImage
        className={styles.background}
        src="assets/images/mine/mine_header_bg.png"
        width="100%"
        height={270}
      />
      <button type="button" className={styles.scan} aria-label="扫一扫" onClick={openQrScan}>
        <img src={assetUrl("assets/images/mine/mine_scan.png")} alt="" width={24} height={24} />
      </button>
      <UserHeader />
      <div className={styles.rows}>
        <MineWalletCard />
        <SettingsCard>
          {pages.map(({ title, path, icon }) => (
            <SettingsRow key={path} title={title} icon={icon} onTap={() => AppRouter.push(path)} />
          ))}
        </SettingsCard>
        {users.loggedIn && (
          <>
            <SettingsCard>
              <WeChatRow />
            </SettingsCard>
            <SettingsAction title="退出登录" onTap={() => users.logout()} />
          </>
        )}
      </div>
    </ScrollArea>
  );
}

function UserHeader() {
  const { loggedIn, user } = useUserService();
  const shownId = (user?.id ?? "").slice(-6);
  const avatar = (
    <AppImage
      className={styles.avatar}
      src={user?.avatar ?? ""}
      placeholder="assets/images/common/placeholder/placeholder_user_logo.png"
      width={50}
    />
  );
  if (!loggedIn) {
    return (
      <button type="button" className={styles.header} onClick={() => Session.ensureLoggedIn()}>
        {avatar}
        <span className={styles.name}>登录/注册</span>
      </button>
    );
  }
  return (
    <header className={styles.header}>
      {avatar}
      <div className={styles.texts}>
        <span className={styles.name}>{user && (user.name || "匿名用户")}</span>
        {shownId !== "" && (
          <button type="button" className={styles.id} onClick={() => copyId(shownId)}>
            ID: {shownId}
            <span className={styles.copy}>复制</span>
          </button>
        )}
      </div>
    </header>
  );
}

async function copyId(id: string) {
  showToastMessage((await copyText(id)) ? "已复制到剪切板" : "复制失败");
}
