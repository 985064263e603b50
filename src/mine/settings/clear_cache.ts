import { ImageCache } from "../../core/image_cache/image_cache.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";

/** What is kept only to be there sooner, as the user calls it. */
const caches = {
  图片: "libCachedImageData",
  短视频封面: "shortVideoCacheImage",
  礼物特效: "giftFiles",
};

export async function clearAllCaches(): Promise<void> {
  const left = await showLoadingWhile(clearEach());
  showToastMessage(left.length === 0 ? "已清除缓存" : `${left.join("、")}未能清除，请稍后重试`);
}

/** Gives what could not be cleared. */
async function clearEach(): Promise<string[]> {
  const left: string[] = [];
  for (const [name, cache] of Object.entries(caches)) {
    try {
      await new ImageCache(cache).clear();
    } catch (error) {
      AppLogger.warning("ClearCache", `${cache} could not be cleared`, undefined, error);
      left.push(name);
    }
  }
  return left;
}
