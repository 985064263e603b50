import type { Backend } from "../backend.ts";
import { userPart } from "../users.ts";
import type { Calendar } from "../world/calendar.ts";
import type { Course, Match } from "../world/match.ts";
import { phaseOf } from "../world/match.ts";
import { portraitOf } from "../world/pictures.ts";
import type { World } from "../world/world.ts";

/** The rooms of which a user wants to know when they open. */
const appointmentsOf = userPart("appointments", () => ({ rooms: new Set<number>() }));

export function liveRoomEndpoints(backend: Backend): void {
  const { world } = backend;
  const allRooms = () => roomsIn(world);

  backend.on("/plan/app-live/roomList", ({ sportsId }) =>
    allRooms().filter((room) => room.status <= onAir && (!sportsId || room.sportsId === sportsId)),
  );
  backend.on("/plan/app-live/room", ({ id, expertId }) => {
    const rooms = allRooms();
    const room = id ? rooms.find(({ liveId }) => liveId === id) : roomOfExpert(rooms, expertId);
    if (!room) return null;
    const sport = room.sportsId === 2 ? "basketball" : "football";
    const url = backend.streams.addressOf(sport, `room_${room.liveId}`);
    return { ...room, slogan: "看球、聊球，尽在直播间", watch: 1, url };
  });

  backend.on("/plan/app-live/appointmentRoomList", ({ expertId }, caller) => {
    const user = backend.userOf(caller);
    const booked = user && appointmentsOf(user).rooms;
    return allRooms()
      .filter((room) => room.expertId === expertId && room.status < onAir)
      .map(({ liveId, title, startTime }) => ({
        roomId: liveId,
        roomTitle: title,
        startTime,
        appointment: Number(booked?.has(liveId) ?? false),
      }));
  });
  backend.on("/plan/app-live/appointment", ({ roomIds, appointment }, caller) => {
    const { rooms } = appointmentsOf(backend.member(caller));
    for (const id of roomIds) {
      if (appointment === 1) rooms.add(id);
      else rooms.delete(id);
    }
  });
}

const onAir = 1;

type Room = ReturnType<typeof roomOn>[number];

function roomsIn(world: World): Room[] {
  const roomsOf = <C extends Course>(calendar: Calendar<C>, sportsId: number) =>
    calendar.between(world.today - 1, world.today).flatMap((match) => roomOn(match, sportsId, world.now()));
  return [...roomsOf(world.football, 1), ...roomsOf(world.basketball, 2)];
}

export const findLiveRoom = (id: number, world: World): Room | undefined =>
  roomsIn(world).find(({ liveId }) => liveId === id);

/** The expert's room that is on air, else the next. */
export const liveRoomOf = (expertId: string, world: World): Room | undefined =>
  roomOfExpert(roomsIn(world), expertId);

/** Tells of each expert: 2 while the expert is on air, 1 when that is announced. */
export function liveStates(world: World): (expertId: string) => number {
  const rooms = roomsIn(world);
  return (expertId) => (roomOfExpert(rooms, expertId)?.status ?? -1) + 1;
}

const roomOfExpert = (rooms: Room[], expertId: string) =>
  rooms
    .filter((room) => room.expertId === expertId && room.status <= onAir)
    .sort((a, b) => b.status - a.status)[0];

/** The room in which an expert comments on the match; it is over with the match. */
function roomOn(match: Match, sportsId: number, now: number) {
  const { room, id, league, home, away, time } = match;
  if (!room) return [];
  return [
    {
      liveId: room.id,
      expertId: room.host.id,
      expertName: room.host.name,
      expertLogo: portraitOf(room.host),
      title: `${home.name}对${away.name}，一起看`,
      sportsId,
      leagueId: league.id,
      matchId: id,
      startTime: time,
      status: phaseOf(match, now) === "over" ? 2 : Number(now >= match.start),
      hot: 200 + (id % 97) * 31,
      mode: 1,
    },
  ];
}
