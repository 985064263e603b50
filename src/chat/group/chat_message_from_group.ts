/*
 * Turns a group message from the backend into the `ChatMessage` that both kinds of chats show.
 * Whatever can't be shown becomes a placeholder text or is marked hidden, but a message is
 * returned in each case. History goes through the same conversion and then also hides notices that
 * mattered only at the moment they came.
 */
import { type ChatMessage, unknownContentText } from "../conversation/chat_message.ts";
import { chatTimeOf } from "../model/chat_time.ts";
import {
  type ChatGroupMessageModel,
  groupNoticeType,
  isOwnGroupMessage,
  mentionContentOf,
  mentionsMe,
} from "../model/group_message.ts";
import {
  ChatGroupSendRoleType,
  ChatMessageContentType,
  ChatMessageSystemType,
  chatContentTypeOf,
} from "../model/message_codes.ts";

const knownRoles: readonly number[] = Object.values(ChatGroupSendRoleType);

export function chatMessageFromGroup(message: ChatGroupMessageModel): ChatMessage {
  const { id, content, sender, senderName, senderAvatar, senderRole, isRevoke } = message;
  const type = chatContentTypeOf(message.type);
  // Either sign is enough: the role of the sender or the type of the message.
  const isNotice = senderRole === ChatGroupSendRoleType.system || message.type === groupNoticeType;
  // Coupons are for one person.
  const isUnknown = type === ChatMessageContentType.unknown || type === ChatMessageContentType.coupon;
  // Notices keep their type and content even when the type is unknown, so the upgrade hint
  // replaces only what a member sent. A time of null gets no label and can't be recalled. A
  // missing or unknown role hides even a notice.
  return {
    id,
    ...(isUnknown && !isNotice
      ? { type: ChatMessageContentType.text, content: unknownContentText }
      : { type, content: type === ChatMessageContentType.text ? mentionContentOf(message).text : content }),
    time: chatTimeOf(message.createTime)?.getTime() ?? null,
    isMine: isOwnGroupMessage(message),
    writer: { id: sender, name: senderName, avatar: senderAvatar, role: senderRole },
    isRecalled: isRevoke,
    isNotice,
    isHidden: !knownRoles.includes(senderRole ?? -1) || (isNotice && content === ""),
    mentionsMe: mentionsMe(message),
  };
}

const { inviteUser, inviteKefu, deleteMember, quitGroup, groupDisable, groupUpdate } = ChatMessageSystemType;
/** Others, such as that somebody was muted, matter to those who are there as it happens. */
const lastingNotices: readonly number[] = [
  inviteUser,
  inviteKefu,
  deleteMember,
  quitGroup,
  groupDisable,
  groupUpdate,
];

/** A message of the history. */
export function pastChatMessageFromGroup(message: ChatGroupMessageModel): ChatMessage {
  const read = chatMessageFromGroup(message);
  // Only messages of the notice type are judged by their tag; one that is a notice merely by its
  // sender's role stays.
  const hasPassed = message.type === groupNoticeType && !lastingNotices.includes(message.tag);
  return { ...read, isHidden: read.isHidden || hasPassed };
}
