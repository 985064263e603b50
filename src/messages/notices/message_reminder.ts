/*
 * Reminds a user of his newest unread message with an in-app notice, once at the start and again
 * whenever another user id appears in the session. Each reminder loads the settings and waits,
 * then checks that the same user is still there, wants reminders and isn't already looking at the
 * message centre.
 */
import { PushSettingService } from "../../account/push_settings/push_setting_service.ts";
import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { pause } from "../../kit/pause.ts";
import { isCentreInSight } from "../centre/announce.ts";
import { categoryOf, UserMessageType } from "../centre/user_messages.ts";
import { InAppNoticeOverlay, pendingMs } from "./in_app_notice_overlay.tsx";

const afterLaunchMs = 6_000;

/** From now on the user is reminded, a while after the launch and after each login, of what he has not read yet. */
export function startReminding(): void {
  // Logging out sets this to an empty id, so the same user is reminded again after his next login,
  // but not when something else in his session changes.
  let reminded = Session.userId;
  void remindOfMessages();
  Session.changes.on(() => {
    if (Session.userId !== "" && Session.userId !== reminded) void remindOfMessages();
    reminded = Session.userId;
  });
}

async function remindOfMessages(): Promise<void> {
  const { userId } = Session;
  const settings = Container.find(PushSettingService);
  // 6 s less the overlay's own 3 s leaves 3 s here, so the card appears about 6 s after the start.
  const waitMs = afterLaunchMs - pendingMs; // a notice itself waits for others
  await Promise.all([Session.isSignedIn && settings.loadConfigs(), pause(waitMs)]);
  const user = Container.find(UserService).user;
  const newest = user?.unReadMsg ? user.unReadNewMsg : null;
  if (!newest || userId !== Session.userId || !settings.isMessageReminderEnabled) return;
  if (isCentreInSight()) return;
  Container.find(InAppNoticeOverlay).addMessage({
    id: `reminder_${newest.createTime}`,
    title: newest.name,
    content: newest.content,
    image: newest.logo,
    icon: categoryOf(newest.type).icon || undefined,
    action: newest.type === UserMessageType.subscribe ? "查看" : "回复",
    isUnread: true,
    onTap: () => AppRouter.push("/messageCenter"),
  });
}
