import type { Backend } from "../backend.ts";
import type { Calendar } from "../world/calendar.ts";
import type { Course, Match } from "../world/match.ts";
import { phaseOf } from "../world/match.ts";
import { portraitOf } from "../world/pictures.ts";

export function liveRoomEndpoints(backend: Backend): void {
  const { world } = backend;
  const roomsOf = <C extends Course>(calendar: Calendar<C>, sportsId: number) =>
    calendar
      .between(world.today - 1, world.today)
      .filter((match) => phaseOf(match, world.now()) !== "over")
      .flatMap((match) => roomOn(match, sportsId, world.now()));
  backend.on("/plan/app-live/roomList", ({ sportsId }) =>
    [...roomsOf(world.football, 1), ...roomsOf(world.basketball, 2)].filter(
      (room) => !sportsId || room.sportsId === sportsId,
    ),
  );
}

/** The room in which an expert comments on the match; it closes with the match. */
function roomOn({ room, id, league, home, away, time, ...match }: Match, sportsId: number, now: number) {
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
      status: Number(now >= match.start),
      hot: 200 + (id % 97) * 31,
      mode: 1,
    },
  ];
}
