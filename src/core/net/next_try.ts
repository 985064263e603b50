import { type Disposable, DisposableStore, disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { Part, Viewers } from "../../kit/sight.tsx";
import { Unasked } from "../../kit/unasked.ts";
import { AppState } from "../../platform/app_state.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { type ApiResponse, isForLater } from "./api_response.ts";

const firstPauseMs = 5_000;
const longestPauseMs = 40_000;

/**
 * Asks by itself for what got lost, while somebody sees the views for which this was made: as soon as the network is back,
 * and otherwise after pauses that grow. What the backend refuses waits for the user.
 */
export class NextTry implements Disposable {
  /** Told when something comes that got lost before. */
  static readonly comebacks = new Emitter();

  private readonly viewers = Viewers.ofThis;
  private load: () => unknown = () => {};
  private failures = 0;
  private readonly network = new MutableDisposable();
  private readonly pause = new MutableDisposable();

  /** A load begins, and `load` would bring again what it may lose. */
  begin(load: () => unknown): void {
    this.load = load;
    this.pause.clear();
    this.network.hold(Connectivity.whenBack(() => this.tryWhenSeen()));
  }

  /** The load has brought this. */
  end(reply: ApiResponse<unknown>): void {
    const isComeback = this.failures > 0;
    if (isForLater(reply)) this.wait();
    else {
      this.clear();
      if (isComeback) NextTry.comebacks.emit();
    }
  }

  /** Nothing has come. Only its own tries make the pauses longer: several loads may fail at once when a page opens. */
  wait(): void {
    this.failures ||= 1;
    const timer = setTimeout(
      () => {
        this.failures++;
        this.tryWhenSeen();
      },
      pauseAfter(this.failures - 1),
    );
    this.pause.hold(disposable(() => clearTimeout(timer)));
  }

  /** Nothing got lost, or nobody wants it any more. */
  clear(): void {
    this.failures = 0;
    this.pause.clear();
    this.network.clear();
  }

  dispose(): void {
    this.pause.dispose();
    this.network.dispose();
  }

  private tryWhenSeen(): void {
    if (this.isSeen) Unasked.run(this.load);
    else {
      const waiting = new DisposableStore();
      for (const event of [Part.arrivals, AppState.changes]) waiting.add(event.on(() => this.tryWhenSeen()));
      this.pause.hold(waiting);
    }
  }

  private get isSeen(): boolean {
    return AppState.current === "resumed" && (this.viewers?.areLooking ?? true);
  }
}

/** Each phone has its own: a backend that comes back must not be run over. */
export const pauseAfter = (failures: number) =>
  Math.min(firstPauseMs * 2 ** failures, longestPauseMs) * (1 + Math.random() / 2);
