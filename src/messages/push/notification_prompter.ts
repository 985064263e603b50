import { wasSubscriptionOffered } from "../../account/follow/expert_subscription.ts";
import { NotificationPermission } from "../../account/push_settings/notification_permission.ts";
import { AppPushConfigType } from "../../account/push_settings/push_setting_models.ts";
import { PushSettingService } from "../../account/push_settings/push_setting_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Container } from "../../kit/container.ts";
import { pause } from "../../kit/pause.ts";
import { Single } from "../../kit/tasks.ts";
import { Unasked } from "../../kit/unasked.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";

const consumedKey = "androidPushPermissionPromptConsumed";
const resultKey = "androidPushPermissionPromptResult";
const tries = 7;
const retryMs = 700;

/** Asks, once and for all, whether the app may notify its user, at a moment when nothing else asks. */
class Prompter {
  private readonly checks = new Single();

  async checkAndPrompt(): Promise<void> {
    await this.checks.run(async () => {
      if (!(await isQuiet()) || wasSubscriptionOffered || StorageService.getBool(consumedKey)) return;
      if (!(await NotificationPermission.isEnabled())) await Unasked.run(() => this.prompt());
    });
  }

  private async prompt(): Promise<void> {
    const blocking = PopupScheduler.block();
    const accepts = await askUser({
      title: "开启通知，及时获取重要提醒",
      content: "开启后可及时收到比赛动态、方案更新、专家开播和活动消息。",
      confirmText: "去开启",
      cancelText: "暂不开启",
      dismissible: false,
    });
    blocking.dispose();
    await StorageService.setBool(consumedKey, true);
    await StorageService.setString(resultKey, accepts ? "accepted" : "dismissed");
    if (accepts) await NotificationPermission.ensureEnabled();
    // Who will be asked once more from the home screen has switched nothing off, there or on his other phones.
    else if (!NotificationPermission.isMissing())
      await Container.find(PushSettingService).switchTypes([AppPushConfigType.notification], false);
  }
}

/** Waits a little for a pop-up that is open. Over another page nobody is asked. */
async function isQuiet(): Promise<boolean> {
  for (let attempt = 1; PopupScheduler.isBusy; attempt++) {
    if (attempt === tries) return false;
    await pause(retryMs);
  }
  return AppRouter.isMainPageFree;
}

export const NotificationPermissionPrompter = new Prompter();
