import { type ApiResponse, isOutcomeOpen } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { NextTry } from "../../core/net/next_try.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showToastMessage, showUnlessTold } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import type { PickedImage } from "../../media/photo_util.tsx";
import type { BuyParams } from "../../pages/plan_pages.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { ScrollController } from "../../ui/lists/scroll_controller.ts";
import { showLoadingOverlay } from "../../ui/overlay/loading_overlay.tsx";
import { LoadedConversation } from "../../ui/page_states/loaded_conversation.ts";
import { chatTipsConfig } from "../model/chat_tips.ts";
import { ChatRequestSendType } from "../model/message_codes.ts";
import { type ChatMessage, TimeLabels } from "./chat_message.ts";
import { ChatsInFront, type ConversationId } from "./chats_in_front.ts";
import type { SentText } from "./draft.ts";
import { type KeptChat, KeptChats } from "./kept_chats.ts";

const pageSize = 200;
/** Several messages that come at once are marked as read together. */
const readMs = 1_000;
const leavingMs = 300;
const lostText = "发送失败，请检查网络后重试";

/** What is sent as one message. */
export interface Outgoing {
  type: ChatRequestSendType;
  content: string;
  /** The members who are mentioned. */
  mentions: readonly string[];
}

/** An open chat: what the one with the service and the one in a group have in common. */
export abstract class ChatController extends Controller<"list" | "input" | "page"> {
  readonly scroll = new ScrollController();
  readonly kept: KeptChat;
  readonly messages: LoadedConversation<ChatMessage>;
  readonly times = new TimeLabels();
  /** The user has come to the chat: what he sees there may be old. */
  readonly visits = new Emitter();
  isPanelOpen = false;
  /** What the user writes in, while it is on the page. */
  field: HTMLTextAreaElement | null = null;
  /** The first load. */
  protected opening = Promise.resolve();

  private readonly current = this.own(
    new KeptCurrent(() => this.messages.load(), { isHeard: AppSocketClient.isConnected }),
  );
  private readonly userId = Session.userId;
  /** Held while the user sees the chat. */
  private readonly front = this.own(new MutableDisposable());
  /** Held until the backend is told what he has read. */
  private readonly reading = this.own(new MutableDisposable());
  private readUpTo = 0;
  /** Tells it once more when that got lost. */
  private readonly nextReading = this.own(new NextTry());

  protected constructor(public conversation: ConversationId) {
    super();
    this.kept = Container.find(KeptChats).of(conversation);
    this.messages = this.own(
      new LoadedConversation<ChatMessage>(
        (before) => this.fetchBefore(before?.id ?? 0),
        () => this.onMessages(),
        { idOf: ({ id }) => id, pageSize, isNews: ({ isMine, isHidden }) => !isMine && !isHidden },
      ),
    );
  }

  protected abstract fetchBefore(id: number): Promise<ApiResponse<readonly ChatMessage[]>>;
  protected abstract send(message: Outgoing): Promise<ApiResponse<ChatMessage | null>>;
  protected abstract callBack(id: number): Promise<ApiResponse<unknown>>;
  protected abstract markRead(id: number): Promise<ApiResponse<unknown>>;

  get draft() {
    return this.kept.draft;
  }

  override onInit(): void {
    this.messages.add(...this.kept.messages);
    this.own(this.draft.changes.on(() => this.notify("input")));
    this.own(AppSocketClient.connected.on(() => this.messages.load()));
    this.opening = this.messages.load();
  }

  override onClose(): void {
    this.setSeen(false);
    this.kept.messages = this.messages.rows.slice(-pageSize); // older ones come again when they are looked for
    ChatsInFront.left.emit(this.conversation);
  }

  /** The user has come to the chat, or has left it for another page or app. */
  setSeen(isSeen: boolean): void {
    this.current.setSeen(isSeen);
    if (!isSeen && this.hasNews) void this.readAll();
    this.front.clear();
    if (isSeen) {
      this.front.hold(ChatsInFront.see(this.conversation));
      this.visits.emit();
    }
    this.readSoon();
  }

  /** Somebody else looks after this conversation now. */
  protected moveTo(id: number): void {
    this.conversation = { ...this.conversation, id };
    Container.find(KeptChats).move(this.kept, this.conversation);
    if (this.front.value) this.front.hold(ChatsInFront.see(this.conversation));
  }

  protected showRecalled(id: number): void {
    this.messages.change((rows) => rows.map((row) => (row.id === id ? { ...row, isRecalled: true } : row)));
  }

  togglePanel(isOpen = !this.isPanelOpen): void {
    if (isOpen === this.isPanelOpen) return;
    this.isPanelOpen = isOpen;
    this.notify("input");
  }

  /** The panel goes with the field, but not away from under the finger that has left it. */
  followField(): void {
    if (!this.isPanelOpen) return;
    this.after(leavingMs, () => document.activeElement !== this.field && this.togglePanel(false));
  }

  /** Sends what the user has written. It stays in the field until it has arrived. */
  async sendText(): Promise<void> {
    const { draft, messages } = this;
    if (draft.isBlank) return;
    await this.kept.sending.run(async () => {
      // Only who knows the newest messages can tell whether a text is among them.
      if (draft.sent || !messages.isCurrent) await messages.load();
      if (draft.isBlank) return; // only the answer had been lost
      if (!messages.isCurrent) return tellLoss();
      const sent: SentText = { text: draft.text.trim(), after: this.newest };
      draft.setSent(sent);
      const outcome = await this.deliver(this.outgoingText(sent.text), sent);
      if (outcome === "refused") draft.setSent(null);
      if (outcome === "arrived" && draft.sent === sent) draft.accept(sent);
    });
  }

  /** What goes with an order from a card: for which member of the staff it counts. */
  buyParamsFor(kefuId: number): BuyParams {
    return kefuId > 0 ? { kefuId } : {};
  }

  protected outgoingText(text: string): Outgoing {
    return { type: ChatRequestSendType.message, content: text, mentions: [] };
  }

  /** Belongs to this chat, wherever the user is when the picture has been uploaded. */
  async sendImage({ url, width, height }: PickedImage): Promise<void> {
    const content = JSON.stringify({ src: url, width, height });
    const image = { type: ChatRequestSendType.image, content, mentions: [] };
    if ((await this.deliver(image, { text: content, after: this.newest })) === "arrived")
      this.togglePanel(false);
  }

  /** Tells the service that the user has taken its coupon; the message comes back by itself. */
  async sendCoupon(couponId: number): Promise<void> {
    if (Session.userId !== this.userId) return;
    await this.send({ type: ChatRequestSendType.coupon, content: String(couponId), mentions: [] });
  }

  canRecall({ isMine, time }: ChatMessage): boolean {
    if (!isMine || time === null) return false;
    return Math.floor((Date.now() - time) / 1_000) <= chatTipsConfig().revokeTimeLimitSeconds;
  }

  async recall({ id }: ChatMessage): Promise<void> {
    if (id < 1) return showToastMessage("消息ID无效");
    const loading = showLoadingOverlay({ status: "撤回中..." });
    const reply = await this.callBack(id);
    if (reply.success) this.showRecalled(id);
    else if (isOutcomeOpen(reply)) await this.messages.load(); // which tells whether only the answer was lost
    loading.dispose();
    const isRecalled = this.messages.rows.some((row) => row.id === id && row.isRecalled);
    if (isRecalled) showToastMessage("消息已撤回");
    else showFailure(reply, "撤回失败");
  }

  /** Sends a message. That is over as soon as the message has come back by itself, however late the answer is. */
  private async deliver(message: Outgoing, sent: SentText): Promise<"arrived" | "refused" | "lost"> {
    // Nothing that one user has written goes out in the name of the next.
    if (Session.userId !== this.userId) return "refused";
    const arrival = new MutableDisposable();
    const arrived = new Promise<"arrived">((resolve) => {
      arrival.hold(this.kept.shown.on((rows) => isAmong(rows, sent) && resolve("arrived")));
    });
    const end = await Promise.race([arrived, this.sendAndLook(message, sent)]);
    arrival.dispose();
    if (end === "arrived") {
      this.scroll.toNewest();
      return end;
    }
    const isRefused = !end.success && !isOutcomeOpen(end);
    if (isRefused) showFailure(end);
    else tellLoss();
    return isRefused ? "refused" : "lost";
  }

  /** Finds out whether a message has arrived when the answer was lost or belongs to an older one. */
  private async sendAndLook(message: Outgoing, sent: SentText): Promise<"arrived" | ApiResponse<unknown>> {
    const reply = await this.send(message);
    const isAnswer = reply.success && (reply.data === null || reply.data.id > sent.after);
    if (reply.data && isAnswer) this.messages.add(reply.data);
    const isOpen = !isAnswer && (reply.success || isOutcomeOpen(reply));
    const isAwaited = isAnswer && !reply.data && !AppSocketClient.isConnected(); // which would bring it
    const rows = isOpen || isAwaited ? await this.loadNewest() : this.messages.rows;
    return isAnswer || isAmong(rows, sent) ? "arrived" : reply;
  }

  /** Who has left the chat meanwhile isn't told either that something failed which has arrived. */
  private async loadNewest(): Promise<readonly ChatMessage[]> {
    if (!this.isClosed) await this.messages.load();
    return this.isClosed ? ((await this.fetchBefore(0)).data ?? []) : this.messages.rows;
  }

  private onMessages(): void {
    this.times.follow(this.messages.rows);
    const { sent } = this.draft;
    if (sent && isAmong(this.messages.rows, sent)) this.draft.accept(sent);
    this.kept.shown.emit(this.messages.rows);
    this.readSoon();
    this.notify("list");
  }

  private get newest(): number {
    return this.messages.rows.at(-1)?.id ?? 0;
  }

  private readSoon(): void {
    if (this.hasNews && !this.reading.value) this.reading.hold(this.after(readMs, () => this.readAll()));
  }

  /** The user has seen something of which the backend doesn't know that yet. */
  private get hasNews(): boolean {
    return this.front.value !== undefined && this.newestOfOthers > this.readUpTo;
  }

  private async readAll(): Promise<void> {
    this.reading.clear();
    const newest = this.newestOfOthers;
    this.readUpTo = newest;
    ChatsInFront.read.emit(this.conversation);
    this.nextReading.begin(() => this.readSoon());
    const reply = await Unasked.run(() => this.markRead(newest));
    this.nextReading.end(reply);
    if (!reply.success) this.readUpTo = 0;
  }

  private get newestOfOthers(): number {
    const countsNotices = this.conversation.kind === "group"; // there the backend takes them for unread, too
    const isOfOthers = ({ id, isMine, isNotice }: ChatMessage) =>
      id > 0 && !isMine && (countsNotices || !isNotice);
    return this.messages.rows.findLast(isOfOthers)?.id ?? 0;
  }
}

const isAmong = (rows: readonly ChatMessage[], { text, after }: SentText): boolean =>
  rows.some(({ id, isMine, content }) => isMine && id > after && content === text);

/** A login that has expired looks like a lost network until it is renewed. */
function tellLoss(): void {
  if (Session.hasExpired) Session.renewIfExpired();
  else showUnlessTold(lostText);
}
