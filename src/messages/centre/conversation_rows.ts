import { type ChatServiceModel, platformService } from "../../chat/model/dialog_message.ts";
import { groupNoticeType } from "../../chat/model/group_message.ts";
import { MentionType } from "../../chat/model/mentions.ts";
import { ChatMessageContentType, chatContentTypeOf } from "../../chat/model/message_codes.ts";
import { chatMessagePreviewText } from "../../chat/model/message_preview.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import { once } from "../../core/json/once.ts";
import type { ChatGroupDialogModel } from "./conversation_models.ts";

/** A conversation with a service or in a group, as the message centre shows it. */
export interface ConversationListItem {
  kind: "service" | "group";
  id: number;
  logo: string;
  title: string;
  /** Above the chat with a service that has more to say than "客服会话". */
  pageTitle: string;
  /** Who speaks for the service; else the title. */
  speaker: string;
  speakerLogo: string;
  /** The member of the staff whom the user talks to; 0 in a group. */
  kefuId: number;
  lastText: string;
  time: string;
  /** In milliseconds, to put the newest first; 0 without a time: a service that only greets stands below what was written. */
  order: number;
  unread: number;
  /** Whom unread messages mention: see `MentionType`. */
  isAt: number;
  /** Who has mentioned everybody. */
  atText: string;
  /** The service that looks after this user. */
  isDedicated: boolean;
}

/** A service that has not said anything yet greets the user. */
function greetingOf({ serviceId, defaultServiceId }: ChatServiceModel): string {
  if (serviceId === defaultServiceId) return "专属客服很高兴为您服务";
  return serviceId === platformService ? "平台客服很高兴为您服务" : "";
}

const orderOf = (time: string): number => tryParseDateTime(time)?.getTime() ?? 0;

const conversationItemFromService = (service: ChatServiceModel): ConversationListItem => ({
  kind: "service",
  id: service.serviceId,
  logo: service.serviceLogo.trim(),
  title: service.serviceName,
  pageTitle: (service.parentId > 0 && service.kefuName) || service.pageTitle,
  speaker: service.kefuName || service.serviceName,
  speakerLogo: service.kefuLogo || service.serviceLogo,
  kefuId: Math.trunc(service.kefuId),
  lastText:
    service.lastContent === null
      ? greetingOf(service)
      : chatMessagePreviewText(service.lastContent, chatContentTypeOf(service.lastType)).trim(),
  time: service.lastTime,
  order: orderOf(service.lastTime),
  unread: service.unReadCnt,
  isAt: MentionType.nobody,
  atText: "",
  isDedicated: service.serviceId === service.defaultServiceId,
});

const logoOfGroup = ({ logo }: ChatGroupDialogModel) => logo.trim() || "assets/images/chat/chat_group.png";

const conversationItemFromGroup = (group: ChatGroupDialogModel): ConversationListItem => ({
  kind: "group",
  id: group.id,
  logo: logoOfGroup(group),
  title: group.name,
  pageTitle: "",
  speaker: group.name,
  speakerLogo: logoOfGroup(group),
  kefuId: 0,
  lastText: group.isRevoke
    ? "消息已撤回"
    : chatMessagePreviewText(group.content, groupContentTypeOf(group.contentType)).trim(),
  time: group.contentTime,
  order: orderOf(group.contentTime),
  unread: group.unReadCnt,
  isAt: group.isAt,
  atText: group.userIdAt.trim(),
  isDedicated: false,
});

/** A notice of the group is a text, too. */
const groupContentTypeOf = (code: number) =>
  code === groupNoticeType ? ChatMessageContentType.text : chatContentTypeOf(code);

/** A row is made once for each record: with two thousand of them only what has changed is drawn again. */
const made = new WeakMap<object, ConversationListItem>();

function itemOf<T extends object>(
  record: T,
  make: (record: T) => ConversationListItem,
): ConversationListItem {
  const item = made.get(record) ?? make(record);
  made.set(record, item);
  return item;
}

/** Services and groups are numbered each by themselves. */
export const conversationKey = ({ kind, id }: ConversationListItem) => id && `${kind}_${id}`;

/** All conversations, the newest first. */
export const conversationsOf = (
  services: readonly ChatServiceModel[],
  groups: readonly ChatGroupDialogModel[],
): ConversationListItem[] =>
  [
    ...services.map((service) => itemOf(service, conversationItemFromService)),
    ...groups.map((group) => itemOf(group, conversationItemFromGroup)),
  ]
    .sort((a, b) => b.order - a.order)
    .filter(once(conversationKey));

/** What precedes the last text of a conversation in which the user was called. */
export function mentionLabelOf({ isAt, atText }: ConversationListItem, colon = ":"): string {
  if (isAt === MentionType.everybody) return `[${atText || "有人"}${colon}@所有人]`;
  return isAt === MentionType.members ? "[有人@我]" : "";
}
