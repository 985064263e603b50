import { AppRouter } from "../../core/navigation/app_router.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Container } from "../../kit/container.ts";
import { Unasked } from "../../kit/unasked.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { NotificationPermission } from "../push_settings/notification_permission.ts";
import { AppPushConfigType } from "../push_settings/push_setting_models.ts";
import { PushSettingService } from "../push_settings/push_setting_service.ts";

const newsOfExperts = [AppPushConfigType.subscribePlanUpdate, AppPushConfigType.subscribePackUpdate];

const consumedKey = "expertFollowSubscriptionPromptConsumed";
const sourceKey = "expertFollowSubscriptionPromptSource";
const resultKey = "expertFollowSubscriptionPromptResult";

/** Since the start. Other questions about notifications then stay away. */
export let wasSubscriptionOffered = false;

/** Asks, once and for all, whether the experts whom the user follows may send notifications. */
export async function offerExpertSubscription(isStillHere = () => true): Promise<void> {
  wasSubscriptionOffered = true;
  if (!isStillHere() || PopupScheduler.isBusy) return; // the next follow is soon enough
  if (StorageService.getBool(consumedKey)) return;
  const blocking = PopupScheduler.block();
  const source = AppRouter.currentRoute;
  const agrees = await Unasked.run(() =>
    askUser({
      title: "是否订阅专家的内容更新通知",
      content: "订阅后，该专家发布或更新方案、套餐时，我们会通过通知提醒您。",
      confirmText: "同意接收",
      cancelText: "暂不接收",
      dismissible: false,
    }),
  );
  blocking.dispose();
  await StorageService.setBool(consumedKey, true);
  await StorageService.setString(sourceKey, source);
  await StorageService.setString(resultKey, agrees ? "agreed" : "declined");
  // Where the phone forbids notifications, the settings stay: they count once it allows them.
  if (!agrees || (await NotificationPermission.isEnabled()))
    await Container.find(PushSettingService).switchTypes(newsOfExperts, agrees);
  else await NotificationPermission.ensureEnabled();
}
