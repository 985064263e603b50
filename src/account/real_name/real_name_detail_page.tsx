import { useEffect } from "react";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { SettingsCard, SettingsRow } from "../../ui/settings/settings_card.tsx";
import { useUserService } from "../user_service.ts";
import { maskIdNumber, maskName } from "./identity.ts";

export function RealNameDetailPage() {
  const users = useUserService();
  useEffect(() => void users.loadUserInfo(), [users]);
  return (
    <PlainPage title="实名认证信息">
      <SettingsCard>
        <SettingsRow title="实名认证" value={maskName(users.user?.realName ?? "")} />
        <SettingsRow title="证件类型" value="身份证" />
        <SettingsRow title="身份证号" value={maskIdNumber(users.user?.cardId ?? "")} />
      </SettingsCard>
    </PlainPage>
  );
}
