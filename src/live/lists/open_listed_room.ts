import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { Analytics } from "../../platform/analytics.ts";
import type { LiveInfoModel } from "../room/live_room_api.ts";

export const openRoom = ({ liveId, expertId }: Pick<LiveInfoModel, "liveId" | "expertId">) =>
  AppRouter.push(liveRoomPath, { liveId, expertId });

/** From a list of many rooms. */
export function openListedRoom(room: LiveInfoModel): void {
  Analytics.trackEvent("live_list_expert", `{expertId:  ${room.expertId}}`);
  void openRoom(room);
}

/** All rooms stand in the live channel of 首页. */
export const openLiveChannel = () => AppRouter.push("/home", { rid: "homepage_live" });
