/*
 * Names the current or the next broadcast on a small button, and draws nothing when there is no
 * label. A tap goes through login and a fresh load of the announcements before the sheet opens
 * with the rooms known by then.
 */
import type { LiveAppointmentRoomModel } from "../../account/follow/appointments.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { useBusy } from "../../kit/use_busy.ts";
import { ScrollingTickerText } from "../../ui/controls/marquee_text.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { openAppointmentSheet } from "./appointment_sheet.tsx";
import styles from "./live_schedule_card.module.css";

/** Which broadcast of the host comes next; a tap leads to all that can be booked. */
export function LiveScheduleCard({ live }: { live: LivePageController }) {
  const [isBusy, run] = useBusy();
  const label = labelOf(live.nextRooms, live.roomId);
  if (label === "") return null;
  const open = async () => {
    // Marked before the first wait: login and loading take time, and a user who has gone elsewhere
    // meanwhile gets neither sheet nor toast.
    const isStillHere = AppRouter.markPlace();
    if (!(await Session.ensureLoggedIn())) return;
    await live.announced.load();
    if (!isStillHere()) return;
    // Read again after the load, as the list the label was made from may have changed or run
    // empty.
    const rooms = live.nextRooms;
    if (rooms.length === 0) showToastMessage("暂无可预约的直播间");
    else void openAppointmentSheet(rooms);
  };
  return (
    <button type="button" className={styles.card} disabled={isBusy} onClick={() => run(open)}>
      <AppImage src="assets/images/live/live_subscribe_tv_white.png" width={14} />
      <ScrollingTickerText text={label} className={styles.text} />
    </button>
  );
}

/**
 * The current room wins wherever it stands in the list. With rooms 5 "A" and 8 "B", room 8 gives
 * "本场直播 B" and room 3 gives "下一场直播 A". An empty list gives "", which hides the card.
 */
export function labelOf(rooms: readonly LiveAppointmentRoomModel[], roomId: number): string {
  const current = rooms.find((room) => room.roomId === roomId);
  if (current) return `本场直播 ${current.roomTitle}`;
  const next = rooms[0]?.roomTitle ?? "";
  return next && `下一场直播 ${next}`;
}
