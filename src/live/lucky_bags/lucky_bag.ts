import { type ApiResponse, isOutcomeOpen } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Wanted } from "../../core/net/wanted.ts";
import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { steadyNow } from "../../platform/steady_clock.ts";
import { sendChatMessage } from "../chat/chat_sending.ts";
import { liveTip } from "../live_tips.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { fetchBag, joinBag, receiveBagPrize } from "./bag_api.ts";
import { BagStatus, BagType, type ChatBagModel, isPrizeWaiting, prizeKindOf } from "./bag_models.ts";

/** After a moment the server knows what has just happened. */
const drawMs = 2_000;
const finishMs = 3_000;
/** For the text that says how it went. */
const resultMs = 2_000;

/** A lucky bag of a live room, from its announcement to its end. */
export class LuckyBag extends Controller {
  /** As the server last described it; null until it has. */
  bag: ChatBagModel | null = null;
  /** When the prizes are drawn, by `steadyNow`. */
  drawnAt = 0;
  /** The host has announced it, which whoever shows it has yet to draw the user's eye to. */
  isNew = false;
  readonly actions = this.single();

  private readonly described = this.own(
    new Wanted(
      () => fetchBag(this.id),
      (bag) => bag && this.take(bag),
    ),
  );
  private isDraw = false;
  private readonly nextLoad = this.own(new MutableDisposable());
  private isTold = false;

  /** `tellResult` is called when the user may want to know how it went for him. */
  constructor(
    readonly live: LivePageController,
    readonly id: number,
    private readonly tellResult: () => void,
  ) {
    super();
  }

  override onInit(): void {
    this.own(Session.leaving.on(() => this.takePrizeAlong()));
    this.own(
      Session.changes.on(() => {
        this.isTold = false;
        void this.load();
      }),
    );
  }

  override onClose(): void {
    this.takePrizeAlong();
  }

  /** Whoever leaves the room or signs out: from a broadcast that is over there is no way back to what he has won. */
  private takePrizeAlong(): void {
    const { bag } = this;
    if (!bag || !isPrizeWaiting(bag) || this.actions.isRunning) return;
    const place = prizeKindOf(bag) === "coupon" ? "优惠券" : "我的订单";
    void Unasked.run(() => this.claim()).then(
      ({ success }) => success && showToastMessage(`福袋奖品已领取，可在${place}中查看`),
    );
  }

  get followsHost(): boolean {
    return this.live.isFollowed;
  }

  /** What the user has to do next to take part. */
  get nextTask(): "follow" | "join" | "wait" {
    if (this.bag?.join === 1) return "wait";
    return this.bag?.needFocus === 1 && !this.followsHost ? "follow" : "join";
  }

  /** The user takes part in a draw to come, or has yet to take what he has won. */
  get isAwaited(): boolean {
    const { bag } = this;
    return bag !== null && ((bag.status === BagStatus.open && bag.join === 1) || isPrizeWaiting(bag));
  }

  /** Keeps what is known when the server can't be asked. `isDraw` when it may have been drawn: then the user hears of it. */
  async load({ isDraw = false } = {}): Promise<void> {
    this.isDraw = isDraw;
    await this.described.load();
  }

  /** `onJoining` is told when nothing is in the way any more. */
  async join(onJoining: () => void): Promise<void> {
    await this.actions.run(async () => {
      if (!(await Session.ensureLoggedIn()) || !this.bag) return;
      if (this.live.isMuted) return showToastMessage("您已被禁言，无法参与福袋");
      const { needMsg } = this.bag;
      onJoining();
      if (needMsg !== "") await sendChatMessage(this.live, needMsg);
      const reply = await joinBag(this.id);
      this.live.logAction("参与福袋", { bagId: this.id, code: reply.code });
      await this.load();
      if (!isDone(reply, this.bag?.join === 1)) return tellFailure(reply);
      showToastMessage(liveTip("toast", "参与成功"));
      if (this.bag?.bagType === BagType.speed) this.after(resultMs, this.tellResult);
    });
  }

  followHost(): Promise<unknown> {
    return this.live.toggleFollowExpert(true);
  }

  /** Takes what the user has won. `open` is called a little later. */
  async receive(open: () => void): Promise<void> {
    await this.actions.run(async () => {
      if (!(await Session.ensureLoggedIn()) || !this.bag) return;
      const reply = await this.claim();
      await this.load();
      if (!isDone(reply, this.bag?.received === 1)) return tellFailure(reply);
      showToastMessage("领取成功");
      this.after(resultMs, open);
    });
  }

  /** To be called when the user sees the result: nobody is told twice. */
  noteTold(): void {
    if (this.bag && this.bag.status >= BagStatus.drawn) this.isTold = true;
  }

  private async claim(): Promise<ApiResponse<unknown>> {
    const reply = await receiveBagPrize(this.id);
    this.live.logAction("领取福袋奖品", { bagId: this.id, code: reply.code });
    return reply;
  }

  private take(bag: ChatBagModel): void {
    this.bag = bag;
    this.drawnAt = steadyNow() + bag.prizeSecond * 1000;
    this.nextLoad.clear();
    if (bag.status === BagStatus.open) this.loadIn(Math.max(bag.prizeSecond, 1) * 1000 + drawMs);
    if (bag.status === BagStatus.drawn && prizeKindOf(bag) !== "coupon" && bag.finishSecond > 0)
      this.loadIn(bag.finishSecond * 1000 + finishMs);
    this.notify();
    if (this.isDraw && !this.isTold && isResultNews(bag)) this.tellResult();
  }

  private loadIn(ms: number): void {
    this.nextLoad.hold(this.after(ms, () => this.load({ isDraw: true })));
  }
}

/**
 * Whether a user who takes part is told by himself: of a coupon bag when it is over, of others when he has won. Who has taken
 * the prize knows.
 */
const isResultNews = (bag: ChatBagModel): boolean =>
  bag.join === 1 &&
  bag.received !== 1 &&
  (prizeKindOf(bag) === "coupon" ? bag.status === BagStatus.finished : isPrizeWaiting(bag));

/** A lost reply doesn't tell what became of the call; the bag does. */
const isDone = (reply: ApiResponse<unknown>, isSeenInBag: boolean): boolean =>
  reply.success || (isOutcomeOpen(reply) && isSeenInBag);

const tellFailure = (reply: ApiResponse<unknown>) => showFailure(reply, "请稍后再试");
