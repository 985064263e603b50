/** Something that was started and has to be ended: a timer, a listener, an open request. */
export interface Disposable {
  dispose(): void;
}

export function disposable(dispose: () => void): Disposable {
  let done = false;
  return {
    dispose() {
      if (done) return;
      done = true;
      dispose();
    },
  };
}

/** Holds what belongs together, so that ending the one ends everything. */
export class DisposableStore implements Disposable {
  private readonly held = new Set<Disposable>();
  private disposed = false;

  /** What is added after the end is ended at once. */
  add<T extends Disposable>(item: T): T {
    if (this.disposed) item.dispose();
    else this.held.add(item);
    return item;
  }

  forget(item: Disposable): void {
    this.held.delete(item);
  }

  dispose(): void {
    this.disposed = true;
    for (const item of [...this.held].reverse()) {
      this.held.delete(item);
      item.dispose();
    }
  }
}

/** Has room for one thing, which ends when another takes its place. */
export class MutableDisposable<T extends Disposable = Disposable> implements Disposable {
  private held: T | undefined;
  private disposed = false;

  get value(): T | undefined {
    return this.held;
  }

  /** What comes after the end is ended at once. */
  hold(item: T): T {
    this.clear();
    if (this.disposed) item.dispose();
    else this.held = item;
    return item;
  }

  clear(): void {
    const { held } = this;
    this.held = undefined;
    held?.dispose();
  }

  dispose(): void {
    this.disposed = true;
    this.clear();
  }
}
