import { showToastMessage } from "../../kit/toast.ts";
import { PermissionHelper } from "../../platform/permissions.ts";
import { openAppSettings } from "../../ui/dialogs/ensure_permission.tsx";

/** Whether the phone lets the app notify its user. */
export const NotificationPermission = {
  /** Safari has no notifications for an app that doesn't stand on the home screen: there is nothing to allow yet. */
  isMissing: () => !("Notification" in globalThis),

  isEnabled: async () => (await PermissionHelper.status("notification")) === "granted",

  /** Lets the phone ask the user and, where it won't, leads to its settings. True when notifications are allowed now. */
  async ensureEnabled(): Promise<boolean> {
    if (await NotificationPermission.isEnabled()) return true;
    if (NotificationPermission.isMissing()) {
      showToastMessage("请先将赛澜汇添加到主屏幕，再开启通知");
      return false;
    }
    const isGranted = (await PermissionHelper.request("notification")) === "granted";
    if (!isGranted) await openAppSettings("通知");
    return isGranted;
  },
};
