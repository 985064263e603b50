/*
 * Keeps one category's messages on screen, page by page. A new message told by the socket, or a
 * connection of the socket, leads to a delayed reload. Read marks go through `showRead`, which
 * changes only the loaded rows; the backend is told separately, and `MessageCenterController`
 * afterwards, so that its counts follow. One message is marked on screen at once, a whole category
 * only after the backend has agreed.
 */
import { Wanted } from "../../core/net/wanted.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { SocketEventType } from "../../socket/socket_types.ts";
import { LoadedPages } from "../../ui/page_states/loaded_pages.ts";
import { askToMarkRead } from "./ask_to_mark_read.ts";
import { MessageCenterController } from "./message_center_controller.ts";
import { openUserMessage } from "./open_user_message.ts";
import { isUnread, UserMessageApi, UserMessageFrame, type UserMessageModel } from "./user_messages.ts";

/** The backend needs a while to list what it has announced. Several messages that come at once are loaded together. */
const reloadMs = 2_000;

/** The messages of one category, the newest first. */
export class UserMessageListController extends Controller {
  /**
   * The next page starts below the last loaded row with an id above 0: after 90, 85, 0 it asks for
   * what is older than 85. Without such a row it sends 0, which asks for the newest.
   */
  readonly messages = this.own(
    new LoadedPages<UserMessageModel>(
      (_, before) => UserMessageApi.fetchPage(before.findLast(({ id }) => id > 0)?.id ?? 0, this.type1),
      () => this.notify(),
      { rowKey: ({ id }) => id },
    ),
  );
  private readonly clearing = this.single();
  private readonly reloading = this.own(new MutableDisposable());

  constructor(private readonly type1: number) {
    super();
  }

  override onInit(): void {
    const reload = () => Unasked.run(() => this.messages.reload());
    const reloadSoon = () => this.reloading.hold(this.after(reloadMs, reload));
    this.own(
      AppSocketClient.on(
        SocketEventType.userCenterMessage,
        UserMessageFrame,
        ({ type1 }) => type1 === this.type1 && reloadSoon(),
      ),
    );
    this.own(AppSocketClient.connected.on(reloadSoon));
    void this.messages.load();
    // Without a centre `noticeAt` is 0, which is far too long ago for a second load. A notice from
    // 500 ms ago does lead to one.
    const { noticeAt = 0 } = Container.findOrNull(MessageCenterController) ?? {};
    if (Date.now() - noticeAt < reloadMs) reloadSoon(); // who taps on the news is faster than the backend
  }

  openMessage(message: UserMessageModel): void {
    if (isUnread(message)) this.markRead(message.id);
    void openUserMessage(message);
  }

  async markAllRead(): Promise<void> {
    // Taken before the question, so that what arrives meanwhile keeps its dot: with 90 on top, a
    // later 91 isn't shown as read.
    const newest = this.messages.rows[0]?.id ?? 0;
    // The centre is asked too, since unread messages may lie on pages that haven't been loaded.
    if (!this.messages.rows.some(isUnread) && !this.centre.hasUnread(this.type1))
      return showToastMessage("暂无未读消息");
    if (!(await askToMarkRead())) return;
    await this.clearing.run(async () => {
      if (!(await UserMessageApi.markAllRead(this.type1)).success) return;
      this.showRead(({ id }) => id <= newest);
      this.centre.markCategoryRead(this.type1); // also when the page has been left meanwhile
    });
  }

  private markRead(read: number): void {
    const show = () => this.showRead(({ id }) => id === read);
    show();
    if (read < 1) return; // to the backend 0 means all of them
    const marking = new Wanted(
      () => UserMessageApi.markRead(read),
      () => {
        show(); // a reload may have known nothing of it
        this.centre.loadSoon();
      },
    );
    void Unasked.run(() => this.own(marking).load());
  }

  private get centre(): MessageCenterController {
    return Container.find(MessageCenterController);
  }

  private showRead(isMeant: (message: UserMessageModel) => boolean): void {
    // Rows that need no change stay the same objects; the others are replaced by copies.
    this.messages.change((rows) =>
      rows.map((message) => (isMeant(message) && isUnread(message) ? { ...message, read: 1 } : message)),
    );
  }
}
