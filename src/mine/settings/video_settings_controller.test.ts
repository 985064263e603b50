import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { VideoSettings } from "../../live/player/video_settings.ts";
import { OverlayPermission } from "../../platform/overlay_permission.ts";
import { VideoSettingsController } from "./video_settings_controller.ts";

const keys = ["videoAutoOverlayExternal", "videoAutoOverlayInternal", "videoKeepAudioBackground"];
const stored = () => keys.map((key) => StorageService.read(key));

beforeEach(async () => {
  for (const key of keys) await StorageService.remove(key);
  vi.spyOn(Toasts, "show").mockReturnValue();
  startWithEmptyPages();
});

test("who comes to the settings first finds the video above other apps off, after a live room it is on", () => {
  openController(new VideoSettingsController());
  expect(stored()).toEqual([false, true, true]);
  expect(VideoSettings.floatsOutside()).toBe(false);
  void StorageService.remove(keys[0]!);
  expect(VideoSettings.floatsOutside()).toBe(true);
  expect(openController(new VideoSettingsController()).floatsOutside).toBe(true);
});

test("a video floats above other apps only once the phone allows it", async () => {
  const settings = openController(new VideoSettingsController());
  const has = vi.spyOn(OverlayPermission, "has").mockResolvedValue(false);
  const request = vi.spyOn(OverlayPermission, "request").mockResolvedValue(true);
  const switchOn = async (choice: string) => {
    const change = settings.setAutoOverlayExternal(true);
    await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
    expect(settings.floatsOutside).toBe(false);
    AppRouter.stack.top!.close(choice);
    await change;
    return [settings.floatsOutside, stored()[0]];
  };
  expect(await switchOn("cancel")).toEqual([false, false]);
  expect(await switchOn("confirm")).toEqual([true, true]);
  await settings.setAutoOverlayExternal(false);
  request.mockResolvedValue(false);
  expect(await switchOn("confirm")).toEqual([false, false]);

  has.mockRejectedValue(new Error("no answer"));
  await settings.setAutoOverlayExternal(true);
  expect(settings.floatsOutside).toBe(false);
  expect(vi.mocked(Toasts.show).mock.lastCall?.[0]).toBe("无法检查悬浮窗权限，请稍后重试");
});
