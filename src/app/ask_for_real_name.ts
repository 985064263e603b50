import { AppRouter } from "../core/navigation/app_router.ts";
import { askUser } from "../ui/dialogs/ask_user.ts";

/** The backend refuses a call until the user has proved the real name. */
export async function askForRealName(): Promise<void> {
  const agrees = await askUser({
    title: "实名认证",
    content: "根据《互联网信息服务管理办法》相关规定，需要进行实名认证才能继续使用本应用的部分功能。",
    confirmText: "立即认证",
  });
  if (agrees) await AppRouter.push("/my/realNameAuthentication");
}
