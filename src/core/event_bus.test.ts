import { expect, test, vi } from "vitest";
import { AppEventBus, EventBusMsgType, registerBackgroundReconnect } from "./event_bus.ts";

test("events reach those who listen for their kind, later and in order", async () => {
  const seen: unknown[] = [];
  const { backgroundReconnect, liveListRefreshNeeded } = EventBusMsgType;
  const listeners = [backgroundReconnect, liveListRefreshNeeded].map((kind) =>
    AppEventBus.on(kind, () => seen.push(kind)),
  );
  AppEventBus.emit(liveListRefreshNeeded);
  AppEventBus.emit(backgroundReconnect);
  expect(seen).toEqual([]);
  await Promise.resolve();
  expect(seen).toEqual([liveListRefreshNeeded, backgroundReconnect]);
  for (const listener of listeners) listener.dispose();
});

test("a page that closes while it waits to reconnect stays quiet", async () => {
  vi.useFakeTimers();
  const reconnects = [vi.fn(), vi.fn()];
  const [open, closing] = reconnects.map((reconnect) => registerBackgroundReconnect(reconnect));
  AppEventBus.emit(EventBusMsgType.backgroundReconnect);
  await vi.advanceTimersByTimeAsync(299);
  closing?.dispose();
  await vi.advanceTimersByTimeAsync(1);
  expect(reconnects.map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  open?.dispose();
});
