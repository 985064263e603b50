/*
 * Shows a card with the name and portrait of the customer service assigned to the user, and opens
 * a chat with them on a tap. All it shows of them comes from the user record, so it makes no
 * request of its own; an empty name gives way to 客服.
 */
import { useUserService } from "../account/user_service.ts";
import { openServiceChat } from "../pages/chat_pages.ts";
import { AppImage } from "../ui/images/app_image.tsx";
import { assetBackground } from "../ui/images/asset_background.ts";
import { UserAvatarImage } from "../ui/images/logo_images.tsx";
import styles from "./service_card.module.css";

/** The customer service who looks after this user alone. */
export function ServiceCard() {
  const { user } = useUserService();
  // Leaves the card out without a user or an assigned service: id 0 shows nothing, id 7 shows the
  // card.
  if (!user || user.csServiceId <= 0) return null;
  const { csServiceId: serviceId, csServiceName: serviceName, csServiceLogo: serviceLogo } = user;
  const openChat = () => openServiceChat({ serviceId, from: "userCenter" });
  return (
    <button
      type="button"
      className={styles.card}
      style={assetBackground("assets/images/mine/mine_kefu_bg.png")}
      onClick={openChat}
    >
      <UserAvatarImage className={styles.portrait} src={serviceLogo} diameter={40} />
      <span className={styles.texts}>
        <span className={styles.name}>
          <span>{serviceName || "客服"}</span>
          <AppImage src="assets/images/mine/mine_kefu_tag.png" width={52} height={16} />
        </span>
        您的1V1专属客服
      </span>
      <AppImage src="assets/images/mine/mine_kefu_msg.png" width={28} />
    </button>
  );
}
