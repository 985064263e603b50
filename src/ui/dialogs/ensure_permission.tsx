import { pause } from "../../kit/pause.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { type AppPermission, PermissionHelper } from "../../platform/permissions.ts";
import { showFloating } from "../overlay/floating_layer.tsx";
import { askUser } from "./ask_user.ts";
import styles from "./ensure_permission.module.css";

/** Time to read why the phone is about to ask. */
const hintMs = 1000;

/** True when the app may use `permission`, if need be after asking the user. `name` is how the user knows it. */
export async function ensurePermission(permission: AppPermission, name: string): Promise<boolean> {
  const status = await PermissionHelper.status(permission);
  if (status === "granted") return true;
  if (status === "permanentlyDenied") {
    const agrees = await askUser({
      title: "温馨提示",
      content: `该功能需要${name}权限才能使用，是否前往设置开启？`,
      confirmText: "去设置",
    });
    if (agrees) await openAppSettings(name);
    return false;
  }
  const hint = showFloating(<PermissionHint />);
  await pause(hintMs);
  const answer = await PermissionHelper.request(permission);
  hint.dispose();
  if (answer === "unavailable") showToastMessage(`${name}无法使用，可能正被其他应用占用`);
  return answer === "granted";
}

/** Opens the phone's settings of this app; where they can't be opened, says what to do there. */
export async function openAppSettings(permissionName: string): Promise<void> {
  if (!(await PermissionHelper.openAppSettings())) {
    showToastMessage(`请在系统设置中手动开启${permissionName}权限`);
  }
}

function PermissionHint() {
  return (
    <div className={styles.hint} role="status">
      <div className={styles.title}>拍照/照片/存储空间/麦克风权限说明</div>
      用于拍摄照片、读取相册来创建和更新头像服务，拒绝后无法上传新的头像，但不影响产品其他功能的使用。
    </div>
  );
}
