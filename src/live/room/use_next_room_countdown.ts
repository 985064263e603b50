import { useMemo } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { steadyNow } from "../../platform/steady_clock.ts";
import { useSecondsUntil } from "../../ui/use_seconds_until.ts";
import { untilRoomArrived } from "./enter_live_room.ts";
import type { LivePageController } from "./live_page_controller.ts";

const waitSeconds = 5;

/** There is nothing here any more that the user may wait for, such as the prize of a lucky bag. */
const isOver = ({ room, bags }: LivePageController) => room.phase === "ended" && bags.awaited.length === 0;

/**
 * Leads those who look at the end of a room to the next one, unless they have something to expect from a lucky bag here.
 * Gives the seconds until then; 0 when there is none. Whoever does something else above it isn't disturbed, and gets the
 * whole time once more when he comes back.
 */
export function useNextRoomCountdown(live: LivePageController): number {
  const route = useRoute();
  const isOnTop = useEmitter(AppRouter.stack.changes, () => route.isTop);
  useView(live.bags);
  const { nextRoomId } = live.detail;
  const hasNext = isOver(live) && nextRoomId > 0 && nextRoomId !== live.roomId;
  const target = hasNext && isOnTop && live.isSeen ? nextRoomId : 0;
  const end = useMemo(() => (target > 0 ? steadyNow() + waitSeconds * 1_000 : 0), [target]);
  const openNextRoom = async () => {
    await untilRoomArrived(); // one that the user has chosen
    if (route.isTop && isOver(live)) await live.openNextRoom();
  };
  const secondsLeft = useSecondsUntil(end, openNextRoom);
  if (!hasNext) return 0;
  return target > 0 ? secondsLeft : waitSeconds;
}
