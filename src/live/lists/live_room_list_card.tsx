import type { ReactNode } from "react";
import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { RedStreakBadge } from "../../expert/badges/expert_tags.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { SubscribeToggleButton } from "../appointments/subscribe_toggle_button.tsx";
import type { LiveInfoModel } from "../room/live_room_api.ts";
import { LiveCover, PaidMark } from "./live_cover.tsx";
import styles from "./live_room_list_card.module.css";

interface LiveCardProps {
  room: LiveInfoModel;
  onTap: (room: LiveInfoModel) => void;
  showsHeat?: boolean;
  /** Below the picture. */
  children: ReactNode;
}

/** A live room, which can also be booked before it begins. */
const LiveCard = ({ room, onTap, showsHeat, children }: LiveCardProps) => (
  <div className={styles.card}>
    <button type="button" className={styles.room} onClick={() => onTap(room)}>
      <LiveCover room={room} showsHeat={showsHeat} />
      {children}
    </button>
    {room.appointment === 1 && (
      <div className={styles.over_picture}>
        <SubscribeToggleButton roomId={room.liveId} recorded={room.userAppointment} subject={room.title} />
      </div>
    )}
  </div>
);

/** Where the title says enough. */
export const LiveTitleCard = ({ room, onTap }: Pick<LiveCardProps, "room" | "onTap">) => (
  <LiveCard room={room} onTap={onTap} showsHeat={false}>
    <span className={styles.only_title}>
      {room.price > 0 && <PaidMark />}
      <span>{room.title}</span>
    </span>
  </LiveCard>
);

interface LiveRoomListItemProps {
  /** Null for the card that keeps a single room company. */
  room: LiveInfoModel | null;
  onTap: (room: LiveInfoModel) => void;
}

/** With who is live there. */
export function LiveRoomListItem({ room, onTap }: LiveRoomListItemProps) {
  const showsRecord = useShowRule(ShowRuleKey.expertRecords);
  if (!room) return <NoFurtherRoom />;
  const { title, expertName, expertLogo, tag, payShow, price } = room;
  return (
    <LiveCard room={room} onTap={onTap}>
      <span className={styles.title}>
        {payShow === 1 && price > 0 && <PaidMark />}
        <span>{title}</span>
      </span>
      <span className={styles.expert}>
        <ExpertAvatarImage src={expertLogo} diameter={14} />
        <span>{expertName}</span>
        {showsRecord && tag !== "" && <RedStreakBadge text={tag} />}
      </span>
    </LiveCard>
  );
}

const NoFurtherRoom = () => (
  <div className={styles.card}>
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
