import { AppRouter } from "../../core/navigation/app_router.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { PermissionHelper } from "../../platform/permissions.ts";
import { showAlertDialog } from "../../ui/dialogs/app_dialog.tsx";
import { openAppSettings } from "../../ui/dialogs/ensure_permission.tsx";

const consumedKey = "expertFollowSubscriptionPromptConsumed";
const sourceKey = "expertFollowSubscriptionPromptSource";
const resultKey = "expertFollowSubscriptionPromptResult";

/** Asks, once and for all, whether the experts whom the user follows may send notifications. */
export async function offerExpertSubscription(): Promise<void> {
  if (StorageService.getBool(consumedKey)) return;
  const source = AppRouter.currentRoute;
  const answer = await showAlertDialog(
    {
      title: "是否订阅专家的内容更新通知",
      content: "订阅后，该专家发布或更新方案、套餐时，我们会通过通知提醒您。",
      confirmText: "同意接收",
      cancelText: "暂不接收",
    },
    { barrierDismissible: false },
  );
  const agrees = answer === "confirm";
  await StorageService.setBool(consumedKey, true);
  await StorageService.setString(sourceKey, source);
  await StorageService.setString(resultKey, agrees ? "agreed" : "declined");
  if (agrees) await allowNotifications();
}

async function allowNotifications(): Promise<void> {
  if ((await PermissionHelper.status("notification")) === "granted") return;
  if ((await PermissionHelper.request("notification")) !== "granted") await openAppSettings("通知");
}
