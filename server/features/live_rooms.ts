import type { Backend } from "../backend.ts";
import type { Calendar } from "../world/calendar.ts";
import type { Course, Match } from "../world/match.ts";
import { phaseOf } from "../world/match.ts";
import { portraitOf } from "../world/pictures.ts";

export function liveRoomEndpoints(backend: Backend): void {
  const { world } = backend;
  const roomsOf = <C extends Course>(calendar: Calendar<C>, sportsId: number) =>
    calendar.between(world.today - 1, world.today).flatMap((match) => roomOn(match, sportsId, world.now()));
  const allRooms = () => [...roomsOf(world.football, 1), ...roomsOf(world.basketball, 2)];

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
}

const onAir = 1;

type Room = ReturnType<typeof roomOn>[number];

/** That which is on air, else the next. */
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
