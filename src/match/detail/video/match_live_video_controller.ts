import { Controller } from "../../../kit/controller.ts";
import { showToastMessage } from "../../../kit/toast.ts";
import { AppLivePlayerState } from "../../../live/player/player_state.ts";
import { RecoveringStream } from "../../../live/player/recovering_stream.ts";
import { fetchMatchVideos, type MatchLiveRoomModel } from "../match_detail_api.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import { pickLiveSource } from "./live_source_picker.tsx";

export type VideoCover = "connecting" | "offline" | "failed" | "ended";

/** The video in the head of a match. It has a player of its own, which ends with it. */
export class MatchLiveVideoController extends Controller {
  selectedSource: MatchLiveRoomModel | null;
  readonly stream = new RecoveringStream({ askForAddress: () => this.askForAddress() });

  constructor(private readonly match: MatchDetailController) {
    super();
    this.selectedSource = match.videoSources[0] ?? null;
  }

  override onInit(): void {
    this.own(this.stream.init());
    if (this.selectedSource?.url) this.play();
    else showToastMessage("数据源异常");
  }

  /** What is said over the picture; null while it plays or is paused. */
  get cover(): VideoCover | null {
    if (this.stream.isPaused) return null;
    if (!this.stream.isOpen && this.selectedSource?.url) return "connecting"; // the user has just come back
    const isInPlay = this.match.facts?.hasBegun && !this.match.facts.isOver;
    switch (this.stream.state) {
      case AppLivePlayerState.playing:
        return null;
      case AppLivePlayerState.firstLoad:
        return isInPlay || !this.stream.isRecovering ? "connecting" : "ended";
      case AppLivePlayerState.loading:
        return "connecting";
      case AppLivePlayerState.networkDisconnected:
        return "offline";
      default:
        return this.stream.hasEnded || !isInPlay ? "ended" : "failed";
    }
  }

  /** It is silent while another page or app covers it. */
  setSeen(isSeen: boolean): void {
    if (!isSeen) this.stream.stop();
    else if (!this.stream.isOpen && !this.stream.isPaused) this.play();
  }

  async switchSource(isFull: boolean): Promise<void> {
    const picker = { sources: this.match.videoSources, current: this.selectedSource };
    const source = await pickLiveSource(picker, isFull);
    if (!source || this.isClosed) return;
    if (source.url === "") return showToastMessage("数据源异常");
    this.selectedSource = source;
    this.play();
  }

  play(): void {
    this.stream.start(this.selectedSource?.url ?? "");
  }

  /** Sources move from time to time; their names stay. */
  private async askForAddress(): Promise<string | null> {
    const reply = await fetchMatchVideos(this.match.sport, this.match.matchId);
    return reply.data?.find(({ name }) => name === this.selectedSource?.name)?.url ?? null;
  }
}
