import { Emitter } from "../kit/emitter.ts";

class ConnectivityModule {
  isOnline = true;
  /** Told whether the phone has a network, whenever that changes. */
  readonly changes = new Emitter<boolean>();

  constructor() {
    if (typeof window === "undefined") return; // tests
    this.isOnline = navigator.onLine;
    addEventListener("online", () => this.enter(true));
    addEventListener("offline", () => this.enter(false));
  }

  private enter(isOnline: boolean): void {
    this.isOnline = isOnline;
    this.changes.emit(isOnline);
  }
}

export const Connectivity = new ConnectivityModule();
