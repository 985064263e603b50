import { type Disposable, disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { handIn } from "../../kit/hand_in.ts";

/** What every floor knows of the pop-ups that the editors order. Their queue loads when the first are asked for. */
class Scheduler {
  /** One of them is on the screen, or about to be. */
  isShowing = false;
  /** Told the name of a page when its pop-ups are due: its feeds may have something to propose as well. */
  readonly due = new Emitter<string>();
  /** Their queue, which opens when the app has been launched. */
  readonly queue = handIn("the queue of pop-ups", async (_page: string, _basePriority?: number) => {});

  /** Nobody keeps them back any more. */
  readonly freed = new Emitter<void>();

  private blocks = 0;

  /** Shows the pop-ups of a page such as "首页", one after the other; with a priority, only those of this group. */
  async showForPage(page: string, basePriority?: number): Promise<void> {
    if (this.queue.isFilled()) await this.queue(page, basePriority);
  }

  /** Whoever else wants to ask the user something unasked waits meanwhile. */
  get isBusy(): boolean {
    return this.isShowing || this.blocks > 0;
  }

  /** Keeps all of them back until the answer is disposed. */
  block(): Disposable {
    this.blocks++;
    return disposable(() => {
      this.blocks--;
      if (!this.isBusy) this.freed.emit();
    });
  }
}

export const PopupScheduler = new Scheduler();
