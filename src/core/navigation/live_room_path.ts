import { parseIntOrZero } from "../json/schema.ts";

export const liveRoomPath = "/expertLive/expertLivePage";

/** A path without its query. */
export const pathOf = (address: string): string => (address.split("?")[0] ?? "").trim();

export const isLiveRoomPath = (path: string): boolean => pathOf(path) === liveRoomPath;

/** Jumps name the room now as liveId, now as id. */
export function normaliseLiveArguments(args: Record<string, unknown>): Record<string, unknown> {
  const id = parseIntOrZero(args.id);
  return parseIntOrZero(args.liveId) < 1 && id > 0 ? { ...args, liveId: id } : { ...args };
}
