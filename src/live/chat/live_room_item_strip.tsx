import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { openLiveRoom } from "../player/open_live_room.ts";
import type { LiveInfoModel } from "../room/live_room_api.ts";
import styles from "./live_room_item_strip.module.css";

/** Other rooms that are on air, by their hosts. */
export function LiveRoomItemStrip({ rooms }: { rooms: readonly LiveInfoModel[] }) {
  if (rooms.length === 0) return null;
  return (
    <nav className={styles.strip} aria-label="其他直播间">
      {rooms.map(({ liveId, expertId, expertName, expertLogo }) => (
        <button
          key={liveId}
          type="button"
          aria-label={`${expertName}的直播间`}
          onClick={() => openLiveRoom({ liveId, expertId })}
        >
          <ExpertAvatarImage src={expertLogo} diameter={24} />
        </button>
      ))}
    </nav>
  );
}
