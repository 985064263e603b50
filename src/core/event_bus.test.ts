import { expect, test, vi } from "vitest";
import { AppEventBus, EventBusMsgType, registerBackgroundReconnect } from "./event_bus.ts";

test("events reach those who listen for their kind, later and in order", async () => {
  const seen: unknown[] = [];
  class ScreenChange {}
  const listening = AppEventBus.on(EventBusMsgType.liveSubscribeListChanged, ({ data }) => seen.push(data));
  const typed = AppEventBus.onType(ScreenChange, () => seen.push("screen"));
  AppEventBus.emit(EventBusMsgType.liveSubscribeListChanged, { roomId: 1 });
  AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded, { roomId: 2 });
  AppEventBus.fire(new ScreenChange());
  AppEventBus.emit(EventBusMsgType.liveSubscribeListChanged);
  expect(seen).toEqual([]);
  await Promise.resolve();
  expect(seen).toEqual([{ roomId: 1 }, "screen", undefined]);
  listening.dispose();
  typed.dispose();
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
