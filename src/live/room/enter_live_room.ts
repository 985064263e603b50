import { AppEventBus, EventBusMsgType } from "../../core/event_bus.ts";
import { parseIntOrZero } from "../../core/json/schema.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { isLiveRoomPath, liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { idText } from "../../core/navigation/page_opener.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { Latest } from "../../kit/tasks.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { openLiveRoom } from "../../pages/live_pages.ts";
import { prepareStreams } from "../../platform/stream_player.ts";
import { showLoadingSoon } from "../../ui/overlay/loading_overlay.tsx";
import { showRelatedRooms } from "../lists/related_rooms.tsx";
import { LiveApi, type LiveRoomDetailModel, onAir } from "./live_room_api.ts";

/** Who goes on during the wait and picks another room gets that one. */
const choices = new Latest();
let arrival: Promise<unknown> | undefined;
/** Of the newest choice: an older one may still wait for its answer when the room is open. */
const loadingSign = new MutableDisposable();

/** The room that is on its way is no longer wanted. */
export function forgetChosenRoom(): void {
  choices.cancel();
  loadingSign.clear();
}

/** Done when no room is on its way any more. */
export const untilRoomArrived = (): Promise<unknown> | undefined => arrival;

/** What `openLiveRoom` and links come to. A room that can't be opened changes nothing. */
export async function enterLiveRoom(args: Record<string, unknown>): Promise<boolean | undefined> {
  const liveId = parseIntOrZero(args.liveId ?? args.roomId);
  const expertId = idText(args.expertId);
  if (liveId < 1 && expertId === "") return false;
  const entering = choices.run(async (isNewest) => {
    AppRouter.prepare(liveRoomPath);
    prepareStreams();
    const isStillHere = AppRouter.markPlaceForPage();
    loadingSign.hold(showLoadingSoon());
    const { data: room, success } = await LiveApi.fetchRoom({ liveId, expertId }, { isAwaited: true });
    if (!isNewest()) return false;
    loadingSign.clear();
    if (!isStillHere()) return false;
    if (args.mayChoose === true && room && leadElsewhere(expertId, room)) return false;
    if (success && (!room || room.status > onAir)) {
      showToastMessage("本场直播已结束");
      AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded); // it may still stand where he has tapped
    }
    if (!room || room.status > onAir) return false;
    return showRoom(room, args);
  });
  arrival = choices.follow(entering);
  return entering;
}

/** Leads to the other room in which the expert is on air, as when this one is over, or lets the user choose. */
function leadElsewhere(expertId: string, { liveId, roomLivingList }: LiveRoomDetailModel): boolean {
  const rooms = roomLivingList.filter((room) => room.expertId === expertId);
  if (rooms.length > 1) void showRelatedRooms({ rooms, onOpen: openLiveRoom });
  else if (rooms[0] && rooms[0].liveId !== liveId) void openLiveRoom(rooms[0]);
  else return false;
  return true;
}

/** `more` says where the user comes from. False when something keeps him there. */
export function showRoom(room: LiveRoomDetailModel, more: Record<string, unknown> = {}): boolean {
  const { stack } = AppRouter;
  const open = stack.routes.find(({ name }) => isLiveRoomPath(name));
  // There is one page for rooms: when it is open already, the match's page above it closes.
  const fromMatch = !open && parseIntOrZero(more.fromMatch) === 1;
  const args = { ...more, liveId: room.liveId, expertId: room.expertId, fromMatch, room };
  if (!open) {
    void AppRouter.push(liveRoomPath, args, { skipLive: true });
    return true;
  }
  if (!stack.leaveUntil((route) => route === open)) return false;
  const { liveId } = open.arguments as typeof args;
  if (liveId === room.liveId) return true;
  PageTrailService.leave(PageType.liveRoom, liveId); // its page closes when the other one is there
  void AppRouter.replace(liveRoomPath, args);
  return true;
}
