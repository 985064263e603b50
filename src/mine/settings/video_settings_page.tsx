import { useController } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { SettingsCard, SettingsSwitch } from "../../ui/settings/settings_card.tsx";
import { VideoSettingsController } from "./video_settings_controller.ts";

export function VideoSettingsPage() {
  const controller = useController(VideoSettingsController, () => new VideoSettingsController());
  return (
    <PlainPage title="视频设置">
      <SettingsCard>
        <SettingsSwitch
          title="离开App自动小窗播放"
          note="开启后，切换到其他应用时会自动弹出直播悬浮窗播放（需系统悬浮窗权限）"
          value={controller.floatsOutside}
          onChanged={(isOn) => controller.setAutoOverlayExternal(isOn)}
        />
        <SettingsSwitch
          title="App内自动小窗播放"
          note="开启后，离开直播间页面时自动保持小窗播放"
          value={controller.floatsInApp}
          onChanged={(isOn) => controller.change("floatsInApp", isOn)}
        />
        <SettingsSwitch
          title="后台持续音频播放"
          note="开启后，切换到后台将保持音频播放；建议允许忽略电池优化以提升稳定性"
          value={controller.soundsInBackground}
          onChanged={(isOn) => controller.change("soundsInBackground", isOn)}
        />
      </SettingsCard>
    </PlainPage>
  );
}
