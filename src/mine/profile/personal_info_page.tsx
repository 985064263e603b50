/*
 * Shows the avatar, nickname and invite code of the user, with rows that lead to changing them.
 * The user comes from the shared user service; the page itself keeps just whether the last load
 * failed. It loads when it appears, on retry and after a visit to the invite code page.
 */
import { useCallback, useEffect, useState } from "react";
import { useUserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { UserAvatarImage } from "../../ui/images/logo_images.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { SettingsCard, SettingsRow } from "../../ui/settings/settings_card.tsx";
import { changeAvatar } from "./change_avatar.tsx";

/** By the state of the code that ties the account to whoever invited the user. */
const inviteCodeTexts = ["未绑定", "已绑定", "已失去绑定权益"];

export function PersonalInfoPage() {
  const users = useUserService();
  const { user } = users;
  const [hasFailed, setFailed] = useState(false);
  const load = useCallback(async () => {
    setFailed(false);
    // A null result counts as a failure. The flag was cleared before, so that a retry shows the
    // loading state again.
    setFailed((await users.loadUserInfo()) === null);
  }, [users]);
  useEffect(() => void load(), [load]);
  // The reload picks up a code bound meanwhile. The row takes taps only in state 0, 未绑定.
  const openInviteCode = async () => {
    await AppRouter.push("/my/bindExpertCodePush");
    await load();
  };
  // A known user wins over a failure: a reload that fails leaves the rows on screen.
  const state = user ? "success" : hasFailed ? "failure" : "loading";
  return (
    <PlainPage title="个人信息">
      <PageStateView state={state} onRetry={load}>
        <SettingsCard>
          <SettingsRow
            title="头像"
            value={<UserAvatarImage src={user?.avatar ?? ""} diameter={38} />}
            onTap={changeAvatar}
          />
          <SettingsRow
            title="昵称"
            value={<Answer text={user?.name} />}
            onTap={() => AppRouter.push("/my/setting/setname")}
          />
          <SettingsRow
            title="邀请码"
            value={<Answer text={inviteCodeTexts[user?.expertCode ?? -1]} />}
            onTap={user?.expertCode === 0 ? openInviteCode : undefined}
          />
        </SettingsCard>
      </PageStateView>
    </PlainPage>
  );
}

/** Darker than what other settings say: it is what the page is about. */
const Answer = ({ text }: { text: string | undefined }) => (
  <span style={{ color: "var(--text_secondary)" }}>{text}</span>
);
