import { AppLogger } from "../../core/log/app_logger.ts";
import { Controller } from "../../kit/controller.ts";
import { type Disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { type StreamEvent, type StreamPicture, StreamPlayer } from "../../platform/stream_player.ts";
import { keepScreenOn } from "../../platform/wake_lock.ts";
import { noRecovery, type Recovery, stepAfterFailure } from "./player_recovery.ts";
import { AppLivePlayerState } from "./player_state.ts";

const firstFrameMs = 12_000;
/** After this time the user is told that the picture stands still. */
const heldMs = 3_000;
/** After this time a stream whose picture stands still is opened anew. */
const standstillMs = 6_000;
/** A stream that broke down runs well again after this time: the seconds before may come from what it had left. */
const provenMs = 10_000;
const networkReturnMs = 500;

interface StreamOptions {
  /** Whether the stream may still play; asked before each new try. */
  mayPlay?: () => boolean;
  /** The address at which the stream can be had now; null when nobody knows. */
  askForAddress?: () => Promise<string | null>;
  player?: StreamPicture;
}

/** A live stream that is brought back when it breaks down, for as long as it is open. */
export class RecoveringStream extends Controller {
  readonly player: StreamPicture;
  /** A picture of the stream that is open has been shown. */
  hasRenderedVideo = false;
  /** The stream has come to its end, rather than broken down. */
  hasEnded = false;
  /** The user or the phone has paused it: only `start` lets it play again. */
  isPaused = false;
  /** Whether the user is told that the network is bad. */
  showsNetworkTip = false;

  private readonly screen = this.own(new MutableDisposable());
  private address = "";
  private progress: AppLivePlayerState = AppLivePlayerState.unknown;
  private isRunning = false;
  private recovery: Recovery = noRecovery;
  private isTipDismissed = false;
  private readonly timers = new Map<string, Disposable>();
  private readonly retries = this.latest();

  constructor(private readonly options: StreamOptions = {}) {
    super();
    this.player = this.own(options.player ?? new StreamPlayer());
  }

  override onInit(): void {
    this.own(this.player.events.on((event) => this.onEvent(event)));
    this.own(this.player.volume.on(() => this.notify()));
    this.own(Connectivity.changes.on((isOnline) => this.onNetwork(isOnline)));
    this.subscribe("", () => this.followScreen());
  }

  get isOpen(): boolean {
    return this.address !== "";
  }

  /** It has broken down or hasn't begun, and is being tried again. */
  get isRecovering(): boolean {
    return this.recovery.stage !== "none";
  }

  get state(): AppLivePlayerState {
    const isCutOff = this.isOpen && !this.isPaused && !this.isRunning && !Connectivity.isOnline;
    return isCutOff ? AppLivePlayerState.networkDisconnected : this.progress;
  }

  /** Plays the stream at `address` in the place of the one before. */
  start(address: string): void {
    this.isPaused = false;
    this.stop();
    if (address === "") return;
    this.address = address;
    this.progress = AppLivePlayerState.firstLoad;
    this.connect();
    this.notify();
  }

  pause(): void {
    this.isPaused = true;
    this.stop();
  }

  stop(): void {
    this.endTimers();
    this.player.close();
    this.address = "";
    this.isRunning = false;
    this.hasRenderedVideo = false;
    this.startOver();
    this.progress = AppLivePlayerState.unknown;
    this.notify();
  }

  dismissNetworkTip(): void {
    this.isTipDismissed = true;
    this.showsNetworkTip = false;
    this.notify();
  }

  private connect(): void {
    this.hasEnded = false;
    this.schedule("failure", firstFrameMs, () => this.fail("视频首帧超时", { wasSlow: true }));
    this.player.open(this.address);
  }

  private onEvent(event: StreamEvent): void {
    if (this.address === "") return;
    if (event === "playing") this.onPlaying();
    else if (event === "paused") this.onPaused();
    else if (this.isPaused) return;
    else if (event === "waiting") this.onWaiting();
    else if (event === "gone") void this.moveOn();
    else this.fail(event === "ended" ? "直播流已中断" : "播放器错误", { hasEnded: event === "ended" });
  }

  private onPlaying(): void {
    this.endTimers();
    this.isRunning = true;
    this.isPaused = false;
    this.progress = AppLivePlayerState.playing;
    this.showsNetworkTip = false;
    if (this.hasRenderedVideo && this.recovery.stage !== "none")
      this.schedule("proven", provenMs, () => this.startOver());
    else this.startOver();
    this.hasRenderedVideo = true;
    this.notify();
  }

  /** Its last picture stays, and a headset's button may let it go on. */
  private onPaused(): void {
    this.endTimers();
    this.isRunning = false;
    this.isPaused = true;
    this.startOver();
    this.enter(AppLivePlayerState.unknown);
  }

  private onWaiting(): void {
    this.isRunning = false;
    this.timers.get("proven")?.dispose();
    this.schedule("held", heldMs, () => this.enter(AppLivePlayerState.loading));
    this.schedule("failure", standstillMs, () => this.fail("缓冲超时"));
    this.notify();
  }

  private fail(reason: string, { hasEnded = false, wasSlow = false } = {}): void {
    this.timers.get("proven")?.dispose();
    this.isRunning = false;
    this.hasEnded = hasEnded;
    const step = stepAfterFailure(this.recovery, { hadPicture: this.hasRenderedVideo, hasEnded, wasSlow });
    AppLogger.info("LivePlayer", reason, { stage: step.stage, tries: step.tries });
    this.recovery = step;
    this.showsNetworkTip = step.showsNetworkTip && !this.isTipDismissed;
    if (!step.state && !this.timers.has("held"))
      this.schedule("held", heldMs, () => this.enter(AppLivePlayerState.loading));
    this.enter(step.state ?? this.progress);
    this.schedule("failure", step.waitMs, () => this.retry(step.asksForAddress));
    if (step.stage === "firstScreen" && step.tries === 1) void this.moveOn();
  }

  /** A stream that doesn't begin, or is gone from its address, may have moved: what there is at another needn't wait. */
  private async moveOn(): Promise<void> {
    const address = await this.retries.run(async () => this.options.askForAddress?.());
    if (!address || address === this.address || this.options.mayPlay?.() === false) return;
    this.address = address;
    this.connect();
  }

  private async retry(asksForAddress: boolean): Promise<void> {
    if (!Connectivity.isOnline || this.options.mayPlay?.() === false) return;
    const next = await this.retries.run(async () => {
      const address = (asksForAddress && (await this.options.askForAddress?.())) || this.address;
      return { address, hasNews: await this.player.hasNews(address) };
    });
    if (!next) return; // the stream was closed meanwhile, or plays again
    this.address = next.address;
    if (this.options.mayPlay?.() === false) return; // as it has just learnt
    if (next.hasNews) this.connect();
    else this.fail("直播流没有新内容", { hasEnded: this.hasEnded });
  }

  private onNetwork(isOnline: boolean): void {
    if (this.address === "" || this.isPaused) return;
    if (!this.isRunning) this.endTimers();
    if (!this.isRunning && isOnline) {
      this.startOver();
      if (this.progress !== AppLivePlayerState.firstLoad) this.progress = AppLivePlayerState.loading;
      this.schedule("failure", networkReturnMs, () => this.retry(true));
    }
    this.notify();
  }

  /** It stays lit as long as there is something to see, or soon will be. */
  private followScreen(): void {
    const isWatched = this.state === AppLivePlayerState.playing || this.state === AppLivePlayerState.loading;
    if (!isWatched) this.screen.clear();
    else if (!this.screen.value) this.screen.hold(keepScreenOn());
  }

  private startOver(): void {
    this.recovery = noRecovery;
    this.isTipDismissed = false;
    this.showsNetworkTip = false;
  }

  private enter(state: AppLivePlayerState): void {
    this.progress = state;
    this.notify();
  }

  /** One of each name, so that the newest counts. */
  private schedule(name: "failure" | "held" | "proven", ms: number, act: () => void): void {
    this.timers.get(name)?.dispose();
    const timer = this.after(ms, () => {
      this.timers.delete(name);
      act();
    });
    this.timers.set(name, timer);
  }

  private endTimers(): void {
    this.retries.cancel();
    for (const timer of this.timers.values()) timer.dispose();
    this.timers.clear();
  }
}
