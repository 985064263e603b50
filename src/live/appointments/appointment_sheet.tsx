/*
 * Shows announced rooms in a dialog, each row with its own booking button, and below two or more
 * rows one button for the whole list. The rooms are handed in once and the sheet doesn't load them
 * again, so the shared button works out its state from `bookedRooms` together with what each room
 * recorded.
 */
import {
  bookedRooms,
  type LiveAppointmentRoomModel,
  setAppointment,
} from "../../account/follow/appointments.ts";
import { useBusy } from "../../kit/use_busy.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { formatDateTodayTomorrow } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import styles from "./appointment_sheet.module.css";
import { SubscribeToggleButton } from "./subscribe_toggle_button.tsx";

type Rooms = readonly LiveAppointmentRoomModel[];

/** Lets the user book an expert's next broadcasts, one by one or all at once. */
export const openAppointmentSheet = (rooms: Rooms) =>
  showAppGeneralDialog(<SubscribeLiveSheet rooms={rooms} />, { label: "直播预告" });

const SubscribeLiveSheet = ({ rooms }: { rooms: Rooms }) => (
  <div className={styles.sheet}>
    <h2 className={styles.title}>
      <AppImage src="assets/images/live/live_subscribe_tv.png" width={20} />
      直播预告
    </h2>
    <ul className={styles.rooms}>
      {rooms.map(({ roomId, roomTitle, startTime, appointment }) => (
        <li key={roomId} className={styles.room}>
          <span className={styles.texts}>
            <span className={styles.name}>{roomTitle}</span>
            <span className={styles.start}>{formatDateTodayTomorrow(startTime)} 开播</span>
          </span>
          <SubscribeToggleButton roomId={roomId} recorded={appointment} subject={roomTitle} isOutlined />
        </li>
      ))}
    </ul>
    {rooms.length > 1 && <AllAtOnce rooms={rooms} />}
  </div>
);

function AllAtOnce({ rooms }: { rooms: Rooms }) {
  const [isBusy, run] = useBusy();
  // Worked out anew at each call, so a tap acts on the bookings of that moment. `appointment` is a
  // number, and only 1 counts as booked.
  const unbooked = () =>
    rooms.filter(({ roomId, appointment }) => !bookedRooms.has(roomId, appointment === 1));
  // Booking the last open row by its own button turns this one to cancelling too, as it listens to
  // `bookedRooms.changes`.
  const areBooked = useEmitter(bookedRooms.changes, () => unbooked().length === 0);
  // With three rooms of which one is booked, only the other two ids are sent, with true. Once all
  // three are booked, all three are sent, with false.
  const toggle = () =>
    setAppointment(
      (areBooked ? rooms : unbooked()).map(({ roomId }) => roomId),
      !areBooked,
    );
  return (
    <button
      type="button"
      className={styles.all}
      data-booked={areBooked}
      disabled={isBusy}
      onClick={() => run(toggle)}
    >
      {areBooked ? "一键取消" : "一键预约"}
    </button>
  );
}
