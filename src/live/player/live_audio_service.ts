import type { Disposable } from "../../kit/disposable.ts";
import { Service } from "../../kit/service.ts";
import { MediaControls } from "../../platform/media_controls.ts";
import { type StreamPicture, StreamPlayer } from "../../platform/stream_player.ts";
import type { LiveRoom } from "../room/live_room.ts";
import type { LivePlayerController } from "./live_player_controller.ts";
import { RecoveringStream } from "./recovering_stream.ts";

/** Who only looks at another app for a moment hears nothing change. */
const startDelayMs = 3_000;

/** Keeps the sound of a live room going while another app is seen. */
export class LiveAudioService extends Service {
  private starting: Disposable | undefined;
  private controls: Disposable | undefined;
  private sound: RecoveringStream | undefined;

  constructor(private readonly makePlayer = (): StreamPicture => new StreamPlayer("audio")) {
    super();
  }

  /** Does nothing while it has been started already. */
  start(room: LiveRoom, player: LivePlayerController, onStopped: () => void): void {
    this.starting ??= this.after(startDelayMs, () => {
      // A phone pauses a video that nobody sees; other browsers let it play.
      if (player.stream.player.isPaused) {
        player.stop();
        this.playSound(room, player);
      }
      const heard = this.sound ?? player.stream;
      this.controls = MediaControls.show(
        { title: room.detail.title || "直播间", artist: room.detail.expertName || "赛澜汇" },
        {
          play: () => heard.isPaused && heard.start(room.playUrl),
          pause: () => heard.pause(),
          stop: onStopped,
        },
      );
    });
  }

  stop(): void {
    this.starting?.dispose();
    this.starting = undefined;
    this.controls?.dispose();
    this.sound?.close();
    this.sound = undefined;
  }

  override onClose(): void {
    this.stop();
  }

  private playSound(room: LiveRoom, player: LivePlayerController): void {
    const sound = new RecoveringStream({
      player: this.makePlayer(),
      mayPlay: () => room.shouldPlayStream,
      askForAddress: () => room.reload(),
    }).open();
    // Who has paused the sound finds the picture paused.
    sound.subscribe("", () => {
      player.stream.isPaused = sound.isPaused;
    });
    sound.start(room.playUrl);
    this.sound = sound;
  }
}
