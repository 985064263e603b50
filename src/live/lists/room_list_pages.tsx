import { Controller } from "../../kit/controller.ts";
import { useController } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { useKeptCurrent } from "../../ui/use_kept_current.ts";
import { LiveApi } from "../room/live_room_api.ts";
import { LiveRoomListItem } from "./live_room_list_card.tsx";
import { openListedRoom } from "./open_listed_room.ts";
import styles from "./room_list_pages.module.css";

type FetchRooms = typeof LiveApi.fetchBookedRooms;

class RoomListController extends Controller {
  readonly rooms = this.own(
    new LoadedForUser(
      () => this.fetch(),
      () => this.notify(),
    ),
  );
  readonly current = this.own(new KeptCurrent(() => this.rooms.load()));

  constructor(private readonly fetch: FetchRooms) {
    super();
  }

  override onInit(): void {
    void this.rooms.load();
  }
}

function LiveRoomListPage({ title, fetch }: { title: string; fetch: FetchRooms }) {
  const { rooms, current } = useController(RoomListController, () => new RoomListController(fetch));
  const part = useKeptCurrent(current);
  return (
    <PlainPage title={title} scrolls={false}>
      <div ref={part} className={styles.page}>
        <LoadedView of={rooms}>
          {(listed) => (
            <div className={styles.rooms}>
              {listed.map((room) => (
                <LiveRoomListItem key={room.liveId} room={room} onTap={openListedRoom} />
              ))}
            </div>
          )}
        </LoadedView>
      </div>
    </PlainPage>
  );
}

/** A room that isn't wanted any more stays until one comes back: it can be booked again. */
export const AllAppointmentsPage = () => (
  <LiveRoomListPage title="全部预约" fetch={LiveApi.fetchBookedRooms} />
);

/** No page of the app leads here yet. */
export const PaidLiveRoomsPage = () => <LiveRoomListPage title="付费直播间" fetch={LiveApi.fetchPaidRooms} />;
