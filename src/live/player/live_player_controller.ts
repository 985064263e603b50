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
    const { stream, room: before } = this;
    const goesOn = stream.isPaused ? room === before : room.roomId === before?.roomId && stream.isOpen;
    this.room = room;
    if (!room.shouldPlayStream) stream.stop();
    else if (goesOn) stream.player.resume();
    else {
      if (room !== before) stream.player.isMuted = false; // it was the room before that the user didn't want to hear
      stream.start(room.playUrl);
    }
  }

  stop(): void {
    this.stream.stop();
  }
}
