import { type Disposable, disposable } from "../kit/disposable.ts";
import { Emitter } from "../kit/emitter.ts";
import { Unasked } from "../kit/unasked.ts";

export const EventBusMsgType = {
  backgroundReconnect: "backgroundReconnect",
  liveListRefreshNeeded: "liveListRefreshNeeded",
  /** A payment has bought something after its sheet had closed. */
  latePurchase: "latePurchase",
} as const;
export type EventBusMsgType = (typeof EventBusMsgType)[keyof typeof EventBusMsgType];

/** Events that have no owner. They arrive after the code that sent them has run to its end. */
class EventBus {
  private readonly events = new Emitter<EventBusMsgType>();

  emit(kind: EventBusMsgType): void {
    queueMicrotask(() => Unasked.run(() => this.events.emit(kind)));
  }

  on(kind: EventBusMsgType, handle: () => void): Disposable {
    return this.events.on((event) => {
      if (event === kind) handle();
    });
  }
}

export const AppEventBus = new EventBus();

const reconnectDelayMs = 300;

/**
 * Runs `reconnect` shortly after the app has come back from a long absence. A controller owns what this gives:
 *
 *     this.own(registerBackgroundReconnect(() => this.load()));
 */
export function registerBackgroundReconnect(reconnect: () => void): Disposable {
  let waiting: ReturnType<typeof setTimeout> | undefined;
  const listening = AppEventBus.on(EventBusMsgType.backgroundReconnect, () => {
    clearTimeout(waiting);
    waiting = setTimeout(() => Unasked.run(reconnect), reconnectDelayMs);
  });
  return disposable(() => {
    listening.dispose();
    clearTimeout(waiting);
  });
}
