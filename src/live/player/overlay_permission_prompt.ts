import { AppConfigStore, configItemJsonMap } from "../../core/config/config_store.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Container } from "../../kit/container.ts";
import { Unasked } from "../../kit/unasked.ts";
import { OverlayPermission } from "../../platform/overlay_permission.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { openAppSettings } from "../../ui/dialogs/ensure_permission.tsx";
import { VideoSettings } from "./video_settings.ts";

const askedAtKey = "videoOverlayPermissionPromptAt";
const pauseMs = 7 * 24 * 60 * 60 * 1_000;

/** For who comes back to a live room: asks, once a week at most, whether it may go on above other apps next time. */
export async function promptOverlayPermission(): Promise<void> {
  if (!VideoSettings.floatsOutside() || (await OverlayPermission.has())) return;
  const askedAt = Date.parse(StorageService.getString(askedAtKey));
  if (Date.now() - askedAt < pauseMs || AppRouter.stack.top?.kind === "dialog" || PopupScheduler.isBusy)
    return;
  void StorageService.setString(askedAtKey, new Date().toISOString());
  const words = configItemJsonMap(Container.find(AppConfigStore).findConfig("pip"));
  await Unasked.run(() => askForOverlayPermission(words));
}

/** True when the phone allows it now. `words` are those of the editors, as far as there are any. */
export async function askForOverlayPermission(words: Record<string, unknown>): Promise<boolean> {
  const wordsOf = (name: string, standard: string) => String(words[name] ?? standard);
  const agrees = await askUser({
    look: "card",
    title: wordsOf("title", "开启悬浮窗可持续观看"),
    content: wordsOf("content", "开启悬浮窗权限后，离开应用也能继续小窗观看直播。是否前往系统设置开启？"),
    cancelText: wordsOf("cancel", "暂不"),
    confirmText: wordsOf("sure", "去设置"),
  });
  if (!agrees) return false;
  const isAllowed = await OverlayPermission.request();
  if (!isAllowed) await openAppSettings("悬浮窗");
  return isAllowed;
}
