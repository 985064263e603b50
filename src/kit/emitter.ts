import { type Disposable, disposable } from "./disposable.ts";

/** One kind of event. Listeners run in the order in which they came; one that throws doesn't stop the others. */
export class Emitter<T = void> {
  /** Listeners of all emitters, so that a test can see what was left behind. */
  static listening = 0;

  private readonly listeners = new Set<{ run: (event: T) => void }>();

  on(run: (event: T) => void): Disposable {
    const listener = { run };
    this.listeners.add(listener);
    Emitter.listening++;
    return disposable(() => {
      this.listeners.delete(listener);
      Emitter.listening--;
    });
  }

  get isHeard(): boolean {
    return this.listeners.size > 0;
  }

  emit(event: T): void {
    for (const listener of [...this.listeners]) {
      if (!this.listeners.has(listener)) continue; // taken off by a listener before it
      try {
        listener.run(event);
      } catch (error) {
        reportError(error);
      }
    }
  }
}
