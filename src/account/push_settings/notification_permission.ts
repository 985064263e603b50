import { PermissionHelper } from "../../platform/permissions.ts";
import { openAppSettings } from "../../ui/dialogs/ensure_permission.tsx";

/** Whether the phone lets the app notify its user. */
export const NotificationPermission = {
  isEnabled: async () => (await PermissionHelper.status("notification")) === "granted",

  /** Lets the phone ask the user and, where it won't, leads to its settings. True when notifications are allowed now. */
  async ensureEnabled(): Promise<boolean> {
    if (await NotificationPermission.isEnabled()) return true;
    const isGranted = (await PermissionHelper.request("notification")) === "granted";
    if (!isGranted) await openAppSettings("通知");
    return isGranted;
  },
};
