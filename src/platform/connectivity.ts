import { Emitter } from "../kit/emitter.ts";

class ConnectivityModule {
  isOnline = true;
  /** Told whether the phone has a network, whenever that changes. */
  readonly changes = new Emitter<boolean>();

  /** Phones that don't tell count as being in a Wi-Fi. */
  get kind(): "none" | "mobile" | "wifi" {
    if (!this.isOnline) return "none";
    const { connection } = navigator as { connection?: { type?: string } };
    return connection?.type === "cellular" ? "mobile" : "wifi";
  }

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
