import { AppConfigStore, configItemJsonMap } from "../../core/config/config_store.ts";
import { isJsonMap } from "../../core/json/schema.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { askForOverlayPermission } from "../../live/player/overlay_permission_prompt.ts";
import { VideoSettings } from "../../live/player/video_settings.ts";
import { OverlayPermission } from "../../platform/overlay_permission.ts";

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
        this.change("floatsOutside", await askForPermission());
      } catch (error) {
        console.debug(`检查悬浮窗权限失败: ${error}`);
        showToastMessage("无法检查悬浮窗权限，请稍后重试");
      }
    });
    this.notify();
  }
}

function askForPermission(): Promise<boolean> {
  const { pipSetting } = configItemJsonMap(Container.find(AppConfigStore).findResource("live_tips"));
  return askForOverlayPermission(isJsonMap(pipSetting) ? pipSetting : {});
}
