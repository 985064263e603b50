import { AppLogger } from "../../core/log/app_logger.ts";
import { keptLaunchPictures } from "../../core/storage/kept_launch_pictures.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Files } from "../../platform/files.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";

/** Removes what is kept only to be there sooner: pictures of lists and gifts, and those of the next start. */
export async function clearAllCaches(): Promise<void> {
  try {
    // The next start doesn't wait for what is no longer there.
    for (const key of Object.values(keptLaunchPictures)) await StorageService.remove(key);
    await showLoadingWhile(Files.removeFolder("cache"));
    showToastMessage("已清除缓存");
  } catch (error) {
    AppLogger.warning("ClearCache", "The cache could not be cleared", undefined, error);
    showToastMessage("缓存未能清除，请稍后重试");
  }
}
