import { openLiveChannel, openLiveRoom } from "../../pages/live_pages.ts";
import { formatDayLabel } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { type LiveInfoModel, onAir } from "../room/live_room_api.ts";
import styles from "./expert_live_strip.module.css";
import { LiveRoomListItem } from "./live_room_list_card.tsx";

interface ExpertLiveStripProps {
  rooms: readonly LiveInfoModel[];
  title?: string;
  /** How many stand side by side on the screen. */
  columns?: number;
  gap?: number;
}

/** Live rooms to be moved sideways. */
export const ExpertLiveStrip = ({
  rooms,
  title = "专家直播",
  columns = 2,
  gap = 9,
}: ExpertLiveStripProps) => (
  <section aria-label={title}>
    <header className={styles.header}>
      <b>{title}</b>
      <button type="button" onClick={() => openLiveChannel()}>
        更多
        <AppImage src="assets/images/home/home_expert_arrow.png" width={16} />
      </button>
    </header>
    <div
      className={styles.rooms}
      style={{ gap, gridAutoColumns: `min((100% - ${(columns - 1) * gap}px) / ${columns}, 500px)` }}
    >
      {rooms.map((room) => (
        <LiveRoomListItem key={room.liveId} room={room} onTap={openLiveRoom} />
      ))}
      {rooms.length === 1 && <LiveRoomListItem room={null} onTap={openLiveRoom} />}
    </div>
  </section>
);

/** A single room, in one line. */
export const OneLiveRoomEntry = ({ room, onTap }: { room: LiveInfoModel; onTap: () => void }) => {
  const isOnAir = room.status === onAir;
  return (
    <button type="button" className={styles.entry} onClick={onTap}>
      <AppImage
        src={isOnAir ? "assets/images/common/live_gif.gif" : "assets/images/live/user_home_live_icon.png"}
        width={15}
      />
      <span>
        {isOnAir ? `${room.expertName}正在直播` : `${room.expertName} ${startLabel(room.startTime)}`}
      </span>
      <AppImage src="assets/images/common/arrow/arrow_right.png" width={16} />
    </button>
  );
};

function startLabel(startTime: string): string {
  const label = formatDayLabel(startTime);
  return label === "" ? "即将直播" : `${label}开播`;
}
