import { Emitter } from "../kit/emitter.ts";

class ConnectivityModule {
  /** Told whether the phone has a network, whenever that changes. */
  readonly changes = new Emitter<boolean>();

  constructor() {
    if (typeof window === "undefined") return; // tests
    addEventListener("online", () => this.changes.emit(true));
    addEventListener("offline", () => this.changes.emit(false));
  }
}

export const Connectivity = new ConnectivityModule();
