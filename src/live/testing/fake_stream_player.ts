import { Emitter } from "../../kit/emitter.ts";
import type { StreamEvent, StreamPicture } from "../../platform/stream_player.ts";

/** Does what the test says, and writes down what it is told. */
export class FakeStreamPlayer implements StreamPicture {
  readonly element = {} as HTMLElement;
  readonly events = new Emitter<StreamEvent>();
  readonly volume = new Emitter();
  readonly systemWindow = new Emitter<boolean>();
  isMuted = false;
  isPaused = false;
  /** Whether there is something to see or to hear. */
  isOpen = false;
  /** When and where streams were opened, in seconds since the start of the test. */
  readonly opened: [number, string][] = [];
  /** What happens at once when a stream is opened. */
  answer: StreamEvent | undefined;
  /** From when on the stream has something new, in seconds since the start of the test. */
  newsAt = Number.NEGATIVE_INFINITY;
  private readonly start = Date.now();

  open(address: string): void {
    this.isOpen = true;
    this.opened.push([(Date.now() - this.start) / 1_000, address]);
    if (this.answer) this.events.emit(this.answer);
  }
  close(): void {
    this.isOpen = false;
  }
  dispose(): void {
    this.close();
  }
  hasNews = async () => Date.now() - this.start >= this.newsAt * 1_000;
  showIn(): void {}
  resume(): void {}
  openSystemWindow(): void {}
  closeSystemWindow(): void {}
}
