import { Session } from "../../core/session.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import type { LivePageController } from "./live_page_controller.ts";
import type { LiveRoom } from "./live_room.ts";
import { WatchRight } from "./live_room_api.ts";

export const payText = "支付后可观看本场直播";

type Access = Pick<LiveRoom, "phase" | "detail">;

/** Whether the user has a free trial, which begins with the broadcast. */
export const hasTrial = ({ phase, detail }: Access): boolean =>
  phase === "trial" || (phase === "waiting" && detail.watch === WatchRight.trial);

/** Whether the room has to be paid for. A free trial shows only its picture. */
export function isPaidRoomLocked(room: Access, isSignedIn: boolean): boolean {
  const { phase, detail } = room;
  const { price, watch } = detail;
  if (hasTrial(room)) return true;
  // Somebody who is signed in and has no right to a trial is kept out for another reason than money.
  if (phase === "wall")
    return watch === WatchRight.trial || watch === WatchRight.trialOver || (price > 0 && !isSignedIn);
  return phase === "waiting" && watch !== WatchRight.full && price > 0;
}

/** The same for a view that follows the room already. */
export const usePaidRoomLocked = ({ room }: LivePageController): boolean =>
  isPaidRoomLocked(
    room,
    useEmitter(Session.changes, () => Session.isSignedIn),
  );
