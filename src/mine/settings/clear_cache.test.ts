import { expect, test, vi } from "vitest";
import { ImageCache } from "../../core/image_cache/image_cache.ts";
import { Toasts } from "../../kit/toast.ts";
import { clearAllCaches } from "./clear_cache.ts";

test("each cache is cleared by itself, and the user hears which one could not be", async () => {
  const toasts = vi.spyOn(Toasts, "show").mockReturnValue();
  const clear = vi.spyOn(ImageCache.prototype, "clear").mockResolvedValue();
  await clearAllCaches();
  clear.mockRejectedValueOnce(new Error("The disk is full"));
  await clearAllCaches();
  expect(clear).toHaveBeenCalledTimes(6);
  expect(toasts.mock.calls.map(([text]) => text)).toEqual(["已清除缓存", "图片未能清除，请稍后重试"]);
});
