import { type ReactNode, useEffect, useState } from "react";
import { stopAllLivePlayback, videoPause } from "../../core/live_playback.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useBackGuard } from "../../kit/use_back_guard.ts";
import { BackButton } from "../../platform/back_button.ts";
import { endWaits } from "../../ui/overlay/loading_overlay.tsx";
import styles from "./exit_confirm_scope.module.css";

const shownMs = 2_000;

/** Going back on the first page ends what the user waits for, or asks whether to leave the app; doing it again leaves. */
export function ExitConfirmScope({ children }: { children: ReactNode }) {
  const route = useRoute();
  const [isAsking, setAsking] = useState(false);
  useBackGuard(() => {
    if (!route.isFirst) return true;
    AppRouter.leavePlace();
    if (endWaits()) return false;
    videoPause.emit();
    setAsking(true);
    return false;
  });
  useEffect(() => {
    if (!isAsking) return;
    BackButton.openWayOut(true);
    const hiding = setTimeout(() => setAsking(false), shownMs);
    return () => {
      clearTimeout(hiding);
      BackButton.openWayOut(false);
    };
  }, [isAsking]);
  return (
    <>
      {children}
      <div className={styles.bar} data-shown={isAsking} inert={!isAsking} role="alert">
        确定要退出应用吗？
        {BackButton.canLeaveApp && (
          <button type="button" className={styles.confirm} onClick={leaveApp}>
            确定
          </button>
        )}
      </div>
    </>
  );
}

function leaveApp(): void {
  stopAllLivePlayback();
  BackButton.leaveApp();
}
