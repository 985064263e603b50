import { SettingsRow } from "../../ui/settings/settings_card.tsx";
import { useSecuritySettings } from "./use_security_settings.ts";

/** Binds and unbinds WeChat. For users who are signed in. */
export function WeChatRow() {
  const controller = useSecuritySettings();
  const { wechatName } = controller;
  return (
    <SettingsRow
      title={wechatName ? "解绑微信" : "绑定微信"}
      value={wechatName === "" ? "未绑定" : wechatName}
      onTap={() => controller.toggleWeChat()}
    />
  );
}
