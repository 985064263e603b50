import {
  anyAsInt,
  anyAsText,
  type Infer,
  int,
  optional,
  orMember,
  record,
  rowsOrNone,
  text,
  unread,
} from "../../core/json/schema.ts";
import { Session } from "../../core/session.ts";
import { recallMark } from "./dialog_message.ts";
import { MentionType, parseMentionContent } from "./mentions.ts";

export const ChatGroupMessageModel = record({
  content: anyAsText,
  createTime: anyAsText,
  groupDialogId: int,
  groupDialogName: text,
  groupLogo: text,
  id: int,
  /** The user's id. */
  sender: text,
  senderAvatar: text,
  senderName: text,
  /** See `ChatGroupSendRoleType`. */
  senderRole: optional(int),
  /** Of a notice: see `ChatMessageSystemType`. */
  tag: int,
  to: text,
  toAvatar: unread(text),
  toName: unread(text),
  toRole: unread(int),
  type: int,
  isRevoke: recallMark,
  /** 1 mentions the reader, 2 everybody. */
  isAt: anyAsInt,
  userIdAt: anyAsText,
  mentionType: anyAsInt,
  memberIds: orMember("mentions", anyAsText),
});
export type ChatGroupMessageModel = Infer<typeof ChatGroupMessageModel>;

/** The `type` of a notice in a group. */
export const groupNoticeType = 55;

export const GroupMemberModel = record({
  createTime: unread(text),
  groupDialogId: unread(int),
  id: int,
  inviterKefuId: unread(int),
  isLeader: unread(int),
  memberAvatar: text,
  /** The user's id. */
  memberId: text,
  memberName: text,
  remark: unread(text),
  /** As in `ChatGroupSendRoleType`. */
  role: int,
  status: unread(int),
  /** 1 for one who may not write. */
  mute: anyAsInt,
});
export type GroupMemberModel = Infer<typeof GroupMemberModel>;

export const GroupDialogDetail = record({
  id: int,
  name: text,
  logo: text,
  createTime: unread(text),
  leaderKefuId: unread(int),
  leaderKefuName: unread(text),
  remark: unread(text),
  /** 0 for a group, or a membership, that has ended. */
  status: optional(int),
  memberStatus: optional(int),
  /** 1 while nobody may write. */
  mute: anyAsInt,
  maxNum: anyAsInt,
  notice: anyAsText,
});
export type GroupDialogDetail = Infer<typeof GroupDialogDetail>;

export const GroupChatInfo = record({
  groupDialogDto: GroupDialogDetail,
  memberList: rowsOrNone(GroupMemberModel),
  notice: anyAsText,
  maxNum: anyAsInt,
});
export type GroupChatInfo = Infer<typeof GroupChatInfo>;

export const isOwnGroupMessage = ({ sender }: ChatGroupMessageModel): boolean =>
  sender !== "" && sender === Session.userId;

export const mentionContentOf = ({ content, mentionType, memberIds }: ChatGroupMessageModel) =>
  parseMentionContent(content, { mentionType, memberIds });

export function mentionsMe(message: ChatGroupMessageModel): boolean {
  if (Session.userId === "") return false;
  const { mentionType, ids } = mentionContentOf(message);
  return mentionType === MentionType.everybody || ids.includes(Session.userId);
}

/** Whom the list of conversations shows as mentioned: the reader, everybody or nobody. */
export function groupMessageAtKind(message: ChatGroupMessageModel): MentionType {
  if (message.isAt === MentionType.members || message.isAt === MentionType.everybody) return message.isAt;
  if (mentionContentOf(message).mentionType === MentionType.everybody) return MentionType.everybody;
  return mentionsMe(message) ? MentionType.members : MentionType.nobody;
}

/** Who has mentioned everybody. */
export const groupMessageAtName = ({ userIdAt, senderName }: ChatGroupMessageModel): string =>
  (userIdAt || senderName).trim();
