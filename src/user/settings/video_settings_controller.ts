/*
 * Holds three video switches, read from VideoSettings when the controller is made, and writes each
 * change back there. change sets the field without waiting for the saving, so the page shows the
 * new value at once. Turning on floatsOutside from the page takes a longer way: the overlay
 * permission is checked, the user is asked if it is missing, and the outcome is stored.
 */
import { AppConfigStore, configItemJsonMap } from "../../core/config/config_store.ts";
import { isJsonMap } from "../../core/json/schema.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { VideoSettings } from "../../live/player/video_settings.ts";
import { OverlayPermission } from "../../platform/overlay_permission.ts";
import { showConfirmSheet } from "../../ui/dialogs/confirm_sheet.tsx";
import { openAppSettings } from "../../ui/dialogs/ensure_permission.tsx";

export class VideoSettingsController extends Controller {
  /** Off for who comes here before he has ever left a live room. */
  floatsOutside = VideoSettings.floatsOutside(false);
  floatsInApp = VideoSettings.floatsInApp();
  soundsInBackground = VideoSettings.soundsInBackground();

  private readonly questions = this.single();

  change(setting: "floatsOutside" | "floatsInApp" | "soundsInBackground", isOn: boolean): void {
    this[setting] = isOn;
    void VideoSettings.change(setting, isOn);
    this.notify();
  }

  /** Above other apps the video floats only with the phone's permission. */
  async setAutoOverlayExternal(isOn: boolean): Promise<void> {
    if (!isOn) return this.change("floatsOutside", false);
    await this.questions.run(async () => {
      try {
        if (await OverlayPermission.has()) return this.change("floatsOutside", true);
        this.notify(); // the switch waits for the answer
        // A refusal is stored too, as off. If the check or the request throws, nothing is stored
        // and the switch falls back to the field's old value.
        this.change("floatsOutside", await askForPermission());
      } catch (error) {
        console.debug(`检查悬浮窗权限失败: ${error}`);
        showToastMessage("无法检查悬浮窗权限，请稍后重试");
      }
    });
    this.notify();
  }
}

async function askForPermission(): Promise<boolean> {
  const { pipSetting } = configItemJsonMap(Container.find(AppConfigStore).findResource("live_tips"));
  const texts = isJsonMap(pipSetting) ? pipSetting : {};
  // The config can replace each text by itself. A missing or null entry gets the standard one, but
  // an empty string is kept, since ?? lets it through.
  const textOf = (name: string, standard: string) => String(texts[name] ?? standard);
  const answer = await showConfirmSheet({
    title: textOf("title", "开启悬浮窗可持续观看"),
    content: textOf("content", "开启悬浮窗权限后，离开应用也能继续小窗观看直播。是否前往系统设置开启？"),
    cancelText: textOf("cancel", "暂不"),
    confirmText: textOf("sure", "去设置"),
  });
  if (answer !== "confirm") return false;
  const isAllowed = await OverlayPermission.request();
  // The result was fixed before the settings open, so someone who grants the permission there
  // still has to turn the switch on again.
  if (!isAllowed) await openAppSettings("悬浮窗");
  return isAllowed;
}
