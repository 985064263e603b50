import type { CSSProperties } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { useDialogTitleId } from "../../ui/overlay/overlay.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import type { LiveInfoModel } from "../room/live_room_api.ts";
import { LiveCover, PaidMark } from "./live_cover.tsx";
import styles from "./related_rooms.module.css";

interface RelatedRoomsProps {
  rooms: readonly LiveInfoModel[];
  /** Once the sheet has gone. */
  onOpen: (room: LiveInfoModel) => void;
}

/** At the edge of a room's page: leads to other rooms. */
export const RelatedLiveTab = (props: RelatedRoomsProps) => (
  <button type="button" className={styles.tab} onClick={() => showRelatedRooms(props)}>
    <AppImage src="assets/images/common/arrow/arrow_down.png" width={12} />
    相关直播
  </button>
);

/** Lets the user choose one of several live rooms. */
export async function showRelatedRooms({ rooms, onOpen }: RelatedRoomsProps): Promise<void> {
  const chosen = await showAppGeneralDialog<LiveInfoModel>(<ExpertLiveRoomList rooms={rooms} />, {
    barrierColour: "transparent",
  });
  if (chosen) onOpen(chosen);
}

function ExpertLiveRoomList({ rooms }: Pick<RelatedRoomsProps, "rooms">) {
  const route = useRoute();
  const titleId = useDialogTitleId();
  return (
    <div className={styles.sheet}>
      <header className={styles.header}>
        <AppImage src="assets/images/live/live_subscribe_tv.png" width={18} />
        <h2 id={titleId}>相关直播</h2>
      </header>
      {rooms.length === 0 && <PageEmptyView text="暂无直播" />}
      <div className={styles.rooms} style={{ "--count": Math.min(rooms.length, 3) } as CSSProperties}>
        {rooms.map((room) => (
          <button key={room.liveId} type="button" className={styles.room} onClick={() => route.close(room)}>
            <LiveCover room={room} />
            <span className={styles.title}>
              {room.price > 0 && <PaidMark />}
              <span>{room.title}</span>
            </span>
          </button>
        ))}
      </div>
    </div>
  );
}
