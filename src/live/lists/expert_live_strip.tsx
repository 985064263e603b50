import type { ReactNode } from "react";
import { openLiveChannel, openLiveRoom } from "../../pages/live_pages.ts";
import { formatDayLabel } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { type LiveInfoModel, onAir } from "../room/live_room_api.ts";
import styles from "./expert_live_strip.module.css";
import { LiveRoomListItem, LiveTitleCard } from "./live_room_list_card.tsx";

interface LiveStripProps {
  title: string;
  /** How many stand side by side on the screen. */
  columns: number;
  gap: number;
  children: ReactNode;
}

/** Live rooms to be moved sideways. */
const LiveStrip = ({ title, columns, gap, children }: LiveStripProps) => (
  <section aria-label={title}>
    <header className={styles.header}>
      <b>{title}</b>
      <button type="button" onClick={openLiveChannel}>
        更多
        <AppImage src="assets/images/home/home_expert_arrow.png" width={16} />
      </button>
    </header>
    <div
      className={styles.rooms}
      style={{ gap, gridAutoColumns: `min((100% - ${(columns - 1) * gap}px) / ${columns}, 500px)` }}
    >
      {children}
    </div>
  </section>
);

/** The live rooms of a sport. */
export const ExpertLiveStrip = ({ rooms }: { rooms: readonly LiveInfoModel[] }) => (
  <LiveStrip title="专家直播" columns={2} gap={9}>
    {rooms.map((room) => (
      <LiveTitleCard key={room.liveId} room={room} onTap={openLiveRoom} />
    ))}
  </LiveStrip>
);

interface HomeLiveSectionViewProps extends Omit<LiveStripProps, "children"> {
  rooms: readonly LiveInfoModel[];
}

/** Those that the editors put forward, with who is live in them. */
export const HomeLiveSectionView = ({ rooms, ...strip }: HomeLiveSectionViewProps) => (
  <LiveStrip {...strip}>
    {rooms.map((room) => (
      <LiveRoomListItem key={room.liveId} room={room} onTap={openLiveRoom} />
    ))}
    {rooms.length === 1 && <LiveRoomListItem room={null} onTap={openLiveRoom} />}
  </LiveStrip>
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
