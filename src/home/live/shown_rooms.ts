import { type LiveInfoModel, onAir } from "../../live/room/live_room_api.ts";

const fewest = 6;

/** How many rooms a folded grid shows: some, all that are on air, and whole rows of two. */
export function countShownRooms(rooms: readonly LiveInfoModel[]): number {
  const living = rooms.filter(({ status }) => status === onAir).length;
  const shown = Math.max(living, Math.min(rooms.length, fewest));
  const fillsRow = living < rooms.length && living > fewest && living % 2 === 1;
  return shown + Number(fillsRow);
}
