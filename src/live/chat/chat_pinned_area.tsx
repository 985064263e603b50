/*
 * Stacks the host's banner, the mentions and the card for the next broadcast below the chat. Each
 * part follows its own source, so a new tip redraws the banner without the rest.
 */
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { useRoomScreen } from "../room/room_screen.ts";
import styles from "./chat_pinned_area.module.css";
import { LiveNextAppointmentCard } from "./live_next_appointment_card.tsx";
import { openRoomMessages } from "./live_room_messages_sheet.tsx";
import { MentionBox } from "./mention_box.tsx";

/** What the host has pinned, what was said to this user, and the next broadcast. */
export function ChatPinnedArea({ live }: { live: LivePageController }) {
  // Follows `live`, as the next room may become known or change later. The card is keyed by room
  // id because it decides on mounting whether it is open: another room needs a card of its own.
  const [next] = useView(live).nextRooms;
  return (
    <div className={styles.area}>
      <RoomTipBanner live={live} />
      <MentionBox messages={live.messages} />
      {next && <LiveNextAppointmentCard key={next.roomId} room={next} />}
    </div>
  );
}

function RoomTipBanner({ live }: { live: LivePageController }) {
  const roomTips = useView(live.tips);
  const { turnUpright } = useRoomScreen();
  if (roomTips.banner === "") return null;
  // The screen is turned first and waited for, so the sheet opens only in the upright layout.
  const open = async () => {
    await turnUpright();
    await openRoomMessages(roomTips, live.detail.title);
  };
  return (
    <div className={styles.banner}>
      <button type="button" className={styles.text} onClick={open}>
        {roomTips.banner}
      </button>
      <button
        type="button"
        className={styles.close}
        aria-label="关闭提示"
        onClick={() => roomTips.closeBanner()}
      >
        <AppImage src="assets/images/live/live_close.png" width={10} />
      </button>
    </div>
  );
}
