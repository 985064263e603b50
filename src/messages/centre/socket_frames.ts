import { ChatsInFront, type ConversationId } from "../../chat/conversation/chats_in_front.ts";
import { ChatDialogMessage, type ChatServiceModel } from "../../chat/model/dialog_message.ts";
import {
  ChatGroupMessageModel,
  groupMessageAtKind,
  isOwnGroupMessage,
} from "../../chat/model/group_message.ts";
import { MentionType } from "../../chat/model/mentions.ts";
import {
  ChatGroupSendRoleType,
  ChatMessageSendType,
  ChatMessageSystemType,
  chatContentTypeOf,
} from "../../chat/model/message_codes.ts";
import { chatMessagePreviewText } from "../../chat/model/message_preview.ts";
import { parseIntOrZero } from "../../core/json/schema.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { DisposableStore } from "../../kit/disposable.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { SocketEventType } from "../../socket/socket_types.ts";
import { InAppNoticeOverlay } from "../notices/in_app_notice_overlay.tsx";
import { LiveAppointmentReminder } from "../push/live_appointment_reminder.ts";
import { announceMessage, announceUserMessage, withdrawAnnouncement } from "./announce.ts";
import type { ChatGroupDialogModel } from "./conversation_models.ts";
import { groupAfter, groupAfterRecall, serviceAfter, serviceAfterRecall } from "./conversation_updates.ts";
import type { MessageCenterController } from "./message_center_controller.ts";
import { UserMessageContentType, UserMessageFrame, UserMessageType } from "./user_messages.ts";

const mostRemembered = 500;
/** The chat hides what such a one writes. */
const unknownRole = -1;

/** Keeps the centre as the backend says it is, and announces what the user doesn't see by himself. */
export class SocketFrames extends DisposableStore {
  /** A line that was lost may bring a message a second time. */
  private readonly heard = new Set<string>();

  constructor(private readonly centre: MessageCenterController) {
    super();
    const ofUser =
      <T>(hear: (message: T, tag: string) => void) =>
      (message: T, tag: string) => {
        if (Session.isSignedIn) hear.call(this, message, tag);
      };
    const { chatMessage, groupMessage, userCenterMessage } = SocketEventType;
    this.add(AppSocketClient.on(chatMessage, ChatDialogMessage, ofUser(this.hearService)));
    this.add(AppSocketClient.on(groupMessage, ChatGroupMessageModel, ofUser(this.hearGroup)));
    this.add(AppSocketClient.on(userCenterMessage, UserMessageFrame, ofUser(this.hearUserMessage)));
  }

  private hearService(message: ChatDialogMessage): void {
    const { id, send, tag } = message;
    if (!this.noteHeard("service", id, tag)) return;
    if (tag === ChatMessageSystemType.recall) this.recallFromService(message);
    // Somebody else may have taken over.
    else if (send === ChatMessageSendType.systemToUser) this.centre.loadSoon();
    else this.takeFromService(message);
  }

  private recallFromService(message: ChatDialogMessage): void {
    const id = message.serviceId || ChatsInFront.serviceInFront;
    withdrawAnnouncement({ kind: "service", id }, message.id);
    this.centre.services.change(
      ({ serviceId }) => serviceId === id,
      (service) => serviceAfterRecall(service, message),
    );
  }

  private takeFromService(message: ChatDialogMessage): void {
    const { id, serviceId, parentId, send, type, content, kefuName, kefuLogo } = message;
    const { services } = this.centre;
    const isMeant = (service: ChatServiceModel) => service.serviceId === serviceId;
    const known = services.rows.find(isMeant);
    // An answer on its way may count this message, or not.
    if (!known || this.centre.isLoading) this.centre.loadSoon();
    if (known?.unReadCnt === 0 && serviceAfter(known, message, false) === known) return; // read already
    const conversation: ConversationId = { kind: "service", id: serviceId };
    const isSeen = ChatsInFront.isInFront(conversation);
    services.change(isMeant, (service) => serviceAfter(service, message, isSeen));
    if (send !== ChatMessageSendType.kfToUser || serviceId < 1) return;
    const text = chatMessagePreviewText(content, chatContentTypeOf(type));
    announceMessage(conversation, {
      messageId: id,
      title: kefuName || (known?.serviceName ?? ""),
      pageTitle: (parentId > 0 && kefuName) || known?.pageTitle,
      image: kefuLogo || known?.serviceLogo,
      content: text,
    });
  }

  private hearGroup(message: ChatGroupMessageModel, frameTag: string): void {
    const { id, tag, senderRole, to } = message;
    if (!this.noteHeard("group", id, tag)) return;
    const groupId = message.groupDialogId || parseIntOrZero(frameTag);
    const isMeant = (group: ChatGroupDialogModel) => group.id === groupId;
    if (tag === ChatMessageSystemType.recall) {
      withdrawAnnouncement({ kind: "group", id: groupId }, id);
      this.centre.groups.change(isMeant, (group) => groupAfterRecall(group, message));
    } else if (senderRole !== ChatGroupSendRoleType.system) this.takeFromGroup(groupId, message, isMeant);
    // The group looks otherwise now, or is none of the user's any more.
    else if (to === "" || to === Session.userId) this.centre.loadSoon();
  }

  private takeFromGroup(
    groupId: number,
    message: ChatGroupMessageModel,
    isMeant: (group: ChatGroupDialogModel) => boolean,
  ): void {
    const content = chatMessagePreviewText(message.content, chatContentTypeOf(message.type));
    if (content === "" || groupId < 1) return;
    const { groups } = this.centre;
    const known = groups.rows.find(isMeant);
    if (!known) this.centre.loadSoon();
    if (known?.unReadCnt === 0 && groupAfter(known, message, false) === known) return; // read already
    const conversation: ConversationId = { kind: "group", id: groupId };
    const isSeen = ChatsInFront.isInFront(conversation);
    groups.change(isMeant, (group) => groupAfter(group, message, isSeen));
    if (isOwnGroupMessage(message) || message.senderRole === unknownRole) return;
    announceMessage(conversation, {
      messageId: message.id,
      title: message.groupDialogName || (known?.name ?? ""),
      image: message.groupLogo || known?.logo,
      icon: "assets/images/chat/chat_group.png",
      content,
      mentionsMe: groupMessageAtKind(message) === MentionType.members,
    });
  }

  private hearUserMessage(message: UserMessageFrame): void {
    if (!this.noteHeard("user", message.id)) return;
    this.centre.noticeAt = Date.now();
    this.centre.loadSoon();
    if (Container.find(InAppNoticeOverlay).isSilenced) return;
    const { type1, type2, userId, relateData } = message;
    if (type1 === UserMessageType.subscribe && type2 === UserMessageContentType.subscribeLiveStart) {
      const roomId = parseIntOrZero(relateData);
      if (roomId > 0) void Container.find(LiveAppointmentReminder).enqueue({ expertId: userId, roomId });
    } else announceUserMessage(message);
  }

  /** False for what has been heard before. */
  private noteHeard(kind: string, id: number, tag = 0): boolean {
    const key = `${kind} ${id} ${tag}`;
    if (id === 0) return true; // nothing tells it from another
    if (this.heard.has(key)) return false;
    if (this.heard.size === mostRemembered) this.heard.clear();
    this.heard.add(key);
    return true;
  }
}
