import { AppRouter } from "../core/navigation/app_router.ts";
import { liveRoomPath } from "../core/navigation/live_room_path.ts";
import { pageOpener } from "../core/navigation/page_opener.ts";

interface RoomToOpen {
  /** Without it, the room in which the expert is live. */
  liveId?: number;
  expertId?: string;
  /** 1 from the page of its match, to which the room then leads back. */
  fromMatch?: 1;
  /** In whichever room the expert is on air; when it is several, the user chooses one. */
  mayChoose?: boolean;
}

/** Opens a live room. One that can't be opened is told to the user. */
export const openLiveRoom = ({ liveId, expertId, fromMatch, mayChoose }: RoomToOpen) =>
  AppRouter.push(liveRoomPath, { liveId, expertId, fromMatch, mayChoose });

/** All rooms stand in the live channel of 首页. */
export const openLiveChannel = () => AppRouter.push("/home", { rid: "homepage_live" });

/** All live rooms that the user has booked. */
export const openAppointments = pageOpener<void>("/expertLive/subscribeLive");
