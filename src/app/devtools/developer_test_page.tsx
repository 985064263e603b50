/*
 * Puts switches, links and look-ups for developers above the gallery, followed by the choice of
 * environment. The switches keep no state of their own: they show what the services hold and hand
 * each change back to them, and the services' notifications redraw the card.
 */
import { useUserService } from "../../account/user_service.ts";
import { DebugFloatButtonService } from "../../core/devtools/debug_float_button_service.ts";
import { DeveloperModeService } from "../../core/devtools/developer_mode_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { PushService } from "../../messages/push/push_service.ts";
import { GalleryPage } from "../../ui/gallery/gallery_page.tsx";
import { SettingsCard, SettingsRow, SettingsSwitch } from "../../ui/settings/settings_card.tsx";
import { EnvironmentPanel } from "./environment_panel.tsx";

/** What developers switch and look up, above the app's parts at work. */
export const DeveloperTestPage = () => (
  <GalleryPage>
    <DeveloperTools />
    <EnvironmentPanel />
  </GalleryPage>
);

/**
 * The push service is looked up with findOrNull because it may not be there; a missing service and
 * an empty id both show the placeholder text.
 */
function DeveloperTools() {
  const floatButton = useView(Container.find(DebugFloatButtonService));
  const mode = useView(Container.find(DeveloperModeService));
  // The refresh row shows the name from this service and loads the record on a tap. If the load
  // fails, the name stays as it was.
  const users = useUserService();
  return (
    <SettingsCard>
      <SettingsSwitch
        title="悬浮调试按钮"
        value={floatButton.isOn}
        onChanged={(isOn) => floatButton.setOn(isOn)}
      />
      <SettingsSwitch
        title="开发者模式"
        note="日志记录所有请求"
        value={mode.isOn}
        onChanged={(isOn) => mode.setOn(isOn)}
      />
      <SettingsRow title="日志查看器" onTap={() => AppRouter.push("/test/log_viewer")} />
      <SettingsRow title="消息聚合" onTap={() => AppRouter.push("/test/message_aggregation")} />
      <SettingsRow title="付费直播间" onTap={() => AppRouter.push("/test/paid_live_rooms")} />
      <SettingsRow title="阿里云PushId" value={Container.findOrNull(PushService)?.pushId || "暂无"} />
      <SettingsRow title="刷新用户信息" value={users.user?.name} onTap={() => users.loadUserInfo()} />
    </SettingsCard>
  );
}
