import { showConfirmSheet } from "../../ui/dialogs/confirm_sheet.tsx";

export async function askToMarkRead(): Promise<boolean> {
  const answer = await showConfirmSheet({
    content: "将未读消息标为已读?",
    cancelText: "取消",
    confirmText: "确定",
  });
  return answer === "confirm";
}
