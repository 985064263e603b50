import { Emitter } from "../kit/emitter.ts";

interface TrackedEvent {
  id: string;
  label?: string;
}

/** The phone's analytics. A browser has none: there the events can only be listened to. */
export const Analytics = {
  events: new Emitter<TrackedEvent>(),

  trackEvent(id: string, label?: string): void {
    Analytics.events.emit(label === undefined ? { id } : { id, label });
  },
};
