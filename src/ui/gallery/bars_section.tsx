/*
 * Shows the app bars and a small settings page in sample frames of fixed height. Nothing is stored
 * here: taps on the actions, rows and the switch end in a toast, and the switch is handed a
 * constant value, so its handler runs without changing what it is given.
 */
import { showToastMessage } from "../../kit/toast.ts";
import { BarAction } from "../bars/bar_action.tsx";
import { CloseAppBar, CommonAppBar, TransparentAppBar } from "../bars/common_app_bar.tsx";
import { PlainPage } from "../bars/plain_page.tsx";
import { SettingsAction, SettingsCard, SettingsRow, SettingsSwitch } from "../settings/settings_card.tsx";
import { Sample } from "./sample.tsx";
import { longText } from "./sample_data.ts";

export function BarsSection() {
  // The second bar sets a long title beside an action, where both need the same width. The
  // transparent bar gets a gradient below it that fills the rest of the frame. Of the two settings
  // rows only the second has an onTap.
  return (
    <>
      <Sample name="CommonAppBar" height={45}>
        <CommonAppBar title="专家主页" />
      </Sample>
      <Sample name="CommonAppBar" note="actions, 很长的标题" height={45}>
        <CommonAppBar
          title={longText}
          actions={<BarAction onTap={() => showToastMessage("全部已读")}>全部已读</BarAction>}
        />
      </Sample>
      <Sample name="TransparentAppBar" height={120}>
        <TransparentAppBar />
        <div style={{ flex: 1, background: "linear-gradient(160deg, #3d4a6b, #a33848)" }} />
      </Sample>
      <Sample name="CloseAppBar" height={45}>
        <CloseAppBar onClose={() => showToastMessage("关闭")} />
      </Sample>
      <Sample name="PlainPage" note="SettingsCard, SettingsRow, SettingsSwitch, SettingsAction" height={290}>
        <PlainPage title="账号与安全">
          <SettingsCard>
            <SettingsRow title="手机号" value="138****0001" />
            <SettingsRow title="实名认证" value="未认证" onTap={() => showToastMessage("实名认证")} />
            <SettingsSwitch title="登录提醒" value onChanged={() => showToastMessage("登录提醒")} />
          </SettingsCard>
          <SettingsAction title="注销账号" onTap={() => showToastMessage("注销账号")} />
        </PlainPage>
      </Sample>
    </>
  );
}
