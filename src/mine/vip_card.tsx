import { useUserService } from "../account/user_service.ts";
import { Session } from "../core/session.ts";
import { openVipCentre } from "../pages/vip_pages.ts";
import { formatDateWithToday } from "../ui/format/date_text.ts";
import { isPast } from "../ui/format/deadlines.ts";
import { AppImage } from "../ui/images/app_image.tsx";
import { assetBackground } from "../ui/images/asset_background.ts";
import styles from "./vip_card.module.css";

/** The way to the membership, or until when the user has one. */
export function VipCard() {
  const { loggedIn, user } = useUserService();
  const hasExpired = isPast(user?.vipEndTime);
  const isMember = !hasExpired && user?.vip === true;
  return (
    <button
      type="button"
      className={styles.card}
      style={assetBackground("assets/images/mine/mine_vip_bg.png")}
      onClick={() => (loggedIn ? openVipCentre() : Session.ensureLoggedIn())}
    >
      <AppImage src="assets/images/mine/mine_vip_text.png" width={54} height={20} alt="会员" />
      <span className={styles.promise}>多项权益 等你领取</span>
      {isMember && (
        <>
          <AppImage src={levelIcon(user.vipType)} width={16} />
          {formatDateWithToday(user.vipEndTime, "yyyy/MM/dd")}到期
        </>
      )}
      {!isMember && (hasExpired ? "已过期，立即续费" : "开通会员")}
      <AppImage src="assets/images/vip/vip_arrow.png" width={14} />
    </button>
  );
}

/** For a month, a season and a year. */
const levelIcon = (vipType: number) =>
  `assets/images/mine/mine_vip${[1, 2, 3].includes(vipType) ? vipType : ""}.png`;
