import { openLiveRoom } from "../../pages/live_pages.ts";
import { Analytics } from "../../platform/analytics.ts";

/** From a list of many rooms. */
export function openListedRoom(room: Parameters<typeof openLiveRoom>[0]): void {
  Analytics.trackEvent("live_list_expert", `{expertId:  ${room.expertId}}`);
  void openLiveRoom(room);
}
