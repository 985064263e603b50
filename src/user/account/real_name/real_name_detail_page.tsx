import { useEffect } from "react";
import { SettingsCard, SettingsPageFrame, SettingsRow } from "../../settings/settings_page.tsx";
import { useUserService } from "../user_service.ts";
import { maskIdNumber, maskName } from "./identity.ts";

export function RealNameDetailPage() {
  const users = useUserService();
  useEffect(() => void users.loadUserInfo(), [users]);
  return (
    <SettingsPageFrame title="实名认证信息">
      <SettingsCard>
        <SettingsRow title="实名认证" value={maskName(users.user?.realName ?? "")} />
        <SettingsRow title="证件类型" value="身份证" />
        <SettingsRow title="身份证号" value={maskIdNumber(users.user?.cardId ?? "")} />
      </SettingsCard>
    </SettingsPageFrame>
  );
}
