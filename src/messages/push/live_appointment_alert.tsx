/*
 * Shows a dialog with a page for each live room that has begun, and leads into the one that is
 * tapped. A shared controller holds the rooms, so that more can be added while it is open. The
 * dialog watches the page stack and closes itself once the user is in all of its rooms. Only one
 * alert is meant to exist, found by its route name.
 */
import { type UIEvent, useEffect } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { isLiveRoomPath } from "../../core/navigation/live_room_path.ts";
import { Controller } from "../../kit/controller.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController } from "../../kit/use_controller.tsx";
import type { LiveRoomDetailModel } from "../../live/room/live_room_api.ts";
import { openLiveChannel, openLiveRoom } from "../../pages/live_pages.ts";
import { PageDots } from "../../ui/controls/page_dots.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppDialog } from "../../ui/overlay/app_overlays.tsx";
import styles from "./live_appointment_alert.module.css";

/** There while the alert is open, for the rooms that begin meanwhile. */
export class LiveAppointmentAlertController extends Controller {
  index = 0;

  constructor(public rooms: readonly LiveRoomDetailModel[]) {
    super();
  }

  add(room: LiveRoomDetailModel): void {
    if (this.rooms.some(({ liveId }) => liveId === room.liveId)) return;
    // A new array rather than a push: the dialog's effect depends on `rooms` and would otherwise
    // go on judging by the old list.
    this.rooms = [...this.rooms, room];
    this.notify();
  }

  select(index: number): void {
    // Scrolling reports far more often than the page changes, so the dialog is only drawn again
    // for a new index.
    if (index === this.index) return;
    this.index = index;
    this.notify();
  }
}

const dialogName = "live_appointment_alert";

/** Takes the place of one that lies below a page. */
export function showLiveAppointmentAlert(rooms: readonly LiveRoomDetailModel[]): void {
  // Closed first, so that two dialogs never share the name by which this line finds them. The old
  // rooms are shown again only if they are in `rooms`.
  AppRouter.stack.routes.find(({ name }) => name === dialogName)?.close();
  void showAppDialog(<LiveAppointmentDialog begun={rooms} />, {
    name: dialogName,
    label: "直播已开播",
    standsAlone: true,
  });
}

/**
 * False when a page covers the alert, even though it is still in the stack.
 */
export const isAlertOnTop = (): boolean => AppRouter.stack.top?.name === dialogName;

/**
 * Looks at the whole stack, so a room that lies below other pages counts too. The arguments are
 * read only for routes that are live rooms, as the cast relies on that.
 */
export const isInRoom = (roomId: number): boolean =>
  AppRouter.stack.routes.some(
    ({ name, arguments: args }) => isLiveRoomPath(name) && (args as { liveId?: number }).liveId === roomId,
  );

const dots = { size: 6, activeWidth: 6, spacing: 3, colour: "#dddddd", activeColour: "var(--brand)" };

/** The rooms that have begun, one page for each. */
function LiveAppointmentDialog({ begun }: { begun: readonly LiveRoomDetailModel[] }) {
  const { close } = useRoute();
  const make = () => new LiveAppointmentAlertController(begun);
  // `begun` only fills the controller when it is made; later rooms come in through `add`, which
  // reaches it because it is shared.
  const controller = useController(LiveAppointmentAlertController, make, { isShared: true });
  const { rooms, index } = controller;
  // With rooms 2 and 3, entering 2 leaves the alert open for 3. Each new list replaces the
  // listener, and the clean-up removes the one that knew the old list.
  useEffect(() => {
    // A link may lead him there meanwhile.
    const following = AppRouter.stack.changes.on(
      () => rooms.every(({ liveId }) => isInRoom(liveId)) && close(),
    );
    return () => following.dispose();
  }, [rooms, close]);
  // The nearest page wins: at a width of 300, 140 scrolled gives 0 and 160 gives 1.
  const follow = ({ currentTarget: { scrollLeft, clientWidth } }: UIEvent<HTMLDivElement>) =>
    controller.select(Math.round(scrollLeft / clientWidth));
  const enter = async ({ liveId, expertId }: LiveRoomDetailModel) => {
    // The order matters: the alert goes first, then the channel is opened, and the room comes last
    // so that it lies on top.
    close();
    await openLiveChannel(); // where the room's page then leads back to
    await openLiveRoom({ liveId, expertId });
  };
  return (
    <div className={styles.dialog}>
      <div className={styles.card}>
        <div className={styles.pages} onScroll={follow}>
          {rooms.map((room) => (
            <section key={room.liveId} className={styles.page}>
              <AppImage src={room.image} width="100%" height={129} radius={8} />
              <p className={styles.title}>{room.title}</p>
              <p className={styles.text}>您预约的{room.expertName}直播已开播</p>
              <button type="button" className={styles.enter} onClick={() => enter(room)}>
                立即前往
              </button>
            </section>
          ))}
        </div>
        <div className={styles.dots}>
          {rooms.length > 1 && <PageDots count={rooms.length} index={index} style={dots} />}
        </div>
      </div>
      <button type="button" aria-label="关闭" onClick={() => close()}>
        <AppImage src="assets/images/common/close_white.png" width={24} />
      </button>
    </div>
  );
}
