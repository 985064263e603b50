/*
 * Shows the announced live rooms of an expert as cards to swipe through, with dots below when
 * there are several. The strip owns the paging, keyed by room id, and each card handles its own
 * booking. Opening a room is left to the caller, who receives the id.
 */
import {
  type LiveAppointmentRoomModel,
  setAppointment,
  useBooking,
} from "../../account/follow/appointments.ts";
import { useBusy } from "../../kit/use_busy.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { PageDots } from "../../ui/controls/page_dots.tsx";
import { formatDateTodayTomorrow } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { useKeyedTabs } from "../../ui/tabs/keyed_tabs.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import styles from "./live_notice_cards.module.css";

interface LiveNoticeCardsProps {
  rooms: readonly LiveAppointmentRoomModel[];
  /**
   * Gets the id of the tapped room; the strip binds it, so that a card need not pass anything.
   */
  onOpen: (roomId: number) => void;
}

/**
 * Kept outside the component so that each render hands over the same object.
 */
const dots = { size: 3, activeWidth: 8, colour: "#dddddd", activeColour: "var(--brand)", spacing: 2 };

/** The expert's announced live rooms, one beside the other. */
export function LiveNoticeCards({ rooms, onOpen }: LiveNoticeCardsProps) {
  // The ids are in the order of the cards below, which ties each tab to its card.
  const pages = useKeyedTabs(rooms.map(({ roomId }) => roomId));
  // Redraws the strip when the page changes, or the dots would stand still. Like the hook above it
  // has to come before the return for an empty list, since the number of rooms can change between
  // renders.
  const index = useEmitter(pages.changes, () => pages.index);
  if (rooms.length === 0) return null;
  return (
    <section className={styles.strip} aria-label="直播预告">
      <TabPages controller={pages} keep="neighbours">
        {rooms.map((room) => (
          <LiveNoticeCard key={room.roomId} room={room} onOpen={() => onOpen(room.roomId)} />
        ))}
      </TabPages>
      {rooms.length > 1 && (
        <div className={styles.dots}>
          <PageDots count={rooms.length} index={index} style={dots} duration={200} />
        </div>
      )}
    </section>
  );
}

/**
 * The button that opens the room is a sibling of the one that books it and not its parent, because
 * HTML does not allow a button inside another.
 */
function LiveNoticeCard({ room, onOpen }: { room: LiveAppointmentRoomModel; onOpen: () => void }) {
  // While a request runs the booking button is disabled and shows a spinner in place of either
  // label, so a second tap cannot send the opposite request.
  const [isBusy, run] = useBusy();
  const isBooked = useBooking(room.roomId, room.appointment);
  // Asks for the opposite of what is shown: a booked room is sent with false, any other with true.
  // The call takes a list of ids, hence the array around the one.
  const toggle = () => run(() => setAppointment([room.roomId], !isBooked));
  return (
    <div className={styles.card}>
      <button type="button" className={styles.tap} aria-label={room.roomTitle} onClick={onOpen} />
      <AppImage src="assets/images/expert/expert_live_notice2.png" width={36} />
      <div className={styles.texts}>
        <span className={styles.when}>
          直播预告<b>{formatDateTodayTomorrow(room.startTime)} 开播</b>
        </span>
        <span className={styles.title}>{room.roomTitle}</span>
      </div>
      <button
        type="button"
        className={styles.book}
        data-booked={isBooked}
        disabled={isBusy}
        aria-busy={isBusy}
        onClick={toggle}
      >
        {isBusy ? <i className={styles.spinner} /> : isBooked ? "已预约" : "立即预约"}
      </button>
    </div>
  );
}
