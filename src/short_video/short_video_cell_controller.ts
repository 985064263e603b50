import { AppRouter } from "../core/navigation/app_router.ts";
import { Controller } from "../kit/controller.ts";
import { pause } from "../kit/pause.ts";
import { AppState } from "../platform/app_state.ts";
import { VideoPlayer } from "../ui/video/video_player.ts";
import { showShortVideoPreview } from "./short_video_preview_page.tsx";

/** How long a video may take to its first picture before it fills the screen without one. */
const firstPictureMs = 500;

/** One video of the feed. It has a player from the first tap until it is far from the screen. */
export class ShortVideoCellController extends Controller {
  player: VideoPlayer | null = null;
  /** A finger moves the seek bar. */
  isSeeking = false;
  isDoubleSpeed = false;
  /** How often the picture has come back from the page that fills the screen. */
  returns = 0;
  private isInPreview = false;
  private isSeen = false;
  private playsWhenSeen = false;
  /** The user left the app: the cover hides what played until he wants it again. */
  private isCovered = false;
  private readonly previews = this.single();

  constructor(private address: string) {
    super();
  }

  get showsCover(): boolean {
    const { player } = this;
    if (!player || this.isCovered) return true;
    return player.state !== "failed" && (!player.hasPicture || player.state === "ended");
  }

  setSeen(isSeen: boolean): void {
    this.isSeen = isSeen;
    if (isSeen && this.playsWhenSeen) this.play();
    if (isSeen || this.isInPreview) return;
    this.isCovered ||= AppState.current !== "resumed";
    this.player?.pause();
    this.notify();
  }

  /** Addresses can run out: the newest counts. */
  setAddress(address: string): void {
    this.address = address;
    if (this.player) this.player.address = address;
  }

  togglePlay(): void {
    if (this.player?.state === "playing") this.player.pause();
    else this.play();
  }

  setDoubleSpeed(isOn: boolean): void {
    if (!this.player || isOn === this.isDoubleSpeed) return;
    this.isDoubleSpeed = isOn;
    this.player.setSpeed(isOn ? 2 : 1);
    if (isOn) this.play();
    this.notify();
  }

  seekTo(seconds: number): void {
    if (!this.player) return;
    this.isSeeking = true;
    this.player.seek(seconds);
    this.play();
    this.notify();
  }

  endSeek(): void {
    this.isSeeking = false;
    this.notify();
  }

  /** Fills the screen with the video, lying on its side, and plays on here afterwards. */
  openPreview(title: string): Promise<void> {
    return this.previews.run(async () => {
      const isStillHere = AppRouter.markPlace();
      const player = this.play();
      if (!player.hasPicture) await pause(firstPictureMs);
      if (!this.isSeen || !isStillHere()) return;
      this.isInPreview = true;
      await showShortVideoPreview({ player, title });
      player.pause();
      this.isInPreview = false;
      this.returns++;
      this.playsWhenSeen = true; // something else may have opened meanwhile
      this.notify();
      if (this.isSeen) this.play();
    });
  }

  private play(): VideoPlayer {
    this.playsWhenSeen = false;
    this.player ??= this.createPlayer();
    this.isCovered = false;
    this.player.play();
    return this.player;
  }

  private createPlayer(): VideoPlayer {
    const player = this.own(new VideoPlayer(this.address).init());
    player.subscribe("state", () => this.notify());
    return player;
  }
}
