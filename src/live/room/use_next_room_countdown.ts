import { useEffect, useEffectEvent, useState } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import type { LivePageController } from "./live_page_controller.ts";

const waitSeconds = 5;

/**
 * Leads those who look at the end of a room to the next one. Gives the seconds until then; 0 when there is none. Whoever
 * does something else above it isn't disturbed, and gets the whole time once more when he comes back.
 */
export function useNextRoomCountdown(live: LivePageController): number {
  const route = useRoute();
  const isOnTop = useEmitter(AppRouter.stack.changes, () => route.isTop);
  const [seconds, setSeconds] = useState(waitSeconds);
  const { nextRoomId } = live.detail;
  const hasNext = live.room.phase === "ended" && nextRoomId > 0 && nextRoomId !== live.roomId;
  const target = hasNext && isOnTop && live.isSeen ? nextRoomId : 0;
  const goOn = useEffectEvent(() => live.openNextRoom());
  useEffect(() => {
    if (target === 0) return;
    let left = waitSeconds;
    const timer = setInterval(() => {
      setSeconds(--left);
      if (left > 0) return;
      clearInterval(timer);
      void goOn();
    }, 1_000);
    return () => {
      clearInterval(timer);
      setSeconds(waitSeconds);
    };
  }, [target]);
  return hasNext ? seconds : 0;
}
