/*
 * Serves the live rooms: their list, a single room, its changing figures, and the bookings of
 * users who want to hear when one opens. The list and the single room share one function that
 * makes a room's card and marks whether the caller has booked it. Who may watch is decided by an
 * access object that the endpoints for hosting use as well, so both work with the same one.
 * Statuses are compared with `onAir`: below it a room can still be booked.
 */
import type { Backend, Caller } from "../backend.ts";
import { findClip } from "../streams/live_streams.ts";
import { userPart } from "../users.ts";
import { experts, findExpert } from "../world/experts.ts";
import { portraitOf } from "../world/pictures.ts";
import { hitsText } from "../world/plans.ts";
import { onAir, type Room } from "../world/rooms.ts";
import { RoomAccess } from "./room_access.ts";
import { roomHosting } from "./room_hosting.ts";

/** The rooms of which a user wants to know when they open, and of which of them he has been told. */
export const appointmentsOf = userPart("appointments", () => ({
  rooms: new Set<number>(),
  told: new Set<number>(),
}));

/** What the app asks for; codes of the protocol. */
const RoomList = { byRecord: 2, byHeat: 3, booked: 4, paid: 8 };

const upright = 2;
const mostViewersShown = 3; // more have no room
const mostRelatedRooms = 8;

export function liveRoomEndpoints(backend: Backend): void {
  const { world } = backend;
  const { rooms } = world;
  const access = new RoomAccess(backend);
  roomHosting(backend, access);
  // A caller who is not signed in has booked nothing, and is turned away before his appointments
  // are looked up.
  const hasBooked = (caller: Caller, { liveId }: Room): boolean => {
    const user = backend.userOf(caller);
    return user !== null && appointmentsOf(user).rooms.has(liveId);
  };
  // The free time is rounded up to whole minutes: a trial of 90 seconds is shown as 2. The exact
  // remainder is sent with the single room only.
  const cardOf = (room: Room, caller: Caller) => ({
    ...room,
    payShow: Number(room.price > 0),
    freeMinute: Math.ceil(room.trialSeconds / 60),
    appointment: Number(room.status < onAir),
    userAppointment: Number(hasBooked(caller, room)),
  });

  // The `!` expects the expert of each room to be known.
  const recordBy = ({ expertId }: Room) => world.plans.recordOf(findExpert(expertId)!);
  // A streak goes before the hit rate: from 2 on it gives a tag such as `3连红`. Otherwise hits of
  // 60 and more are shown, so a streak of 1 with hits of 59 leaves the tag empty.
  const tagOf = (room: Room) => {
    const record = recordBy(room);
    return record.streak > 1 ? `${record.streak}连红` : record.hits >= 60 ? hitsText(record) : "";
  };
  backend.on("/plan/app-live/roomList", ({ sportsId, type }, caller) => {
    // For other types the figure is 0 for all rooms, so that among rooms of equal status the start
    // time decides.
    const figure = (room: Room) =>
      type === RoomList.byHeat ? room.hot : type === RoomList.byRecord ? recordBy(room).hits : 0;
    // Rooms on air come first, because the higher status sorts ahead and anything above `onAir`
    // has been filtered out. A missing or zero `sportsId` lets all sports through.
    return rooms
      .all()
      .filter((room) => room.status <= onAir && (!sportsId || room.sportsId === sportsId))
      .filter((room) => type !== RoomList.booked || hasBooked(caller, room))
      .filter((room) => type !== RoomList.paid || room.price > 0)
      .sort((a, b) => b.status - a.status || figure(b) - figure(a) || a.startTime.localeCompare(b.startTime))
      .map((room) => ({ ...cardOf(room, caller), tag: tagOf(room) }));
  });
  backend.on("/plan/app-live/room", ({ id, expertId }, caller) => {
    // `id` goes before `expertId`, which is used only when `id` is missing or 0. No room gives
    // `null`, not a refusal.
    const room = id ? rooms.find(id) : rooms.ofExpert(expertId);
    if (!room) return null;
    const { watch, freeRemainSecond } = access.of(room, caller);
    // The address of the stream goes out only with these two values. Others still get the card,
    // with an empty `url`, so the room can be shown without being watched.
    const mayWatch = watch === 1 || watch === 2;
    // The faces are three neighbours in the list of experts, starting at the remainder of the
    // room's id: for room 901 that is 901 % 30 = 1, hence the entries 1, 2 and 3. They stay the
    // same from one request to the next.
    return {
      ...cardOf(room, caller),
      watch,
      freeRemainSecond,
      url: mayWatch ? backend.streams.addressOf(clipOf(room), `room_${room.liveId}`) : "",
      avatars: experts
        .slice(room.liveId % 30)
        .slice(0, mostViewersShown)
        .map(portraitOf)
        .join(),
      giftShow: 1,
      giftRankShow: 1,
      tipShow: 1,
      csServiceId: Number(room.expertId),
      nextRoomId: rooms.after(room),
      roomLivingList: rooms
        .all()
        .filter(({ status }) => status === onAir)
        .slice(0, mostRelatedRooms),
    };
  });
  backend.on("/plan/app-live/roomInstant", ({ roomId }) => {
    const room = rooms.find(roomId);
    return room && { status: room.status, hot: room.hot, fansCnt: fansOf(room) };
  });

  backend.on("/plan/app-live/appointmentRoomList", ({ expertId }, caller) =>
    rooms
      .all()
      .filter((room) => room.expertId === expertId && room.status < onAir)
      .map((room) => ({
        roomId: room.liveId,
        roomTitle: room.title,
        startTime: room.startTime,
        appointment: Number(hasBooked(caller, room)),
      })),
  );
  // 1 books and any other value cancels. As the rooms are a set, repeating either request changes
  // nothing more.
  backend.on("/plan/app-live/appointment", ({ roomIds, appointment }, caller) => {
    const booked = appointmentsOf(backend.member(caller)).rooms;
    for (const id of roomIds) {
      if (appointment === 1) booked.add(id);
      else booked.delete(id);
    }
  });
}

/** The match that the room is about, or the host in his studio. */
function clipOf({ matchId, expertId, mode, sportsId }: Room) {
  // A room without a match, `matchId` 0, shows its host talking if there is such a clip: for
  // expert 12 in upright mode `talk_12_upright`. Failing that, or with a match, it is the clip of
  // the sport, here `football_upright`; any sport other than 2 counts as football.
  const way = mode === upright ? "_upright" : "";
  const talk = matchId === 0 && findClip(`talk_${expertId}${way}`);
  return talk || (`${sportsId === 2 ? "basketball" : "football"}${way}` as const);
}

const fansOf = ({ expertId }: Room) => experts.find(({ id }) => id === expertId)?.fans ?? 0;
