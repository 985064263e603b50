/*
 * Draws the notices that GiftNotices currently shows, as rows with the giver, the gift and the
 * count. The number of a notice is its key, so its element survives a change of place and is
 * merely moved.
 */
import { useController } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { UserAvatarImage } from "../../ui/images/logo_images.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { type GiftNotice, GiftNotices } from "./gift_notices.ts";
import styles from "./live_gift_notice.module.css";

/**
 * In pixels. Two notices stand at 0 and 42, and a single one at 42.
 */
const rowHeight = 42;

/** Who gives what. */
export function LiveGiftNoticeView({ live }: { live: LivePageController }) {
  const { shown } = useController(GiftNotices, () => new GiftNotices(live));
  if (shown.length === 0) return null;
  return (
    <div className={styles.strip}>
      {shown.map((notice, place) => (
        <div
          key={notice.number}
          className={styles.notice}
          // A single one stands in the second row, and moves up for the next.
          style={{ translate: `0 ${rowHeight * (shown.length === 1 ? 1 : place)}px` }}
        >
          <LiveGiftNoticeRow {...notice} />
        </div>
      ))}
    </div>
  );
}

/**
 * The count is drawn digit by digit: 12 becomes num_1.png and num_2.png, while the label gives it
 * whole as 12个. A blank userLogo leaves the avatar out.
 */
const LiveGiftNoticeRow = ({ gift, userName, userLogo, count }: GiftNotice) => (
  <div className={styles.row}>
    <span className={styles.pill}>
      {userLogo.trim() !== "" && <UserAvatarImage src={userLogo.trim()} diameter={30} />}
      <span className={styles.texts}>
        <b>{userName}</b>
        <span>送出了{gift.name}</span>
      </span>
      <AppImage src={gift.logo.trim()} width={36} fit="contain" />
    </span>
    <span className={styles.count} role="img" aria-label={`${count}个`}>
      x{" "}
      {[...String(count)].map((digit, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a digit is known by its place
        <AppImage key={place} src={`assets/images/live/num_${digit}.png`} width={20} />
      ))}
    </span>
  </div>
);
