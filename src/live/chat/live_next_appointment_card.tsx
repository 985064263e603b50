/*
 * Offers a booking for one room, and closes by the cross or shortly after the room is booked.
 * Closing is remembered per room in `dismissedRooms`, outside the component, so a card mounted
 * again for that room stays shut.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { type LiveAppointmentRoomModel, useBooking } from "../../account/follow/appointments.ts";
import { formatDateTodayTomorrow } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { SubscribeToggleButton } from "../appointments/subscribe_toggle_button.tsx";
import styles from "./live_next_appointment_card.module.css";

/**
 * Leaves time to see the button change to booked.
 */
const shownAfterBookingMs = 2_000;

/** The rooms for which the card has been closed, or was of use, since the app was started. */
const dismissedRooms = new Set<number>();

/** Offers to tell the user when the host is on air again. */
export function LiveNextAppointmentCard({ room }: { room: LiveAppointmentRoomModel }) {
  const { roomId, roomTitle, startTime, appointment } = room;
  const isBooked = useBooking(roomId, appointment);
  // Taken only on mounting: a room booked by then gets no card, while one booked later keeps it
  // until the timer ends.
  const [isOpen, setOpen] = useState(!isBooked && !dismissedRooms.has(roomId));
  const dismiss = () => {
    dismissedRooms.add(roomId);
    setOpen(false);
  };
  // Lets the timer call the latest `dismiss` without making it a dependency, which would restart
  // the two seconds at every drawing.
  const onBooked = useEffectEvent(dismiss);
  // A booking cancelled within the two seconds clears the timer, and the card stays. The timer
  // also runs for a room already booked on mounting, so ending that booking later doesn't bring
  // the card up.
  useEffect(() => {
    if (!isBooked) return;
    const closing = setTimeout(() => onBooked(), shownAfterBookingMs);
    return () => clearTimeout(closing);
  }, [isBooked]);
  if (!isOpen) return null;
  return (
    <div className={styles.card}>
      <AppImage src="assets/images/live/live_subscribe_tv.png" width={20} />
      <div className={styles.texts}>
        <b>{roomTitle}</b>
        <span>{formatDateTodayTomorrow(startTime)} 开播</span>
      </div>
      <SubscribeToggleButton roomId={roomId} recorded={appointment} subject={roomTitle} isOutlined />
      <button type="button" className={styles.close} aria-label="关闭预约" onClick={dismiss}>
        <span>
          <AppImage src="assets/images/live/live_close.png" width={10} />
        </span>
      </button>
    </div>
  );
}
