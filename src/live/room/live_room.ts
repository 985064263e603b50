import { AppEventBus, EventBusMsgType } from "../../core/event_bus.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { BoughtContent } from "../../expert/plans/bought_content.ts";
import { Controller } from "../../kit/controller.ts";
import { type Disposable, disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { steadyNow } from "../../platform/steady_clock.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { SocketEventType } from "../../socket/socket_types.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { LiveApi, type LiveRoomDetailModel, onAir } from "./live_room_api.ts";
import { isControl, isUser, RoomMessage, SeverChatMessageType } from "./room_message.ts";
import { hasPicture, isUnsettled, phaseAfter, type RoomEvent, type RoomPhase } from "./room_phase.ts";

const landscape = 1;

/** A host who stops by mistake is back by then. */
const stopMs = 2_000;
/** What is missing is asked for again after 2, 4, 6 and 8 seconds. */
const mostTries = 4;

type Watcher = "page" | "window";

/**
 * A live room as the server describes it: whether the user may watch, and all that is said in it. The player knows it, too,
 * also after the room's own page has closed.
 */
export class LiveRoom extends Controller {
  phase: RoomPhase = "entering";
  /** When the free trial ends, by `steadyNow`. */
  trialEnd = 0;
  /** Why the user may not stay, and whether that came while he was watching. */
  refusal = { reason: "", isSudden: false };
  /** Those of the host, as the server last counted them; null until it has. */
  fansCnt: number | null = null;
  /** All that the server says in the room. */
  readonly heard = new Emitter<RoomMessage>();

  /** Keeps all that belongs to the room while its stream goes on without its page. Given by whoever made it. */
  keepAlive: () => Disposable = () => disposable(() => {});

  private readonly loads = this.latest();
  private loading: Promise<string | null> | undefined;
  private readonly current = this.own(new KeptCurrent(() => this.keepUp()));
  private readonly watchers = new Set<Watcher>();
  private phaseBegan = steadyNow();
  private tries = 0;
  private readonly retry = this.own(new MutableDisposable());
  private readonly ending = this.own(new MutableDisposable());
  private readonly trial = this.own(new MutableDisposable());

  constructor(public detail: LiveRoomDetailModel) {
    super();
    this.move({ kind: "described", ...detail, afterMs: 0 });
  }

  override onInit(): void {
    this.learn(this.detail, steadyNow());
    this.own(
      AppSocketClient.on(SocketEventType.liveMessage, RoomMessage, (message, roomId) =>
        this.hear(message, roomId),
      ),
    );
    this.own(Session.changes.on(() => this.changeUser()));
    // A plan or a pack of the host's may open the room.
    this.own(BoughtContent.purchases.on(() => this.detail.price > 0 && this.askAnew()));
  }

  get roomId(): number {
    return this.detail.liveId;
  }

  get hasBegun(): boolean {
    return this.phase !== "waiting";
  }

  get shouldPlayStream(): boolean {
    return hasPicture(this.phase);
  }

  get playsToTheEnd(): boolean {
    return this.phase === "watching" || this.phase === "unlocked";
  }

  /** The stream is about to come: the server has yet to say whether, or where it can be had. */
  get isConnecting(): boolean {
    return this.shouldPlayStream ? this.playUrl === "" : isUnsettled(this.phase);
  }

  get isOver(): boolean {
    return this.phase === "ending" || this.phase === "ended";
  }

  get playUrl(): string {
    return this.detail.url2 || this.detail.url;
  }

  get isLandscape(): boolean {
    return this.detail.mode === landscape;
  }

  /** Who sees it has it kept current. */
  setWatched(watcher: Watcher, isWatching: boolean): void {
    if (isWatching) this.watchers.add(watcher);
    else this.watchers.delete(watcher);
    this.current.setSeen(this.watchers.size > 0);
  }

  /** Gives where the stream can be had now; null when the server can't be asked. All who ask share one answer. */
  reload(): Promise<string | null> {
    this.loading ??= this.load();
    return this.loading;
  }

  /** Asks whether the room still stands as it did. */
  keepUp(): void {
    const isEndless = this.phase === "trial" && this.trialEnd === 0; // until the server says otherwise
    if (this.shouldPlayStream && !this.isConnecting && !isEndless) void this.loadInstant();
    else void this.reload();
  }

  /** Takes what somebody else has just learnt from the server. */
  take(detail: LiveRoomDetailModel): void {
    this.forgetLoads();
    this.learn(detail, steadyNow());
    this.notify();
  }

  /** The user has paid for it: asks until it is open. */
  openPaid(): void {
    this.happen({ kind: "paid" });
    this.askAnew();
  }

  /** What the user does with the room and its stream, for whoever reads the log. */
  logAction(action: string, data: Record<string, unknown> = {}): void {
    const { roomId, phase } = this;
    const { expertId } = this.detail;
    AppLogger.info("LiveAction", action, { roomId, expertId, route: AppRouter.currentRoute, phase, ...data });
  }

  /** The user may not stay. */
  block(reason: string, { isSudden = false } = {}): void {
    if (this.phase === "left") return;
    this.refusal = { reason, isSudden };
    this.happen({ kind: "blocked" });
  }

  private hear(message: RoomMessage, roomId: string): void {
    const { block, start, stop } = SeverChatMessageType;
    if (message.type === block && isUser(message.userId)) this.block("您已被拉黑", { isSudden: true });
    if (roomId !== String(this.roomId)) return;
    if (isControl(message) && message.type === start) this.begin();
    if (isControl(message) && message.type === stop) this.stop();
    this.heard.emit(message);
  }

  private begin(): void {
    this.happen({ kind: "started" });
    this.askAnew();
    AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded);
  }

  private stop(): void {
    this.forgetLoads();
    this.happen({ kind: "stopped" });
    const end = () => {
      this.happen({ kind: "stayedStopped" });
      this.askAnew(); // the server then names the next room
      AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded);
    };
    this.ending.hold(this.after(stopMs, end));
  }

  /** What somebody else may see says nothing about this user. */
  private changeUser(): void {
    this.happen({ kind: "userChanged" });
    this.askAnew();
  }

  private async loadInstant(): Promise<void> {
    const { data } = await LiveApi.fetchInstant(this.roomId);
    if (!data || this.isClosed) return;
    this.fansCnt = data.fansCnt;
    this.detail = { ...this.detail, hot: data.hot };
    this.notify();
    if (data.status !== null && data.status !== onAir && this.shouldPlayStream) void this.reload();
  }

  private askAnew(): void {
    this.forgetLoads();
    this.tries = 0;
    void this.reload();
  }

  private async load(): Promise<string | null> {
    const askedAt = steadyNow();
    const reply = await this.loads.run(() => LiveApi.fetchRoom(this.detail));
    if (!reply) return null; // something has happened since
    this.loading = undefined;
    this.learn(reply.data, askedAt);
    this.notify();
    return reply.data && this.playUrl;
  }

  private forgetLoads(): void {
    this.loads.cancel();
    this.loading = undefined;
  }

  /**
   * Takes what the server says, null when that got lost, and asks again for what is missing: for as long as the phase has
   * yet to settle, and otherwise a few times, after which it comes with `keepUp`.
   */
  private learn(detail: LiveRoomDetailModel | null, askedAt: number): void {
    if (detail) this.describe(detail, askedAt);
    const isSettled = !isUnsettled(this.phase);
    if (detail && isSettled && !this.isConnecting) {
      this.tries = 0;
      this.retry.clear();
    } else if (!isSettled || this.tries < mostTries) this.askAgain();
  }

  private describe(detail: LiveRoomDetailModel, askedAt: number): void {
    this.detail = detail;
    this.move({ kind: "described", ...detail, afterMs: askedAt - this.phaseBegan });
    this.trialEnd = 0;
    // Without a time, the server will say when it is up.
    if (this.phase !== "trial" || detail.freeRemainSecond < 1) return;
    const freeMs = detail.freeRemainSecond * 1_000;
    this.trialEnd = steadyNow() + freeMs;
    const endTrial = () => {
      this.logAction("试看结束锁房");
      this.happen({ kind: "trialEnded" });
    };
    this.trial.hold(this.after(freeMs, endTrial));
  }

  private askAgain(): void {
    this.tries = Math.min(this.tries + 1, mostTries);
    this.retry.hold(this.after(this.tries * 2_000, () => this.reload()));
  }

  private happen(event: RoomEvent): void {
    this.move(event);
    this.notify();
  }

  private move(event: RoomEvent): void {
    const phase = phaseAfter(this.phase, event);
    if (phase !== this.phase) {
      this.phaseBegan = steadyNow();
      this.tries = 0;
    }
    this.phase = phase;
    if (this.phase !== "trial") this.trial.clear();
    if (!this.isOver) this.ending.clear();
  }
}
