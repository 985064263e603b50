/*
 * Draws a card for each room that the match's controller lists under `liveRooms`, and opens a room
 * at a tap on its card. The list is already narrowed to this match and sport there, so nothing is
 * filtered here.
 */
import { useView } from "../../../kit/use_controller.tsx";
import { openListedRoom } from "../../../live/lists/open_listed_room.ts";
import { type LiveInfoModel, onAir } from "../../../live/room/live_room_api.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { LivingIcon } from "../../../ui/images/living_icon.tsx";
import { ExpertAvatarImage } from "../../../ui/images/logo_images.tsx";
import type { MatchDetailController } from "../match_detail_controller.ts";
import styles from "./match_live_rooms.module.css";

/** The rooms in which experts comment on the match, side by side. Without one it takes no room. */
export function MatchLiveRoomListView({ match }: { match: MatchDetailController }) {
  // The controller notifies this id from the callback of its room list, so the strip follows rooms
  // that come and go.
  const { liveRooms } = useView(match, "match_live_room");
  if (liveRooms.length === 0) return null;
  return (
    <div className={styles.strip}>
      {liveRooms.map((room) => (
        <RoomCard key={room.liveId} room={room} />
      ))}
    </div>
  );
}

function RoomCard({ room }: { room: LiveInfoModel }) {
  // The heat is drawn as it comes, a 0 included; the living icon depends on `status` alone.
  const { liveId, expertId, expertLogo, expertName, title, hot, status } = room;
  const open = () => openListedRoom({ liveId, expertId, fromMatch: 1 });
  return (
    <button type="button" className={styles.card} onClick={open}>
      <span className={styles.title}>
        {status === onAir && <LivingIcon src="assets/images/common/live_gif.gif" width={14} alt="直播中" />}
        <span>{title}</span>
      </span>
      <span className={styles.expert}>
        <ExpertAvatarImage src={expertLogo} diameter={14} />
        <span className={styles.name}>{expertName}</span>
        <AppImage src="assets/images/home/home_live_hot.png" width={11} height={10} alt="热度" />
        {hot}
      </span>
    </button>
  );
}
