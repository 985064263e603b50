/*
 * Draws a card with start time, title and booking button for the first of `live.nextRooms`. It
 * doesn't subscribe to `live` itself, so it shows a changed list only when its parent draws it
 * again.
 */
import { formatDateTodayTomorrow } from "../../ui/format/date_text.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import styles from "./next_live_preview_card.module.css";
import { SubscribeToggleButton } from "./subscribe_toggle_button.tsx";

/** The host's next broadcast, for those who have seen this one to its end. */
export function NextLivePreviewCard({ live }: { live: LivePageController }) {
  // The list's order decides which broadcast is next; an empty list leaves `next` undefined and
  // the card away.
  const [next] = live.nextRooms;
  if (!next) return null;
  const { roomId, roomTitle, startTime, appointment } = next;
  return (
    <section className={styles.card} aria-label="下一场直播预告">
      <div className={styles.head}>
        <span className={styles.texts}>
          下一场直播预告
          <span className={styles.start}>{formatDateTodayTomorrow(startTime)} 开播</span>
        </span>
        <SubscribeToggleButton roomId={roomId} recorded={appointment} subject={roomTitle} />
      </div>
      <p className={styles.title}>{roomTitle}</p>
    </section>
  );
}
