import { Controller } from "../../kit/controller.ts";
import { useController } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { useKeptCurrent } from "../../ui/use_kept_current.ts";
import { LiveApi, type LiveInfoModel } from "../room/live_room_api.ts";
import styles from "./all_appointments_page.module.css";
import { LiveRoomListItem } from "./live_room_list_card.tsx";
import { openListedRoom } from "./open_listed_room.ts";

class AppointmentsController extends Controller {
  readonly rooms = this.own(
    new LoadedForUser<readonly LiveInfoModel[]>(
      () => LiveApi.fetchBookedRooms(),
      () => this.notify(),
    ),
  );
  readonly current = this.own(new KeptCurrent(() => this.rooms.load()));

  override onInit(): void {
    void this.rooms.load();
  }
}

/** 全部预约. A room that isn't wanted any more stays until one comes back: it can be booked again. */
export function AllAppointmentsPage() {
  const { rooms, current } = useController(AppointmentsController, () => new AppointmentsController());
  const part = useKeptCurrent(current);
  return (
    <PlainPage title="全部预约" scrolls={false}>
      <div ref={part} className={styles.page}>
        <LoadedView of={rooms}>
          {(booked) => (
            <div className={styles.rooms}>
              {booked.map((room) => (
                <LiveRoomListItem key={room.liveId} room={room} onTap={openListedRoom} />
              ))}
            </div>
          )}
        </LoadedView>
      </div>
    </PlainPage>
  );
}
