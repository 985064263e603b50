/*
 * Shows the hosts of `relatedRooms` as a row of avatars, and nothing when there are none. A tap
 * leaves the change of room to `live`; as the picture is all one sees, each button names its host
 * in its label.
 */
import { useView } from "../../kit/use_controller.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import styles from "./live_room_item_strip.module.css";

/** Other rooms that are on air, by their hosts. */
export function LiveRoomItemStrip({ live }: { live: LivePageController }) {
  const { relatedRooms } = useView(live);
  if (relatedRooms.length === 0) return null;
  return (
    <nav className={styles.strip} aria-label="其他直播间">
      {relatedRooms.map((room) => (
        <button
          key={room.liveId}
          type="button"
          aria-label={`${room.expertName}的直播间`}
          onClick={() => live.openRelatedRoom(room)}
        >
          <ExpertAvatarImage src={room.expertLogo} diameter={24} />
        </button>
      ))}
    </nav>
  );
}
