/*
 * Asks in a sheet whether to clear the caches, and clears them on a yes. The sheet answers by
 * closing its own route: the confirming button passes true, the cross and the cancel button pass
 * nothing. The function that opened it awaits this answer before it starts.
 */
import { useRoute } from "../../kit/page_stack_view.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { useDialogTitleId } from "../../ui/overlay/overlay.tsx";
import { clearAllCaches } from "./clear_cache.ts";
import styles from "./clear_cache_sheet.module.css";

export async function offerToClearCaches(): Promise<void> {
  const agrees = await showAppGeneralDialog<boolean>(<ClearCacheSheet />, { background: "var(--surface)" });
  // Closing without a value counts as a no.
  if (agrees) await clearAllCaches();
}

function ClearCacheSheet() {
  const route = useRoute();
  return (
    <div className={styles.sheet}>
      <button type="button" className={styles.close} aria-label="关闭" onClick={() => route.close()}>
        <AppImage src="assets/images/common/close_black.png" width={20} />
      </button>
      <p id={useDialogTitleId()}>你确定要清除缓存吗?</p>
      <div className={styles.buttons}>
        <button type="button" onClick={() => route.close()}>
          取消
        </button>
        <button type="button" className={styles.confirm} onClick={() => route.close(true)}>
          确定
        </button>
      </div>
    </div>
  );
}
