import { isLiveRoomPlaying, stopAllLivePlayback } from "../../../core/live_playback.ts";
import { AppLogger } from "../../../core/log/app_logger.ts";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { Controller } from "../../../kit/controller.ts";
import { disposable, MutableDisposable } from "../../../kit/disposable.ts";
import { showToastMessage } from "../../../kit/toast.ts";
import { AppLivePlayerState } from "../../../live/player/player_state.ts";
import { RecoveringStream } from "../../../live/player/recovering_stream.ts";
import { enumText } from "../../../ui/format/enum_text.ts";
import type { MatchLiveRoomModel } from "../match_detail_api.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import { pickLiveSource } from "./live_source_picker.tsx";

/** In this time a match that is over has to show a picture. */
const emptyStateMs = 3_000;

export type VideoCover = "connecting" | "offline" | "failed" | "ended";

/** The video in the head of a match. It has a player of its own, which ends with it. */
export class MatchLiveVideoController extends Controller {
  selectedSource: MatchLiveRoomModel | null;
  /** Among the sources, of which some have no name. */
  private place = 0;
  private lastState: AppLivePlayerState = AppLivePlayerState.unknown;
  private isLate = false;
  private readonly patience = this.own(new MutableDisposable());
  readonly stream = new RecoveringStream({ askForAddress: () => this.askForAddress() });

  constructor(private readonly match: MatchDetailController) {
    super();
    this.selectedSource = match.videoSources[0] ?? null;
  }

  override onInit(): void {
    this.own(this.stream.init());
    this.log("initState", {
      sportsType: enumText({ MatchSportsType }, this.match.sport),
      videoCount: this.match.videoSources.length,
    });
    this.log("playerController created");
    this.own(disposable(this.stream.subscribe("", () => this.followState())));
    this.awaitPicture();
  }

  override onReady(): void {
    if (this.selectedSource?.url) this.play();
    else showToastMessage("数据源异常");
  }

  override onClose(): void {
    this.log("dispose");
  }

  /** What is said over the picture; null while it plays or is paused. */
  get cover(): VideoCover | null {
    if (this.stream.isPaused) return null;
    if (!this.stream.isOpen && this.selectedSource?.url) return "connecting"; // the user has just come back
    switch (this.stream.state) {
      case AppLivePlayerState.playing:
        return null;
      case AppLivePlayerState.firstLoad:
        return !this.isInPlay && (this.isLate || this.stream.isRecovering) ? "ended" : "connecting";
      case AppLivePlayerState.loading:
        return "connecting";
      case AppLivePlayerState.networkDisconnected:
        return "offline";
      default:
        return this.stream.hasEnded || !this.isInPlay ? "ended" : "failed";
    }
  }

  private get isInPlay(): boolean {
    const { facts } = this.match;
    return facts?.hasBegun === true && !facts.isOver;
  }

  /** It is silent while another page or app covers it, and waits for a live room that was opened there. */
  setSeen(isSeen: boolean): void {
    if (!isSeen) this.stream.stop();
    else if (this.stream.isOpen || this.stream.isPaused) return;
    else if (isLiveRoomPlaying()) this.stream.pause();
    else this.play();
  }

  async switchSource(isFull: boolean): Promise<void> {
    const { videoSources: sources } = this.match;
    const source = await pickLiveSource({ sources, current: this.selectedSource }, isFull);
    if (!source || this.isClosed) return;
    if (source.url === "") return showToastMessage("数据源异常");
    this.selectedSource = source;
    this.place = sources.indexOf(source);
    this.findSourceAnew(); // they may have moved while he chose
    this.play();
  }

  play(): void {
    this.awaitPicture();
    this.stream.start(this.selectedSource?.url ?? "");
  }

  private awaitPicture(): void {
    this.isLate = false;
    const giveUp = () => {
      this.isLate = true;
      this.notify();
      if (this.cover === "ended" && !this.isInPlay) this.log("empty state timeout", { isPlaying: false });
    };
    this.patience.hold(this.after(emptyStateMs, giveUp));
  }

  /** What the user does with the video and what becomes of it, for whoever reads the log. */
  log(event: string, data: Record<string, unknown> = {}): void {
    const { stream, selectedSource } = this;
    AppLogger.debug("MatchLivingVideo", event, {
      state: enumText({ AppLivePlayerState }, stream.state),
      selectedUrlEmpty: !selectedSource?.url,
      ...data,
    });
  }

  /** Sources move from time to time: the user, too, then chooses among the new ones. */
  private async askForAddress(): Promise<string | null> {
    await this.match.videos.load();
    return this.findSourceAnew()?.url ?? null;
  }

  /** The chosen source as the newest list has it. */
  private findSourceAnew(): MatchLiveRoomModel | undefined {
    const { videoSources: sources } = this.match;
    const name = this.selectedSource?.name ?? "";
    const source =
      sources[this.place]?.name === name ? sources[this.place] : sources.find((other) => other.name === name);
    if (source) {
      this.selectedSource = source;
      this.place = sources.indexOf(source);
    }
    return source;
  }

  private followState(): void {
    const { state } = this.stream;
    if (state === this.lastState) return;
    this.lastState = state;
    this.log("playState changed");
    // A live room may go on in the small window, until there is something to see here.
    if (state === AppLivePlayerState.playing) stopAllLivePlayback();
  }
}
