import { UserService } from "../../account/user_service.ts";
import { ChatsInFront, type ConversationId } from "../../chat/conversation/chats_in_front.ts";
import { readGroup } from "../../chat/group/group_chat_api.ts";
import type { ChatServiceModel } from "../../chat/model/dialog_message.ts";
import { MentionType } from "../../chat/model/mentions.ts";
import { readDialog } from "../../chat/service/chat_api.ts";
import { AppLogger, type LogData } from "../../core/log/app_logger.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Session } from "../../core/session.ts";
import { UnreadMessages } from "../../core/unread_messages.ts";
import { Container } from "../../kit/container.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { Service } from "../../kit/service.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { setAppBadge } from "../../platform/app_badge.ts";
import { AppState } from "../../platform/app_state.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { stateOfParts } from "../../ui/page_states/state_of_parts.ts";
import { withdrawAnnouncements } from "./announce.ts";
import { askToMarkRead } from "./ask_to_mark_read.ts";
import {
  type ChatGroupDialogModel,
  fetchGroupList,
  fetchServiceList,
  fetchUserMessageHome,
  type UserMessageHomeItem,
} from "./conversation_models.ts";
import { type ConversationListItem, conversationsOf } from "./conversation_rows.ts";
import { keepMention } from "./conversation_updates.ts";
import { CountedList } from "./counted_list.ts";
import { SocketFrames } from "./socket_frames.ts";
import { UserMessageApi } from "./user_messages.ts";

const reloadMs = 500;

/** For those who have to find out later why a number was wrong. */
const badgeTrace = (event: string, data: LogData) =>
  AppLogger.debug("MessageCenter", `[MSG_BADGE_TRACE] ${event}`, data);

/** Every conversation and every kind of notice of the user, with what is unread in them. */
export class MessageCenterController extends Service {
  readonly services = this.own(
    new CountedList<ChatServiceModel>(fetchServiceList, () => this.recount(), {
      keyOf: ({ serviceId }) => serviceId,
      lastOf: ({ lastTime, lastContent }) => `${lastTime} ${lastContent}`,
      unreadOf: ({ unReadCnt }) => unReadCnt,
      asRead: (service) => ({ ...service, unReadCnt: 0 }),
    }),
  );
  readonly groups = this.own(
    new CountedList<ChatGroupDialogModel>(fetchGroupList, () => this.recount(), {
      keyOf: ({ id }) => id,
      lastOf: ({ detailId, contentTime, content }) => detailId || `${contentTime} ${content}`,
      unreadOf: ({ unReadCnt }) => unReadCnt,
      asRead: (group) => ({ ...group, unReadCnt: 0, isAt: MentionType.nobody, userIdAt: "" }),
      keepHeard: keepMention,
    }),
  );
  readonly categories = this.own(
    new CountedList<UserMessageHomeItem>(fetchUserMessageHome, () => this.recount(), {
      keyOf: ({ type1 }) => type1,
      lastOf: ({ msgTime, msgTitle }) => `${msgTime} ${msgTitle}`,
      unreadOf: ({ num }) => num,
      asRead: (category) => ({ ...category, num: 0 }),
    }),
  );
  conversations: readonly ConversationListItem[] = [];
  /** When the newest notice was announced, in epoch milliseconds: its list may not have it yet. */
  noticeAt = 0;

  private readonly users = Container.find(UserService);
  private readonly lists = [this.services, this.groups, this.categories];
  /** The lists appear together, and from then on change where they stand. */
  private hasCome = false;
  private readonly clearing = this.single();
  private readonly reloading = this.own(new MutableDisposable());
  private beginning: Promise<void> | undefined;

  get state(): LoadingState {
    if (!this.hasCome && this.isLoading) return LoadingState.loading;
    const hasRows = this.lists.some(({ rows }) => rows.length > 0);
    return stateOfParts(
      this.lists.map(({ loaded }) => loaded),
      hasRows,
    );
  }

  /** Nothing has come of a part yet, as if there were nothing in it. */
  get isIncomplete(): boolean {
    return this.lists.some(({ loaded }) => loaded.state === LoadingState.failure);
  }

  get isLoading(): boolean {
    return this.lists.some((list) => list.isLoading);
  }

  /** Of all conversations, without the notices. */
  get unreadInChats(): number {
    return this.services.unread + this.groups.unread;
  }

  override onInit(): void {
    this.own(new SocketFrames(this));
    this.own(ChatsInFront.read.on((conversation) => this.markConversationRead(conversation)));
    this.own(ChatsInFront.left.on(() => this.loadSoon()));
    // What was said meanwhile has been missed.
    this.own(AppSocketClient.connected.on(() => this.load()));
    this.own(AppState.changes.on((state) => state === "resumed" && this.load()));
    this.own(UnreadMessages.refresh.fill(() => this.refreshCount()));
    this.own(UnreadMessages.changes.on(() => setAppBadge(UnreadMessages.count)));
    this.own({ dispose: this.users.subscribe("", () => this.recount()) });
    // The icon may still tell what was unread the last time.
    void this.load().then(() => setAppBadge(UnreadMessages.count));
  }

  /** What the app does by itself, wherever the user is. */
  load(): Promise<void> {
    return Unasked.run(() => this.loadLists());
  }

  /** Loads for a user who has asked for it, and tells whether that has worked. */
  async refresh(): Promise<boolean> {
    await this.loadLists();
    return this.lists.every(({ loaded }) => loaded.isCurrent);
  }

  /** For what only the backend can tell; several reasons within a moment are one. */
  loadSoon(): void {
    this.reloading.hold(this.after(reloadMs, () => this.load()));
  }

  markConversationRead(conversation: ConversationId): void {
    const { kind, id } = conversation;
    badgeTrace("mark_chat_read_local", { kind, id });
    withdrawAnnouncements(conversation);
    if (kind === "service") this.services.markRead(({ serviceId }) => serviceId === id);
    else this.groups.markRead((group) => group.id === id);
  }

  /** Also those that no page of the category's list has brought yet. */
  hasUnread(type1: number): boolean {
    return this.categories.rows.some((category) => category.type1 === type1 && category.num > 0);
  }

  markCategoryRead(type1: number): void {
    this.categories.markRead((category) => category.type1 === type1);
    void this.users.loadUserInfo(); // the record counts them, too
  }

  /** Marks everything read, if the user means it. */
  async clearAllUnread(): Promise<void> {
    if (UnreadMessages.count === 0) return showToastMessage("暂无未读消息");
    if (!(await askToMarkRead())) return;
    await this.clearing.run(async () => {
      const readOnServer = [
        [this.services, () => readDialog(0)],
        [this.groups, () => readGroup(0, 0)],
        [this.categories, () => UserMessageApi.markAllRead()],
      ] as const;
      for (const [list] of readOnServer) list.markRead();
      const replies = await Promise.all(
        readOnServer.map(async ([list, read]) => {
          const reply = await read();
          if (!reply.success) list.takeBackMarks();
          badgeTrace("clear_all_unread_api_result", { success: reply.success });
          return reply;
        }),
      );
      const failed = replies.find(({ success }) => !success);
      if (failed) showFailure(failed);
      await Promise.all([this.load(), this.users.loadUserInfo()]);
    });
  }

  /** Those who ask at one moment, such as the return to the app, share the answer. */
  private loadLists(): Promise<void> {
    const load = Unasked.keep(async () => {
      this.beginning = undefined;
      await Promise.all(this.lists.map(({ loaded }) => loaded.load()));
    });
    this.beginning ??= Promise.resolve().then(load);
    return this.beginning;
  }

  private async refreshCount(): Promise<number> {
    await this.load();
    return UnreadMessages.count;
  }

  private recount(): void {
    this.conversations = conversationsOf(this.services.rows, this.groups.rows);
    const isKnown = this.lists.some(({ loaded }) => loaded.data !== null);
    if (!this.isLoading || !isKnown) this.hasCome = isKnown;
    const unread = isKnown ? this.unreadInChats + this.categories.unread : (this.users.user?.unReadMsg ?? 0);
    const total = Session.isSignedIn ? unread : 0;
    if (total !== UnreadMessages.count)
      badgeTrace("unread_count_set", { old: UnreadMessages.count, new: total, isKnown });
    UnreadMessages.count = total;
    this.notify();
  }
}
