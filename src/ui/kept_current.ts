import type { Disposable } from "../kit/disposable.ts";

const reloadMs = 30_000;
/** What was loaded less than this ago needn't catch up when the user comes back. */
const defaultFreshMs = 5_000;

interface KeptCurrentOptions {
  isLive?: boolean;
  freshMs?: number;
}

/**
 * Loads something anew when the user comes back to it and, if it is about something live, every 30 seconds while he sees
 * it. The view tells when, with `useKeptCurrent`.
 */
export class KeptCurrent implements Disposable {
  isSeen = false;
  private loadedAt = Date.now(); // its owner loads it first
  private timer: ReturnType<typeof setInterval> | undefined;

  constructor(
    private readonly reload: () => unknown,
    private readonly options: KeptCurrentOptions = { isLive: true },
  ) {}

  setSeen(isSeen: boolean): void {
    if (isSeen === this.isSeen) return;
    this.isSeen = isSeen;
    clearInterval(this.timer);
    if (!isSeen) return;
    const { isLive, freshMs = defaultFreshMs } = this.options;
    if (Date.now() - this.loadedAt > freshMs) this.load();
    if (isLive) this.timer = setInterval(() => this.load(), reloadMs);
  }

  dispose(): void {
    clearInterval(this.timer);
  }

  private load(): void {
    this.loadedAt = Date.now();
    this.reload();
  }
}
