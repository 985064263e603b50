import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { useLoaded } from "../../ui/page_states/use_loaded.ts";
import { LiveApi } from "../room/live_room_api.ts";
import { LiveRoomListItem } from "./live_room_list_card.tsx";
import { openListedRoom } from "./open_listed_room.ts";
import styles from "./room_list_pages.module.css";

type FetchRooms = typeof LiveApi.fetchBookedRooms;

function LiveRoomListPage({ title, fetch }: { title: string; fetch: FetchRooms }) {
  const rooms = useLoaded(fetch, LoadedForUser);
  return (
    <PlainPage title={title} scrolls={false}>
      <CurrentPart of={[rooms]}>
        <LoadedView of={rooms}>
          {(listed) => (
            <div className={styles.rooms}>
              {listed.map((room) => (
                <LiveRoomListItem key={room.liveId} room={room} onTap={openListedRoom} />
              ))}
            </div>
          )}
        </LoadedView>
      </CurrentPart>
    </PlainPage>
  );
}

/** A room that isn't wanted any more stays until one comes back: it can be booked again. */
export const AllAppointmentsPage = () => (
  <LiveRoomListPage title="全部预约" fetch={LiveApi.fetchBookedRooms} />
);

/** No page of the app leads here yet. */
export const PaidLiveRoomsPage = () => <LiveRoomListPage title="付费直播间" fetch={LiveApi.fetchPaidRooms} />;
