import { beforeEach, expect, test, vi } from "vitest";
import { AppEventBus, EventBusMsgType } from "../core/event_bus.ts";
import { livePlayback } from "../core/live_playback.ts";
import { MutableDisposable } from "../kit/disposable.ts";
import { AppState } from "../platform/app_state.ts";
import { Connectivity } from "../platform/connectivity.ts";
import { AppLifecycleMonitor, BackgroundReconnectWatcher } from "./lifecycle.ts";

const lines: string[] = [];

beforeEach(() => {
  vi.useFakeTimers({ now: new Date("2025-03-01T20:15:00") });
  vi.spyOn(console, "debug").mockImplementation((line) => lines.push(line));
  lines.length = 0;
});

/** Pages hear of it before. */
const returns = vi.fn();
AppState.changes.on((state) => state === "resumed" && returns());
BackgroundReconnectWatcher.start();

test.each([
  { away: 59, text: "0分钟59秒", reconnects: false },
  { away: 60, text: "1分钟0秒", reconnects: true },
  { away: 125, text: "2分钟5秒", reconnects: true },
])("$away seconds in the background", async ({ away, text, reconnects }) => {
  const onReconnect = vi.fn();
  const listening = AppEventBus.on(EventBusMsgType.backgroundReconnect, onReconnect);
  const tryAgain = vi.fn();
  const waiting = Connectivity.whenBack(tryAgain);
  AppState.changes.emit("paused");
  await vi.advanceTimersByTimeAsync(away * 1_000);
  AppState.changes.emit("resumed");
  AppState.changes.emit("resumed");
  expect(lines).toEqual([`应用在后台时长: ${text}`, ...(reconnects ? ["超过1分钟，重启应用"] : [])]);
  await vi.advanceTimersByTimeAsync(299);
  expect(onReconnect).not.toHaveBeenCalled();
  expect(tryAgain).toHaveBeenCalledTimes(reconnects ? 1 : 0);
  await vi.advanceTimersByTimeAsync(1);
  expect(onReconnect).toHaveBeenCalledTimes(reconnects ? 1 : 0);
  listening.dispose();
  waiting.dispose();
});

test("pages load anew after a long absence, also when the phone's clock was put back meanwhile", async () => {
  const onReconnect = vi.fn();
  const listening = AppEventBus.on(EventBusMsgType.backgroundReconnect, onReconnect);
  AppState.changes.emit("paused");
  vi.setSystemTime(Date.now() - 3_600_000);
  await vi.advanceTimersByTimeAsync(120_000);
  AppState.changes.emit("resumed");
  await vi.advanceTimersByTimeAsync(300);
  expect(onReconnect).toHaveBeenCalledOnce();
  listening.dispose();
});

test("what a page begins to load as the user comes back isn't taken for lost", async () => {
  const loadAgain = vi.fn();
  const loading = new MutableDisposable();
  returns.mockImplementationOnce(() => loading.hold(Connectivity.whenBack(loadAgain)));
  AppState.changes.emit("paused");
  await vi.advanceTimersByTimeAsync(60_000);
  AppState.changes.emit("resumed");
  await vi.advanceTimersByTimeAsync(1_000);
  expect([loading.value !== undefined, loadAgain.mock.calls.length]).toEqual([true, 0]);
  loading.dispose();
});

test("the monitor tells the live playback, whose failures stay its own", async () => {
  const onEnterForeground = vi.fn(async (_secondsAway: number | null) => {});
  livePlayback.fill(() => ({
    hasLiveController: true,
    isPlaying: true,
    pausedForDisabledBackgroundAudio: false,
    onEnterBackground: () => Promise.reject(new Error("no window")),
    onEnterForeground,
    onDetached: async () => {},
    stopAll: () => {},
  }));
  AppLifecycleMonitor.add();
  AppLifecycleMonitor.add();
  AppState.changes.emit("resumed");
  AppState.changes.emit("paused");
  await vi.advanceTimersByTimeAsync(125_000);
  AppState.changes.emit("resumed");
  AppState.changes.emit("detached");
  AppState.changes.emit("resumed");
  expect(onEnterForeground.mock.calls).toEqual([[null], [125]]);
  expect(lines).toEqual([
    "📱 应用生命周期监听已启动",
    "📱 应用状态变化: resumed",
    "📱 应用状态变化: paused",
    "📱 应用进入后台时间: 2025-03-01T20:15:00.000",
    "处理应用进入后台失败: Error: no window",
    "应用在后台时长: 2分钟5秒",
    "超过1分钟，重启应用",
    "📱 应用状态变化: resumed",
    "📱 应用回到前台，离开时长: 2分5秒",
    "📱 应用状态变化: detached",
    "📱 应用生命周期监听已停止",
  ]);
});
