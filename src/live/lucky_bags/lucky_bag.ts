import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { parseIntOrZero } from "../../core/json/schema.ts";
import { type ApiResponse, isOutcomeOpen } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { sendChatMessage } from "../chat/chat_sending.ts";
import { liveTip } from "../live_tips.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import type { ChatInfoModel } from "../room/live_room_api.ts";
import { type RoomMessage, SeverChatMessageType } from "../room/room_message.ts";
import { fetchBag, joinBag, receiveBagPrize } from "./bag_api.ts";
import { BagStatus, BagType, type ChatBagModel, isPrizeWaiting, prizeKindOf } from "./bag_models.ts";

/** After a moment the server knows what has just happened. */
const newsMs = 1_000;
const drawMs = 2_000;
const finishMs = 3_000;
/** For the text that says how it went. */
const resultMs = 2_000;

/** The lucky bag of a live room, from its announcement to its end. */
export class LuckyBag extends Controller {
  bag: ChatBagModel | null = null;
  /** When the prizes are drawn, in epoch milliseconds. */
  drawnAt = 0;
  /** How many the host has put up. */
  announced = 0;
  /** This user's result is there. */
  readonly results = new Emitter();
  readonly actions = this.single();

  private readonly loads = this.latest();
  private readonly nextLoad = this.own(new MutableDisposable());
  private bagId = 0;
  private toldOf = 0;
  private knownInfo: ChatInfoModel | undefined;

  constructor(readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(this.live.room.heard.on((message) => this.hear(message)));
    this.own({ dispose: this.live.subscribe("", () => this.followRoom()) });
    this.own(
      Session.changes.on(() => {
        this.toldOf = 0;
        void this.load();
      }),
    );
    this.followRoom();
  }

  get followsHost(): boolean {
    return this.live.isFollowed;
  }

  /** What the user has to do next to take part. */
  get nextTask(): "follow" | "join" | "wait" {
    if (this.bag?.join === 1) return "wait";
    return this.bag?.needFocus === 1 && !this.followsHost ? "follow" : "join";
  }

  /** Keeps what is known when the server can't be asked. */
  async load(bagId = this.bagId, { isDraw = false } = {}): Promise<void> {
    if (bagId < 1) return;
    this.bagId = bagId;
    const reply = await this.loads.run(() => fetchBag(bagId));
    if (reply?.data) this.take(reply.data, isDraw);
    else if (reply && isDraw) this.loadIn(finishMs);
  }

  /** `onJoining` is told when nothing is in the way any more. */
  async join(onJoining: () => void): Promise<void> {
    await this.actions.run(async () => {
      if (!(await Session.ensureLoggedIn()) || !this.bag) return;
      if (this.live.isMuted) return showToastMessage("您已被禁言，无法参与福袋");
      const { id, needMsg } = this.bag;
      onJoining();
      if (needMsg !== "") await sendChatMessage(this.live, needMsg);
      const reply = await joinBag(id);
      this.live.logAction("参与福袋", { bagId: id, code: reply.code });
      await this.load(id);
      if (!hasDone(reply, this.bag?.join === 1)) return;
      showToastMessage(liveTip("toast", "参与成功"));
      if (this.bag?.bagType === BagType.speed) this.after(resultMs, () => this.results.emit());
    });
  }

  followHost(): Promise<unknown> {
    return this.live.toggleFollowExpert(true);
  }

  /** Takes what the user has won. `open` is called a little later. */
  async receive(open: () => void): Promise<void> {
    await this.actions.run(async () => {
      if (!(await Session.ensureLoggedIn()) || !this.bag) return;
      const { id } = this.bag;
      const reply = await receiveBagPrize(id);
      this.live.logAction("领取福袋奖品", { bagId: id, code: reply.code });
      await this.load(id);
      if (!hasDone(reply, this.bag?.received === 1)) return;
      showToastMessage("领取成功");
      this.after(resultMs, open);
    });
  }

  /** To be called when the user sees the result: nobody is told twice. */
  noteTold(): void {
    if (this.bag && this.bag.status >= BagStatus.drawn) this.toldOf = this.bag.id;
  }

  /** The room asks anew what there is whenever the user comes back to it. */
  private followRoom(): void {
    const { chatInfo } = this.live;
    if (chatInfo === this.knownInfo) return;
    const isBack = this.bagId > 0;
    this.knownInfo = chatInfo;
    void this.load(chatInfo.bagId || this.bagId, { isDraw: isBack });
  }

  private hear({ type, message }: RoomMessage): void {
    if (type !== SeverChatMessageType.luckyBag) return;
    const news = tryDecodeJsonMap(message);
    const bagId = parseIntOrZero(news?.id);
    if (bagId < 1 || parseIntOrZero(news?.roomId) !== this.live.roomId) return;
    this.after(newsMs, async () => {
      await this.load(bagId, { isDraw: true });
      if (news?.status === BagStatus.open) this.announced++;
      this.notify();
    });
  }

  private take(bag: ChatBagModel, isDraw: boolean): void {
    this.bag = bag;
    this.drawnAt = Date.now() + bag.prizeSecond * 1000;
    this.nextLoad.clear();
    if (bag.status === BagStatus.open) this.loadIn(Math.max(bag.prizeSecond, 1) * 1000 + drawMs);
    if (bag.status === BagStatus.drawn && prizeKindOf(bag) !== "coupon" && bag.finishSecond > 0)
      this.loadIn(bag.finishSecond * 1000 + finishMs);
    this.notify();
    if (isDraw && bag.id !== this.toldOf && isResultNews(bag)) this.results.emit();
  }

  private loadIn(ms: number): void {
    this.nextLoad.hold(this.after(ms, () => this.load(this.bagId, { isDraw: true })));
  }
}

/** Whether a user who takes part is told by himself: of a coupon bag when it is over, of others when he has won. */
const isResultNews = (bag: ChatBagModel): boolean =>
  bag.join === 1 && (prizeKindOf(bag) === "coupon" ? bag.status === BagStatus.finished : isPrizeWaiting(bag));

/** A lost reply doesn't tell what became of the call; the bag does. A failure is told to the user. */
function hasDone(reply: ApiResponse<unknown>, isSeenInBag: boolean): boolean {
  if (reply.success || (isOutcomeOpen(reply) && isSeenInBag)) return true;
  if (reply.tip === "") showToastMessage("请稍后再试");
  else showFailure(reply);
  return false;
}
