import { MutableDisposable } from "../../kit/disposable.ts";
import { Service } from "../../kit/service.ts";
import { MediaControls } from "../../platform/media_controls.ts";
import { type StreamPicture, StreamPlayer } from "../../platform/stream_player.ts";
import type { LiveRoom } from "../room/live_room.ts";
import type { LivePlayerController } from "./live_player_controller.ts";
import { RecoveringStream } from "./recovering_stream.ts";

/** Who only looks at another app for a moment gets no notice. */
const noticeDelayMs = 3_000;

/** Keeps the sound of a live room going while another app is seen. */
export class LiveAudioService extends Service {
  private readonly starting = this.own(new MutableDisposable());
  private readonly controls = this.own(new MutableDisposable());
  private readonly sound = this.own(new MutableDisposable<RecoveringStream>());

  constructor(private readonly makePlayer = (): StreamPicture => new StreamPlayer("audio")) {
    super();
  }

  /** Does nothing while it has been started already. */
  start(room: LiveRoom, player: LivePlayerController, onStopped: () => void): void {
    if (this.starting.value) return;
    const { stream } = player;
    // A phone pauses a video that nobody sees; other browsers let it play.
    const takeOver = () => {
      if (stream.player.isPaused && !this.sound.value) this.playSound(room, player);
    };
    takeOver();
    const showNotice = () => {
      takeOver();
      const heard = this.sound.value ?? stream;
      if (heard !== stream) player.stop(); // until now the user could have come back to it
      const controls = MediaControls.show(
        { title: room.detail.title || "直播间", artist: room.detail.expertName || "赛澜汇" },
        {
          play: () => heard.isPaused && heard.start(room.playUrl),
          pause: () => heard.pause(),
          stop: onStopped,
        },
      );
      this.controls.hold(controls);
    };
    this.starting.hold(this.after(noticeDelayMs, showNotice));
  }

  stop(): void {
    for (const part of [this.starting, this.controls, this.sound]) part.clear();
  }

  private playSound(room: LiveRoom, player: LivePlayerController): void {
    const sound = new RecoveringStream({
      player: this.makePlayer(),
      mayPlay: () => room.shouldPlayStream,
      askForAddress: () => room.reload(),
    }).init();
    // Who has paused the sound finds the picture paused.
    sound.subscribe("", () => {
      player.stream.isPaused = sound.isPaused;
    });
    sound.start(room.playUrl);
    this.sound.hold(sound);
  }
}
