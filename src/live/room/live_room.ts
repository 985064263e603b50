import { AppEventBus, EventBusMsgType } from "../../core/event_bus.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { BoughtContent } from "../../expert/plans/bought_content.ts";
import { Controller } from "../../kit/controller.ts";
import { type Disposable, disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { SocketEventType } from "../../socket/socket_types.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { LiveApi, type LiveRoomDetailModel, onAir, WatchRight } from "./live_room_api.ts";
import { isControl, isUser, RoomMessage, SeverChatMessageType } from "./room_message.ts";
import { phaseAfter, type RoomEvent, type RoomPhase } from "./room_phase.ts";

const landscape = 1;

/** A host who stops by mistake is back by then. */
const stopMs = 2_000;
/** The server may go on for a while to describe a room that is over as it was before. */
const staleMs = 30_000;
/** What has begun, or was paid for, may open a little later: the waits grow from 2 to 8 seconds. */
const mostTries = 4;

type Watcher = "page" | "window";

/**
 * A live room as the player knows it, also after the room's own page has closed: what the stream depends on, and nothing
 * else.
 */
export class LiveRoom extends Controller {
  phase: RoomPhase = "entering";
  /** When the free trial ends, in epoch milliseconds. */
  trialEnd = 0;
  /** Why the user may not stay, and whether that came while he was watching. */
  refusal = { reason: "", isSudden: false };
  /** As the server last counted them; null until it has. */
  fansCnt: number | null = null;
  /** All that the server says in the room. */
  readonly heard = new Emitter<RoomMessage>();

  /** Keeps all that belongs to the room while its stream goes on without its page. Given by whoever made it. */
  keepAlive: () => Disposable = () => disposable(() => {});

  private readonly loads = this.latest();
  private loading: Promise<string | null> | undefined;
  private readonly current = this.own(new KeptCurrent(() => this.keepUp()));
  private readonly watchers = new Set<Watcher>();
  private stoppedAt = 0;
  /** What has just happened, and the server may yet have to notice. */
  private awaited: "broadcast" | "access" | null = null;
  /** The server has yet to say how the room stands after what has just happened. */
  private isAnswerDue = false;
  private tries = 0;
  private readonly retry = this.own(new MutableDisposable());
  private readonly ending = this.own(new MutableDisposable());
  private readonly trial = this.own(new MutableDisposable());

  constructor(public detail: LiveRoomDetailModel) {
    super();
    this.move({ kind: "described", ...detail });
  }

  override onInit(): void {
    this.describe(this.detail, Date.now());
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
    return this.phase === "watching" || this.phase === "trial" || this.phase === "ending";
  }

  get playsToTheEnd(): boolean {
    return this.phase === "watching";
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
    if (this.phase === "watching" || this.phase === "trial") void this.loadInstant();
    else void this.reload();
  }

  /** Takes what somebody else has just learnt from the server. */
  take(detail: LiveRoomDetailModel): void {
    this.forgetLoads();
    this.describe(detail, Date.now());
    this.notify();
  }

  /** The user has paid for it: asks until it is open. */
  openPaid(): void {
    this.awaited = "access";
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
    this.stoppedAt = 0;
    this.happen({ kind: "started" });
    if (this.phase === "entering") this.awaited ??= "broadcast";
    this.askAnew();
    AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded);
  }

  private stop(): void {
    this.forgetLoads();
    this.stoppedAt = Date.now();
    this.happen({ kind: "stopped" });
    const end = () => {
      this.happen({ kind: "stayedStopped" });
      void this.reload(); // it names the next room
      AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded);
    };
    this.ending.hold(this.after(stopMs, end));
  }

  /** What somebody else may see says nothing about this user. */
  private changeUser(): void {
    this.awaited = null;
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
    this.isAnswerDue = true;
    this.tries = 0;
    void this.reload();
  }

  private async load(): Promise<string | null> {
    const askedAt = Date.now();
    const reply = await this.loads.run(() => LiveApi.fetchRoom(this.detail));
    if (!reply) return null; // something has happened since
    this.loading = undefined;
    if (reply.data) this.describe(reply.data, askedAt);
    this.askAgainIfNeeded();
    this.notify();
    return reply.data && this.playUrl;
  }

  private forgetLoads(): void {
    this.loads.cancel();
    this.loading = undefined;
  }

  private describe(detail: LiveRoomDetailModel, askedAt: number): void {
    this.detail = detail;
    const { status, watch, freeRemainSecond } = detail;
    if (this.awaited === "access" && watch !== WatchRight.full && status <= onAir) return;
    if (this.awaited === "broadcast" && status < onAir && this.tries < mostTries) return;
    this.awaited = null;
    this.isAnswerDue = false;
    if (status === onAir && askedAt - this.stoppedAt < staleMs) return;
    this.move({ kind: "described", status, watch });
    this.trialEnd = 0;
    // Without a time, the server will say when it is up.
    if (this.phase !== "trial" || freeRemainSecond < 1) return;
    this.trialEnd = Date.now() + freeRemainSecond * 1_000;
    const endTrial = () => {
      this.logAction("试看结束锁房");
      this.happen({ kind: "trialEnded" });
    };
    this.trial.hold(this.after(freeRemainSecond * 1_000, endTrial));
  }

  private askAgainIfNeeded(): void {
    if (!this.isAnswerDue) return;
    const seconds = Math.min(++this.tries, mostTries) * 2;
    this.retry.hold(this.after(seconds * 1_000, () => this.reload()));
  }

  private happen(event: RoomEvent): void {
    this.move(event);
    this.notify();
  }

  private move(event: RoomEvent): void {
    this.phase = phaseAfter(this.phase, event);
    if (this.phase !== "trial") this.trial.clear();
    if (!this.isOver) this.ending.clear();
  }
}
