import { formatDateTodayTomorrow } from "../../ui/format/date_text.ts";
import { formatCountWan } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { type LiveInfoModel, onAir } from "../room/live_room_api.ts";
import styles from "./live_cover.module.css";

interface LiveCoverProps {
  room: LiveInfoModel;
  showsHeat?: boolean;
}

const placeholder = "assets/images/common/placeholder/live_card_placeholder.png";

/** The picture of a live room, with how far it is and how many watch. */
export const LiveCover = ({ room, showsHeat = true }: LiveCoverProps) => (
  <span className={styles.cover}>
    <AppImage src={room.image.trim()} placeholder={placeholder} width="100%" height="100%" fit="cover" />
    <LiveState room={room} />
    {showsHeat && !!room.hot && (
      <span className={styles.heat}>
        <AppImage src="assets/images/home/home_live_hot.png" width={10} className={styles.flame} />
        {formatCountWan(room.hot)}
      </span>
    )}
  </span>
);

/** 直播中, or when it begins. */
const LiveState = ({ room: { status, startTime } }: { room: LiveInfoModel }) =>
  status === onAir ? (
    <span className={styles.on_air}>
      <AppImage src="assets/images/expert/expert_home_living.gif" width={10} />
      直播中
    </span>
  ) : (
    <span className={styles.start}>{formatDateTodayTomorrow(startTime)} 开播</span>
  );

/** Stands before the title of a room that costs something. */
export const PaidMark = () => <AppImage src="assets/images/live/live_fufei.png" width={26} height={14} />;
