import { AppConfigStore, configItemJsonMap } from "../../../core/config/config_store.ts";
import { Container } from "../../../kit/container.ts";
import { askUser } from "../../../ui/dialogs/ask_user.ts";
import { showConfirmSheet } from "../../../ui/dialogs/confirm_sheet.tsx";

/** The texts of a question, as far as the editors have written them. */
function editedTexts(title: string): Record<string, string | undefined> {
  const texts = configItemJsonMap(Container.find(AppConfigStore).findResource(title));
  return Object.fromEntries(Object.entries(texts).filter(([, text]) => typeof text === "string")) as Record<
    string,
    string
  >;
}

/** One of the plan's matches is under way. */
export async function askToBuyAfterStart(): Promise<boolean> {
  const { title, content, button1, button2 } = editedTexts("planDetail_buyAfterStart");
  return askUser({
    look: "card",
    title,
    content: content ?? "该方案内包含已开始比赛 是否继续付费查阅？",
    cancelText: button1 ?? "取消",
    confirmText: button2 ?? "继续购买",
  });
}

/** `left` is how many plans the user may still open today. */
export async function askToUnlockAsVip(left: number): Promise<boolean> {
  const { title = "VIP解锁", DialogTip } = editedTexts("vip_free_config");
  return askUser({
    look: "card",
    title,
    content: DialogTip?.replaceAll("UNLOCK_NUM", String(left)) ?? `是否使用VIP解锁该方案\n剩余次数${left}`,
    contentAlign: "center",
    confirmText: "解锁",
  });
}

/** Only followers get their diamonds back. Undefined when the user does neither. */
export async function askToFollowFirst(): Promise<boolean | undefined> {
  const answer = await showConfirmSheet({
    title: "专家已设置粉丝不中退款",
    content: "您需要关注该专家以后，购买该方案才能享受不中退款。",
    cancelText: "不关注并支付",
    confirmText: "关注并支付",
    dismissible: true,
  });
  return answer && answer === "confirm";
}
