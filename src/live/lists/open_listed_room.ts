import { openLiveRoom } from "../../pages/live_pages.ts";
import { Analytics } from "../../platform/analytics.ts";
import type { LiveInfoModel } from "../room/live_room_api.ts";

/** From a list of many rooms. */
export function openListedRoom(room: LiveInfoModel): void {
  Analytics.trackEvent("live_list_expert", `{expertId:  ${room.expertId}}`);
  void openLiveRoom(room);
}
