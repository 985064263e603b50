import { Emitter } from "../kit/emitter.ts";
import { AppState } from "./app_state.ts";

/**
 * What is pushed to the phone. A worker of the browser takes it, also while the app is closed, and shows a notification
 * unless the user sees the app.
 */
class Pushes {
  /** A push that came while the user sees the app. */
  readonly received = new Emitter<unknown>();
  private worker: Promise<ServiceWorkerRegistration | null> | undefined;

  /** Pages that came over plain HTTP have no worker. */
  async start(): Promise<void> {
    if (this.worker || !globalThis.navigator?.serviceWorker) return;
    navigator.serviceWorker.addEventListener("message", ({ data }) => this.hear(data));
    navigator.serviceWorker.startMessages();
    this.worker = navigator.serviceWorker.register("/push_worker.js").then(
      () => navigator.serviceWorker.ready,
      () => null,
    );
  }

  /** For a push that came by another way. */
  async deliver(push: unknown): Promise<void> {
    const registration = await this.worker;
    if (registration?.active) registration.active.postMessage(push);
    else if (AppState.current === "resumed") this.received.emit(push);
  }

  private hear(message: { kind: string; push?: unknown; link?: string }): void {
    if (message.kind === "push") this.received.emit(message.push);
    if (message.kind === "open") location.hash = message.link ?? "";
  }
}

export const PushMessages = new Pushes();
