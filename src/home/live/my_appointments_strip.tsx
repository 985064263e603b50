/*
 * Shows the booked rooms as pages to swipe through, one room per page, under a header that counts
 * those on air and leads to the full list. A tab controller keyed by room id holds the current
 * page; the pages move it, and the dots below follow it. The card doesn't hide itself for an empty
 * list: header and frame are drawn all the same.
 */
import { useEmitter } from "../../kit/use_emitter.ts";
import { LiveCover, PaidMark } from "../../live/lists/live_cover.tsx";
import { type LiveInfoModel, onAir } from "../../live/room/live_room_api.ts";
import { openAppointments, openLiveRoom } from "../../pages/live_pages.ts";
import { PageDots } from "../../ui/controls/page_dots.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { useKeyedTabs } from "../../ui/tabs/keyed_tabs.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import styles from "./my_appointments_strip.module.css";

const dots = { size: 4, activeWidth: 10, colour: "#dddddd", activeColour: "var(--brand)", spacing: 2 };

/** The rooms that the user has booked. */
export function MyAppointmentsStrip({ rooms }: { rooms: readonly LiveInfoModel[] }) {
  const { length } = rooms;
  // These keys have to match the pages below in value and order, which holds because both are made
  // from the same list.
  const pages = useKeyedTabs(rooms.map(({ liveId }) => liveId));
  // Subscribes to the controller, so that a swipe draws the strip again and the dots move along.
  const index = useEmitter(pages.changes, () => pages.index);
  // Counted over all booked rooms, not just the visible page. At 0 the header leaves the note out.
  const living = rooms.filter(({ status }) => status === onAir).length;
  // A single room needs no dots, but their container stays in place. The paid mark depends on the
  // price alone: it shows for a price above 0.
  return (
    <section className={styles.card} aria-label="我的预约">
      <header className={styles.header}>
        <b>我的预约</b>
        {living > 0 && (
          <span className={styles.living}>
            <em>{living}</em>人正在直播
            <AppImage src="assets/images/live/grey_live_gif.gif" width={12} />
          </span>
        )}
        <button type="button" onClick={() => openAppointments()}>
          查看全部
          <AppImage src="assets/images/common/arrow/data_arrow_right.png" width={10} />
        </button>
      </header>
      <div className={styles.pages}>
        <TabPages controller={pages} keep="neighbours">
          {rooms.map((room) => (
            <button
              key={room.liveId}
              type="button"
              className={styles.room}
              onClick={() => openLiveRoom(room)}
            >
              <span className={styles.cover}>
                <LiveCover room={room} showsHeat={false} />
              </span>
              <span className={styles.texts}>
                <span className={styles.title}>{room.title}</span>
                <span className={styles.expert}>
                  {room.price > 0 && <PaidMark />}
                  <ExpertAvatarImage src={room.expertLogo} diameter={16} />
                  <span>{room.expertName}</span>
                </span>
              </span>
            </button>
          ))}
        </TabPages>
      </div>
      <div className={styles.dots}>
        {length > 1 && <PageDots count={length} index={index} style={dots} duration={300} />}
      </div>
    </section>
  );
}
