import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { RedStreakBadge } from "../../expert/badges/expert_tags.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { SubscribeToggleButton } from "../appointments/subscribe_toggle_button.tsx";
import type { LiveInfoModel } from "../room/live_room_api.ts";
import { LiveCover, PaidMark } from "./live_cover.tsx";
import styles from "./live_room_list_card.module.css";

interface LiveRoomListItemProps {
  /** Null for the card that keeps a single room company. */
  room: LiveInfoModel | null;
  onTap: (room: LiveInfoModel) => void;
}

/** A live room in a list, which can also be booked before it begins. */
export function LiveRoomListItem({ room, onTap }: LiveRoomListItemProps) {
  const showsRecord = useShowRule(ShowRuleKey.expertRecords);
  if (!room) return <NoFurtherRoom />;
  const { liveId, title, expertName, expertLogo, tag, payShow, price, appointment, userAppointment } = room;
  return (
    <div className={styles.card}>
      <button type="button" className={styles.room} onClick={() => onTap(room)}>
        <LiveCover room={room} />
        <span className={styles.title}>
          {payShow === 1 && price > 0 && <PaidMark />}
          <span>{title}</span>
        </span>
        <span className={styles.expert}>
          <ExpertAvatarImage src={expertLogo} diameter={14} />
          <span>{expertName}</span>
          {showsRecord && tag !== "" && <RedStreakBadge text={tag} />}
        </span>
      </button>
      {appointment === 1 && (
        <div className={styles.booking}>
          <SubscribeToggleButton roomId={liveId} recorded={userAppointment} subject={title} />
        </div>
      )}
    </div>
  );
}

const NoFurtherRoom = () => (
  <div className={styles.card} data-none>
    <AppImage
      src="assets/images/common/placeholder/live_card_placeholder.png"
      className={styles.nothing}
      width="100%"
      height="auto"
    />
    <span className={styles.title}>暂无更多直播</span>
    <span className={styles.expert}>敬请期待</span>
  </div>
);
