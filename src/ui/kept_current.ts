import { type Disposable, disposable } from "../kit/disposable.ts";
import { Unasked } from "../kit/unasked.ts";
import { Connectivity } from "../platform/connectivity.ts";

const reloadMs = 30_000;

export interface KeptCurrentOptions {
  /** True unless told otherwise; if false, things are loaded anew only when the user comes back. */
  isLive?: boolean;
  /** Whether the server tells of news by itself just now: then nothing is loaded every 30 seconds. */
  isHeard?: () => boolean;
  /** What was loaded less than this ago needn't catch up when he comes back. */
  freshMs?: number;
}

/**
 * Loads something anew when the user comes back to it and, if it is about something live, every 30 seconds while he sees
 * it, and as soon as the network is back. Nobody has asked for that, so it fails silently. The view tells when, with
 * `useKeptCurrent`.
 */
export class KeptCurrent implements Disposable {
  isSeen = false;
  private loadedAt = Date.now(); // its owner loads it first
  private renewing: Disposable | undefined;
  private timer: ReturnType<typeof setInterval> | undefined;

  constructor(
    private readonly reload: () => unknown,
    private readonly options: KeptCurrentOptions = {},
  ) {}

  setSeen(isSeen: boolean): void {
    if (isSeen === this.isSeen) return;
    this.isSeen = isSeen;
    this.renewing?.dispose();
    if (!isSeen) return;
    if (this.options.isLive ?? true) this.renewing = this.renew();
    this.catchUp();
  }

  /** Loads anew, unless that has happened a moment ago. */
  catchUp(): void {
    const { freshMs = 5_000 } = this.options;
    if (Math.abs(Date.now() - this.loadedAt) > freshMs) this.load(); // the clock may have been set back
  }

  dispose(): void {
    this.renewing?.dispose();
  }

  private renew(): Disposable {
    this.startTimer();
    const network = Connectivity.changes.on((isOnline) => isOnline && this.load());
    return disposable(() => {
      clearInterval(this.timer);
      this.timer = undefined;
      network.dispose();
    });
  }

  private startTimer(): void {
    clearInterval(this.timer);
    this.timer = setInterval(() => this.options.isHeard?.() || this.load(), reloadMs);
  }

  private load(): void {
    this.loadedAt = Date.now();
    if (this.timer) this.startTimer();
    Unasked.run(this.reload);
  }
}
