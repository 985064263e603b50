import { AppRouter } from "../../core/navigation/app_router.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { SettingsAction, SettingsCard, SettingsRow } from "../../ui/settings/settings_card.tsx";
import { useSecuritySettings } from "./use_security_settings.ts";

export function AccountSecurityPage() {
  const controller = useSecuritySettings();
  const bindPhone = () => controller.openPhoneBinding();
  return (
    <PlainPage title="账号与安全">
      <PageStateView state={controller.loadState} onRetry={() => controller.refresh()}>
        <SettingsCard>
          {controller.phone === "" ? (
            <SettingsRow title="手机号" value="未绑定" onTap={bindPhone} />
          ) : (
            <SettingsRow title="手机号" value={controller.maskedPhone} />
          )}
          <SettingsRow
            title="实名认证"
            value={controller.realNameDone ? "已实名" : "未实名"}
            onTap={() => controller.openRealName()}
          />
        </SettingsCard>
        <SettingsAction title="注销账号" onTap={() => AppRouter.push("/my/setting/unregist")} />
      </PageStateView>
    </PlainPage>
  );
}
