/*
 * Lists the app's settings, with rows that lead to further pages, and offers to clear the caches
 * and to sign out. The page observes the user service and the update manager: the WeChat row and
 * the sign-out button are there only while somebody is signed in, and the row about the app is
 * marked when there is an update.
 */
import { WeChatRow } from "../../account/security/wechat_row.tsx";
import { useUserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { openProfile } from "../../pages/account_pages.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { SettingsAction, SettingsCard, SettingsRow } from "../../ui/settings/settings_card.tsx";
import { UpdateManager } from "../../update/update_manager.ts";
import { offerToClearCaches } from "./clear_cache_sheet.tsx";

export function SettingsPage() {
  const users = useUserService();
  const { hasUpdate } = useView(Container.find(UpdateManager));
  const route = useRoute();
  const leave = async () => {
    // The page closes only after the logout is done; if that rejects, it stays open.
    await users.logout();
    route.close();
  };
  return (
    <PlainPage title="设置">
      <SettingsCard>
        <SettingsRow title="个人信息" onTap={() => openProfile()} />
        <PageRow title="个性化广告" path="/my/setting/adSetting" />
        <PageRow title="通知设置" path="/my/setting/pushSetting" />
        <PageRow title="视频设置" path="/my/setting/videoSetting" />
        {users.loggedIn && <WeChatRow />}
      </SettingsCard>
      <SettingsCard>
        <SettingsRow title="清除缓存" onTap={offerToClearCaches} />
      </SettingsCard>
      <SettingsCard>
        <PageRow title="关于我们" path="/my/about" hasNews={hasUpdate} />
      </SettingsCard>
      {users.loggedIn && <SettingsAction title="退出登录" onTap={leave} />}
    </PlainPage>
  );
}

/**
 * Takes `path` out of the props, so that the row itself receives just its title and the mark for
 * news.
 */
const PageRow = ({ path, ...row }: { title: string; path: string; hasNews?: boolean }) => (
  <SettingsRow {...row} onTap={() => AppRouter.push(path)} />
);
