/*
 * Watches for booked live rooms going on air and tells the users who booked them. A sweep over
 * users and their bookings runs at once and then every three seconds, and the demo control can put
 * rooms on air without waiting for it. Both ways end in tellOfStart, which marks the room as told
 * for that user, and the sweep skips rooms so marked.
 */
import type { Backend } from "../backend.ts";
import type { User } from "../users.ts";
import { onAir, type Room } from "../world/rooms.ts";
import { appointmentsOf } from "./live_rooms.ts";
import { pushTo } from "./push_notifications.ts";
import { liveStart, tell } from "./user_messages.ts";

const lookMs = 3_000;

/** Whoever has booked a live room hears when it begins: by a notice on the phone, and by a message in the app. */
export function liveStarts(backend: Backend): void {
  const { rooms } = backend.world;
  const look = () => {
    for (const user of backend.users.records.users) {
      const { rooms: booked, told } = appointmentsOf(user);
      for (const liveId of booked) {
        const room = told.has(liveId) ? undefined : rooms.find(liveId);
        if (room?.status === onAir) tellOfStart(backend, user, room);
      }
    }
    backend.after(lookMs, look);
  };
  look();

  backend.control(
    "POST /demo/live_start",
    '{"userId": "1000001", "rooms": 1}: live rooms begin which the user has booked',
    ({ userId, rooms: wanted = 1 }: { userId: string; rooms?: number }) => {
      const user = backend.users.find(userId);
      // Highest status first, so rooms already on air are taken before those with a lower status.
      const inOrder = rooms
        .all()
        .filter(({ status }) => status <= onAir)
        .sort((a, b) => b.status - a.status);
      for (const room of user ? inOrder.slice(0, wanted) : []) {
        rooms.order(room.liveId, { status: onAir });
        appointmentsOf(user!).rooms.add(room.liveId);
        tellOfStart(backend, user!, room);
      }
    },
  );
}

function tellOfStart(backend: Backend, user: User, { liveId, expertId, expertName, title }: Room): void {
  // Marked before anything is sent: without this mark the sweep would send the same news again
  // three seconds later.
  appointmentsOf(user).told.add(liveId);
  const headline = `${expertName}开播了`;
  const path = "/expertLive/expertLivePage";
  const jump = { path, arguments: { pushCode: "roomAppointment", expertId, roomId: liveId } };
  pushTo(backend, { userId: user.id }, { title: headline, summary: title, jump });
  tell(backend, user, {
    type2: liveStart,
    title1: headline,
    title2: title,
    relateData: String(liveId),
    userId: expertId,
  });
}
