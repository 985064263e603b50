import type { Disposable } from "./disposable.ts";

/**
 * Runs loads of which only the newest counts: an older one that comes back late gives undefined. A load of several steps
 * can ask whether it `isNewest`.
 */
export class Latest implements Disposable {
  private newest = 0;
  private disposed = false;
  private newestEnd: Promise<unknown> | undefined;

  async run<T>(load: (isNewest: () => boolean) => Promise<T>): Promise<T | undefined> {
    if (this.disposed) return undefined;
    const mine = ++this.newest;
    const isNewest = () => mine === this.newest;
    const result = await load(isNewest);
    return isNewest() ? result : undefined;
  }

  /** Ends with the newest of the loads given here: who waited for an older one then has what that has brought. */
  follow<T>(load: Promise<T>): Promise<T> {
    const end: Promise<T> = load.then((brought) =>
      end === this.newestEnd ? brought : (this.newestEnd as Promise<T>),
    );
    this.newestEnd = end;
    return end;
  }

  /** Makes the reply of a running load void. */
  cancel(): void {
    this.newest++;
  }

  dispose(): void {
    this.disposed = true;
    this.newest++;
  }
}

/**
 * Runs one action at a time, such as what a button saves, sends or buys: while it runs, further calls give undefined and
 * do nothing.
 */
export class Single implements Disposable {
  private disposed = false;
  private waiting: (() => void)[] = [];
  isRunning = false;

  async run<T>(action: () => Promise<T>): Promise<T | undefined> {
    if (this.isRunning || this.disposed) return undefined;
    this.isRunning = true;
    try {
      const result = await action();
      return this.disposed ? undefined : result;
    } finally {
      this.isRunning = false;
      for (const goOn of this.waiting.splice(0)) goOn();
    }
  }

  /** Runs an action that mustn't get lost: it waits until those before it have ended. */
  async runInTurn<T>(action: () => Promise<T>): Promise<T | undefined> {
    while (this.isRunning) await new Promise<void>((goOn) => this.waiting.push(goOn));
    return this.run(action);
  }

  dispose(): void {
    this.disposed = true;
  }
}
