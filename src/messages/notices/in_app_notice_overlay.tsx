import { Session } from "../../core/session.ts";
import { UnreadMessages } from "../../core/unread_messages.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { Service } from "../../kit/service.ts";
import { Unasked } from "../../kit/unasked.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { showFloating } from "../../ui/overlay/floating_layer.tsx";
import { NoticeCards } from "./notice_cards.tsx";
import { type InAppNoticeEntry, type NoticeEvent, noNotices, noticesAfter } from "./notice_state.ts";

export const pendingMs = 3_000;
const displayMs = 6_000;
const leavingMs = 250;

/** Whoever closes so many cards within this time is asked whether he wants any more of them. */
const annoyingClosings = 3;
const annoyingMs = 8_000;
const questionPauseMs = 60_000;
const questionDelayMs = 120;

/** Announces what arrives, with a card above whatever the user does. */
export class InAppNoticeOverlay extends Service {
  state = noNotices;
  /** The user wants no notices until the app starts again. */
  isSilenced = false;

  private readonly waiting = this.own(new MutableDisposable());
  private readonly card = this.own(new MutableDisposable());
  private readonly removing = this.own(new MutableDisposable());
  private readonly checks = this.latest();
  private readonly questions = this.single();
  private closings: number[] = [];
  private lastQuestion = Number.NEGATIVE_INFINITY;

  override onInit(): void {
    this.own(Session.whenUserLeaves(() => this.clear()));
  }

  addMessage(notice: InAppNoticeEntry): void {
    if (!this.isSilenced) this.send({ kind: "arrived", notice });
  }

  /** The user has found these by himself. */
  withdraw(isMeant: (notice: InAppNoticeEntry) => boolean): void {
    const notices = this.state.queue.filter(isMeant);
    if (notices.length > 0) this.send({ kind: "outdated", notices });
  }

  clear(): void {
    this.send({ kind: "closed" });
  }

  /** The newest says where they lead. */
  openNewest(): void {
    const newest = this.state.queue.at(-1);
    this.clear();
    void newest?.onTap();
  }

  /** The user has pushed the card away. */
  readonly dismiss = (): void => {
    this.clear();
    const now = Date.now();
    this.closings = [...this.closings.filter((time) => now - time <= annoyingMs), now];
    if (this.closings.length < annoyingClosings || now - this.lastQuestion < questionPauseMs) return;
    this.lastQuestion = now;
    this.after(questionDelayMs, () => this.questions.run(() => this.askForSilence()));
  };

  private async askForSilence(): Promise<void> {
    const agrees = await Unasked.run(() =>
      askUser({
        look: "card",
        content: "本次不再显示消息中心浮窗提醒",
        cancelText: "否",
        confirmText: "是",
      }),
    );
    this.closings = [];
    if (!agrees) return;
    this.isSilenced = true;
    this.clear();
  }

  private send(event: NoticeEvent): void {
    const before = this.state;
    this.state = noticesAfter(before, event);
    if (this.state === before) return;
    const { mode } = this.state;
    if (mode === "pending") {
      if (before.mode !== "pending") this.wait(pendingMs, () => this.showWhatIsUnread());
      return;
    }
    this.checks.cancel();
    this.waiting.clear();
    if (mode !== "none") this.wait(displayMs, () => this.clear());
    this.follow();
  }

  private wait(ms: number, action: () => void): void {
    this.waiting.hold(this.after(ms, action));
  }

  /** A user who has read everything meanwhile needs no notice of it. */
  private async showWhatIsUnread(): Promise<void> {
    const notices = this.state.queue.filter(({ isUnread }) => isUnread);
    const isOutdated = await this.checks.run(
      async () =>
        notices.length > 0 &&
        Session.isSignedIn &&
        UnreadMessages.count === 0 &&
        (await UnreadMessages.refresh()) === 0,
    );
    if (isOutdated) this.send({ kind: "outdated", notices });
    if (isOutdated !== undefined) this.send({ kind: "due" });
  }

  /** The card stays on the screen until it has slid away. */
  private follow(): void {
    this.removing.clear();
    if (this.state.mode === "none") this.removing.hold(this.after(leavingMs, () => this.card.clear()));
    else if (!this.card.value) this.card.hold(showFloating(<NoticeCards overlay={this} />));
    this.notify();
  }
}
