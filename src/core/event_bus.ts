import type { Type } from "../kit/container.ts";
import { type Disposable, disposable } from "../kit/disposable.ts";
import { Emitter } from "../kit/emitter.ts";

export const EventBusMsgType = {
  backgroundReconnect: "backgroundReconnect",
  liveListRefreshNeeded: "liveListRefreshNeeded",
  liveSubscribeListChanged: "liveSubscribeListChanged",
} as const;
export type EventBusMsgType = (typeof EventBusMsgType)[keyof typeof EventBusMsgType];

export class AppEvent {
  constructor(
    readonly kind: EventBusMsgType,
    readonly data?: Record<string, unknown>,
  ) {}
}

/** Events that have no owner. They arrive after the code that sent them has run to its end. */
class EventBus {
  private readonly events = new Emitter<object>();

  emit(kind: EventBusMsgType, data?: Record<string, unknown>): void {
    this.fire(new AppEvent(kind, data));
  }

  on(kind: EventBusMsgType, handle: (event: AppEvent) => void): Disposable {
    return this.onType(AppEvent, (event) => {
      if (event.kind === kind) handle(event);
    });
  }

  /** For events that are a class of their own. */
  fire(event: object): void {
    queueMicrotask(() => this.events.emit(event));
  }

  onType<T extends object>(type: Type<T>, handle: (event: T) => void): Disposable {
    return this.events.on((event) => {
      if (event instanceof type) handle(event);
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
    waiting = setTimeout(reconnect, reconnectDelayMs);
  });
  return disposable(() => {
    listening.dispose();
    clearTimeout(waiting);
  });
}
