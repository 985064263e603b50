import { type Disposable, disposable } from "../kit/disposable.ts";
import { Emitter } from "../kit/emitter.ts";
import { Unasked } from "../kit/unasked.ts";

class ConnectivityModule {
  isOnline = true;
  /** Told whether the phone has a network, whenever that changes. */
  readonly changes = new Emitter<boolean>();
  /** What is done once the network is back, also by those who wait for an answer. */
  readonly waiting = new Set<() => unknown>();

  /** Phones that don't tell count as being in a Wi-Fi. */
  get kind(): "none" | "mobile" | "wifi" {
    if (!this.isOnline) return "none";
    const { connection } = navigator as { connection?: { type?: string } };
    return connection?.type === "cellular" ? "mobile" : "wifi";
  }

  constructor() {
    this.changes.on((isOnline) => isOnline && this.goOn());
    if (typeof window === "undefined") return; // tests
    this.isOnline = navigator.onLine;
    addEventListener("online", () => this.enter(true));
    addEventListener("offline", () => this.enter(false));
  }

  /** Does this once, as soon as the network is back, unless it is called off before. */
  whenBack(action: () => unknown): Disposable {
    this.waiting.add(action);
    return disposable(() => this.waiting.delete(action));
  }

  /**
   * What was on its way is lost, as after a long sleep of the phone: those who wait try again. They come after those who
   * listen: what one of them has done meanwhile was called off.
   */
  goOn(actions = [...this.waiting]): void {
    queueMicrotask(() => {
      for (const action of actions) if (this.waiting.delete(action)) Unasked.run(action);
    });
  }

  private enter(isOnline: boolean): void {
    this.isOnline = isOnline;
    Unasked.run(() => this.changes.emit(isOnline));
  }
}

export const Connectivity = new ConnectivityModule();
