import { Service } from "../../kit/service.ts";
import type { StreamPicture } from "../../platform/stream_player.ts";
import type { LiveRoom } from "../room/live_room.ts";
import { RecoveringStream } from "./recovering_stream.ts";

/** The one player of live rooms. Where its picture is shown is for `LiveOverlayManager` to say. */
export class LivePlayerController extends Service {
  readonly stream: RecoveringStream;
  private room: LiveRoom | null = null;

  constructor(player?: StreamPicture) {
    super();
    this.stream = new RecoveringStream({
      player,
      mayPlay: () => this.room?.shouldPlayStream ?? false,
      askForAddress: async () => (await this.room?.reload()) ?? null,
    });
  }

  override onInit(): void {
    this.own(this.stream.init());
  }

  /** A stream of this room that plays already goes on; one that was paused stays so until the room is opened anew. */
  play(room: LiveRoom): void {
    const isSamePage = room === this.room;
    const isSameRoom = room.roomId === this.room?.roomId;
    this.room = room;
    if (!room.shouldPlayStream) this.stream.stop();
    else if (this.stream.isPaused ? !isSamePage : !isSameRoom || !this.stream.isOpen) {
      if (!isSamePage) this.stream.player.isMuted = false; // it was the room before that the user didn't want to hear
      this.stream.start(room.playUrl);
    } else this.stream.player.resume();
  }

  stop(): void {
    this.stream.stop();
  }
}
