/*
 * Shows a floating button that leads from an unlocked plan to the expert's paid live room.
 * `offerPaidLiveRooms` fills a slot that belongs to the plans, so they can call for the button
 * without importing anything from here.
 */
import { AppRouter } from "../../core/navigation/app_router.ts";
import { type LiveBadge, showFloatingLiveBadge } from "../../expert/plans/floating_live_badge.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { openLiveRoom } from "../../pages/live_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showFloating } from "../../ui/overlay/floating_layer.tsx";
import styles from "./paid_live_room_float_entry.module.css";

/** To be called before any page opens: from then on a plan that unlocks a paid room shows the way there. */
export const offerPaidLiveRooms = () =>
  showFloatingLiveBadge.fill((badge) => showFloating(<PaidLiveRoomFloatEntry {...badge} />));

/**
 * `bottom` is in pixels and is added to the safe area: 60 above an inset of 34px puts the button
 * 94px up.
 */
function PaidLiveRoomFloatEntry({ expertId, roomId, bottom }: LiveBadge) {
  // Read again at each change of the stack. An empty stack has no top, which counts as no dialog.
  const isInTheWay = useEmitter(AppRouter.stack.changes, () => AppRouter.stack.top?.kind === "dialog");
  // This only hides the button: the component stays mounted and listening, so it is back when the
  // dialog closes.
  if (isInTheWay) return null;
  return (
    <button
      type="button"
      className={styles.entry}
      style={{ bottom: `calc(var(--safe_bottom) + ${bottom}px)` }}
      onClick={() => openLiveRoom({ expertId, liveId: roomId })}
    >
      <span className={styles.icon}>
        <AppImage src="assets/images/live/user_home_live_icon.png" width={22} height={20} fit="contain" />
      </span>
      <span className={styles.texts}>
        <span className={styles.title}>付费直播间</span>
        <span>解锁方案免费看 ›</span>
      </span>
    </button>
  );
}
