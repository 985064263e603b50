import { PushSettingService } from "../../account/push_settings/push_setting_service.ts";
import { ChatsInFront, type ConversationId } from "../../chat/conversation/chats_in_front.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { isLiveRoomPath } from "../../core/navigation/live_room_path.ts";
import { isOnTop } from "../../core/navigation/page_opener.ts";
import { Container } from "../../kit/container.ts";
import { openGroupChat, openServiceChat, openUserMessages } from "../../pages/chat_pages.ts";
import { leaveFullScreen } from "../../platform/full_screen.ts";
import { InAppNoticeOverlay } from "../notices/in_app_notice_overlay.tsx";
import type { InAppNoticeEntry } from "../notices/notice_state.ts";
import { categoryOf, type UserMessageFrame } from "./user_messages.ts";

interface Announcement extends Pick<InAppNoticeEntry, "title" | "content" | "image" | "icon" | "mentionsMe"> {
  messageId: number;
  /** Above the chat with a service. */
  pageTitle?: string;
}

const noticeIdOf = ({ kind, id }: ConversationId) => `${kind}_${id}_`;

/** Whoever looks at the message centre sees there what is new. */
export const isCentreInSight = (): boolean =>
  AppRouter.isCurrentPath("/messageCenter") || AppRouter.isTabShown("/message");

/** Tells of a message, unless the user has it before him or wants no reminders. */
export function announceMessage(conversation: ConversationId, announcement: Announcement): void {
  const isInSight = isCentreInSight() || ChatsInFront.isInFront(conversation);
  if (isInSight || !Container.find(PushSettingService).isMessageReminderEnabled) return;
  Container.find(InAppNoticeOverlay).addMessage({
    ...announcement,
    id: noticeIdOf(conversation) + announcement.messageId,
    isChat: true,
    isUnread: true,
    onTap: () => openConversation(conversation, announcement),
  });
}

/** The user has opened the conversation by himself. */
export const withdrawAnnouncements = (conversation: ConversationId): void =>
  Container.find(InAppNoticeOverlay).withdraw(({ id }) => id.startsWith(noticeIdOf(conversation)));

/** The user has gone to the message centre, where all that is unread stands. */
export const withdrawAllAnnouncements = (): void =>
  Container.find(InAppNoticeOverlay).withdraw(({ isUnread }) => isUnread === true);

/** The message has been recalled. */
export const withdrawAnnouncement = (conversation: ConversationId, messageId: number): void =>
  Container.find(InAppNoticeOverlay).withdraw(({ id }) => id === noticeIdOf(conversation) + messageId);

export function announceUserMessage({ id, type1, title1, title2 }: UserMessageFrame): void {
  if (isCentreInSight() || isOnTop(openUserMessages.path, { type: type1 })) return;
  const { title, icon } = categoryOf(type1);
  Container.find(InAppNoticeOverlay).addMessage({
    id: `user_${id || `${title1}_${title2}`}`,
    title: title1,
    content: title2,
    icon: icon || undefined,
    isUnread: true,
    onTap: () => (title ? openUserMessages({ type: type1 }) : AppRouter.push("/messageCenter")),
  });
}

/** One chat takes the place of another; a live room goes on below the service's. */
async function openConversation(
  { kind, id }: ConversationId,
  { pageTitle, mentionsMe = false, messageId }: Announcement,
): Promise<void> {
  const service = { serviceId: id, pageTitle, from: "float" };
  if (kind === "service" && isLiveRoomPath(AppRouter.currentRoute)) {
    leaveFullScreen();
    const { CustomerServicePopup } = await import("../../chat/service/customer_service_popup.tsx");
    return CustomerServicePopup.show(service);
  }
  if (!leaveOpenChat()) return;
  if (kind === "service") await openServiceChat(service);
  else
    await openGroupChat({
      groupId: id,
      focusAtMessageId: messageId,
      showAtBannerOnEntry: mentionsMe,
      scrollToAtMessageOnEntry: mentionsMe,
    });
}

/** With the sheets above it, unless one of them keeps the user. */
function leaveOpenChat(): boolean {
  const { stack } = AppRouter;
  const { topPage } = stack;
  if (topPage?.name !== openServiceChat.path && topPage?.name !== openGroupChat.path) return true;
  const mayGo = stack.leaveUntil((route) => route === topPage);
  if (mayGo) topPage.close();
  return mayGo;
}
