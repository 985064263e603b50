import { parseMentionContent } from "./mentions.ts";
import { ChatMessageContentType } from "./message_codes.ts";

const labels: Record<ChatMessageContentType, string> = {
  [ChatMessageContentType.text]: "",
  [ChatMessageContentType.image]: "[图片]",
  [ChatMessageContentType.orderPlan]: "[方案]",
  [ChatMessageContentType.orderPack]: "[套餐]",
  [ChatMessageContentType.orderPlanlist]: "[计划单]",
  [ChatMessageContentType.coupon]: "[优惠券]",
  [ChatMessageContentType.mutiPlan]: "[多个方案]",
  [ChatMessageContentType.customLink]: "[链接]",
  [ChatMessageContentType.unknown]: "",
};

/** A message in one line, for a list or a notice. `title` is that of the plan or pack on a card. */
export function chatMessagePreviewText(content: string, type: ChatMessageContentType, title = ""): string {
  if (content === "") return "";
  if (type === ChatMessageContentType.text) return parseMentionContent(content).text;
  const hasTitle =
    type === ChatMessageContentType.orderPlan ||
    type === ChatMessageContentType.orderPack ||
    type === ChatMessageContentType.orderPlanlist;
  return labels[type] + (hasTitle ? title : "");
}

/** What stands in place of a recalled message. */
export const recallText = (isMine: boolean, name: string): string =>
  `${isMine ? "你" : name.trim() || "有用户"}撤回了一条消息`;
