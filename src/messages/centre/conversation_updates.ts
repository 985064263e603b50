import { lightFormat } from "date-fns";
import { chatTimeOf } from "../../chat/model/chat_time.ts";
import type { ChatDialogMessage, ChatServiceModel } from "../../chat/model/dialog_message.ts";
import {
  type ChatGroupMessageModel,
  groupMessageAtKind,
  groupMessageAtName,
  isOwnGroupMessage,
} from "../../chat/model/group_message.ts";
import { MentionType } from "../../chat/model/mentions.ts";
import { ChatMessageContentType, ChatMessageSendType } from "../../chat/model/message_codes.ts";
import { recallText } from "../../chat/model/message_preview.ts";
import type { ChatGroupDialogModel } from "./conversation_models.ts";

/** The backend has more than one way to write a time. Written like this, the later one is the greater. */
const timeTextOf = (createTime: string): string => {
  const time = chatTimeOf(createTime);
  return time ? lightFormat(time, "yyyy-MM-dd HH:mm:ss") : "";
};

/**
 * The conversation after a message: the same one when it knew of it, as when the message comes late. `isSeen` when the user
 * reads it as it comes.
 */
export function serviceAfter(
  service: ChatServiceModel,
  message: ChatDialogMessage,
  isSeen: boolean,
): ChatServiceModel {
  const knownTime = timeTextOf(service.lastTime);
  const lastTime = timeTextOf(message.createTime) || knownTime;
  const isLast = lastTime === knownTime && message.content === service.lastContent;
  if (isLast || lastTime < knownTime) return service;
  if (message.send !== ChatMessageSendType.kfToUser) return { ...service, lastTime };
  return {
    ...service,
    lastTime,
    lastContent: message.content,
    lastType: message.type,
    unReadCnt: service.unReadCnt + Number(!isSeen),
  };
}

export function groupAfter(
  group: ChatGroupDialogModel,
  message: ChatGroupMessageModel,
  isSeen: boolean,
): ChatGroupDialogModel {
  if (message.id > 0 && message.id <= group.detailId) return group;
  const isAt = isSeen || isOwnGroupMessage(message) ? MentionType.nobody : groupMessageAtKind(message);
  const mention = isAt !== MentionType.nobody && {
    isAt,
    userIdAt: isAt === MentionType.everybody ? groupMessageAtName(message) : "",
  };
  return {
    ...group,
    content: message.content,
    contentType: message.type,
    contentTime: timeTextOf(message.createTime) || group.contentTime,
    detailId: message.id,
    isRevoke: false,
    unReadCnt: group.unReadCnt + Number(!isSeen && !isOwnGroupMessage(message)),
    ...mention,
  };
}

/**
 * A list may not say, or no longer, that somebody has called the user. He has seen it, perhaps on another phone, when the
 * list knows that message and counts nothing unread.
 */
export function keepMention(group: ChatGroupDialogModel, shown: ChatGroupDialogModel): ChatGroupDialogModel {
  const isSeen = group.unReadCnt === 0 && group.detailId >= shown.detailId;
  if (shown.isAt === MentionType.nobody || isSeen) return group;
  return { ...group, isAt: group.isAt || shown.isAt, userIdAt: group.userIdAt.trim() || shown.userIdAt };
}

export const serviceAfterRecall = (
  service: ChatServiceModel,
  { send, kefuName }: ChatDialogMessage,
): ChatServiceModel => ({
  ...service,
  lastContent: recallText(send === ChatMessageSendType.userToKf, kefuName),
  lastType: ChatMessageContentType.text,
});

/** Only its last message stands in the row. */
export function groupAfterRecall(
  group: ChatGroupDialogModel,
  message: ChatGroupMessageModel,
): ChatGroupDialogModel {
  if (group.detailId > 0 && group.detailId !== message.id) return group;
  const content = recallText(isOwnGroupMessage(message), message.senderName);
  return { ...group, content, contentType: ChatMessageContentType.text, isRevoke: false };
}
