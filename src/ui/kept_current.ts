import type { Disposable } from "../kit/disposable.ts";

const reloadMs = 30_000;
/** What was loaded less than this ago needn't catch up when the user comes back. */
const freshMs = 5_000;

/**
 * Loads something anew every 30 seconds while the user sees it, and at once when he comes back to it. The view tells
 * through `useSeen`: `useSeen(part, (isSeen) => controller.current.setSeen(isSeen))`.
 */
export class KeptCurrent implements Disposable {
  isSeen = false;
  private loadedAt = Date.now(); // its owner loads it first
  private timer: ReturnType<typeof setInterval> | undefined;

  constructor(private readonly reload: () => unknown) {}

  setSeen(isSeen: boolean): void {
    if (isSeen === this.isSeen) return;
    this.isSeen = isSeen;
    clearInterval(this.timer);
    if (!isSeen) return;
    if (Date.now() - this.loadedAt > freshMs) this.load();
    this.timer = setInterval(() => this.load(), reloadMs);
  }

  dispose(): void {
    clearInterval(this.timer);
  }

  private load(): void {
    this.loadedAt = Date.now();
    this.reload();
  }
}
