/*
 * Shows `doneText` only if the copy resolves truthy, otherwise a fixed failure text.
 */
import { showToastMessage } from "../kit/toast.ts";
import { copyText } from "../platform/clipboard.ts";

export async function copyAndSaySo(text: string, doneText = "已复制到剪贴板"): Promise<void> {
  showToastMessage((await copyText(text)) ? doneText : "复制失败");
}
