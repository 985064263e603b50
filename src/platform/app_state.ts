import { Emitter } from "../kit/emitter.ts";

/** "resumed": the user sees the app; "paused": it is in the background; "detached": it ends. */
export type AppLifecycleState = "resumed" | "paused" | "detached";

class AppStateModule {
  current: AppLifecycleState = "resumed";
  /** Told of every change, and once more "resumed" when the user comes back from a vendor's screen (`VendorScreens`). */
  readonly changes = new Emitter<AppLifecycleState>();

  constructor() {
    if (typeof document === "undefined") return; // tests
    const look = () => this.enter(document.visibilityState === "visible" ? "resumed" : "paused");
    document.addEventListener("visibilitychange", look);
    document.addEventListener("freeze", () => this.enter("paused"));
    document.addEventListener("resume", look);
    // A page that the browser keeps may come back.
    addEventListener("pagehide", ({ persisted }) => this.enter(persisted ? "paused" : "detached"));
    addEventListener("pageshow", look);
    look();
  }

  private enter(state: AppLifecycleState): void {
    if (state === this.current) return;
    this.current = state;
    this.changes.emit(state);
  }
}

export const AppState = new AppStateModule();
