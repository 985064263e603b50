import { setAppointment, useBooking } from "../../account/follow/appointments.ts";
import { useBusy } from "../../kit/use_busy.ts";
import { Spinner } from "../../ui/controls/spinner.tsx";
import styles from "./subscribe_toggle_button.module.css";

interface SubscribeToggleButtonProps {
  roomId: number;
  /** What the record says: 1 when the user is told as soon as it begins. */
  recorded: number;
  /** What it is about, for those who can't see the row around it. */
  subject: string;
  /** On a light ground: once booked it is only a line. */
  isOutlined?: boolean;
}

/** Books an announced live room, or ends that. */
export function SubscribeToggleButton({ roomId, recorded, subject, isOutlined }: SubscribeToggleButtonProps) {
  const isBooked = useBooking(roomId, recorded);
  const [isBusy, run] = useBusy();
  const label = isBooked ? "已预约" : "预约";
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={`${label}${subject}`}
      disabled={isBusy}
      onClick={(tap) => {
        tap.stopPropagation(); // it stands on cards that open the room
        void run(() => setAppointment([roomId], !isBooked));
      }}
    >
      <span className={styles.box} data-look={!isBooked ? "open" : isOutlined ? "line" : "dark"}>
        {isBusy ? <Spinner size={10} thickness={1.4} /> : label}
      </span>
    </button>
  );
}
