import { LiveApi } from "../../live/room/live_room_api.ts";
import { LiveMark } from "./live_mark.ts";

/** Asks the backend, which the first screen leaves to others. */
export async function refreshLiveMark(): Promise<void> {
  const { success, data } = await LiveApi.fetchRoomSummary();
  if (success) LiveMark.set(data.living && data.total > 0);
}
