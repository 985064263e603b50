import { AppEventBus, EventBusMsgType } from "../core/event_bus.ts";
import { type LivePlayback, livePlayback } from "../core/live_playback.ts";
import { AppLogger, type LogData } from "../core/log/app_logger.ts";
import { logTime } from "../core/log/log_time.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import type { Disposable } from "../kit/disposable.ts";
import { type AppLifecycleState, AppState } from "../platform/app_state.ts";
import { Connectivity } from "../platform/connectivity.ts";
import { steadyNow } from "../platform/steady_clock.ts";

const failures: Record<AppLifecycleState, string> = {
  paused: "处理应用进入后台失败",
  resumed: "处理应用回到前台失败",
  detached: "处理应用关闭失败",
};

class LifecycleMonitor {
  private listening: Disposable | null = null;
  private backgroundAt: Date | null = null;

  private get live(): LivePlayback | null {
    return livePlayback.isFilled() ? livePlayback() : null;
  }

  add(): void {
    if (this.listening) return;
    this.listening = AppState.changes.on((state) => this.onStateChange(state));
    console.debug("📱 应用生命周期监听已启动");
  }

  remove(): void {
    if (!this.listening) return;
    this.listening.dispose();
    this.listening = null;
    console.debug("📱 应用生命周期监听已停止");
  }

  private async onStateChange(state: AppLifecycleState): Promise<void> {
    console.debug(`📱 应用状态变化: ${state}`);
    try {
      if (state === "paused") await this.onEnterBackground();
      if (state === "resumed") await this.onEnterForeground();
      if (state === "detached") await this.onDetached();
    } catch (error) {
      console.debug(`${failures[state]}: ${error}`);
    }
  }

  private async onEnterBackground(): Promise<void> {
    this.backgroundAt = new Date();
    console.debug(`📱 应用进入后台时间: ${logTime(this.backgroundAt)}`);
    this.log("enterBackground", { hasLiveController: this.live?.hasLiveController ?? false });
    await this.live?.onEnterBackground();
  }

  private async onEnterForeground(): Promise<void> {
    const { backgroundAt } = this;
    this.backgroundAt = null;
    this.log("enterForeground", {
      lastBackgroundTime: backgroundAt ? logTime(backgroundAt) : "",
      pausedForDisabledBackgroundAudio: this.live?.pausedForDisabledBackgroundAudio ?? false,
    });
    const away = backgroundAt && inMinutes(Date.now() - backgroundAt.getTime());
    if (away) console.debug(`📱 应用回到前台，离开时长: ${away.minutes}分${away.seconds}秒`);
    await this.live?.onEnterForeground(away && away.minutes * 60 + away.seconds);
  }

  private async onDetached(): Promise<void> {
    this.log("detached", { hasLiveController: this.live?.hasLiveController ?? false });
    this.remove();
    await this.live?.onDetached();
  }

  private log(message: string, data: LogData): void {
    AppLogger.debug("AppLifecycle", message, { currentRoute: AppRouter.currentRoute, ...data });
  }
}

export const AppLifecycleMonitor = new LifecycleMonitor();

const longAbsenceMinutes = 1;
const reconnectDelayMs = 300;

/** Lets the pages load anew after a long absence. */
class ReconnectWatcher {
  private backgroundAt: number | null = null;
  /** Who waited for an answer as the user went: what begins when he comes back isn't lost. */
  private waiting: (() => unknown)[] = [];

  start(): void {
    AppState.changes.on((state) => {
      if (state === "paused") this.onPaused();
      if (state === "resumed") this.onResumed();
    });
  }

  private onPaused(): void {
    this.backgroundAt = steadyNow();
    this.waiting = [...Connectivity.waiting];
  }

  private onResumed(): void {
    if (!this.backgroundAt) return;
    const { minutes, seconds } = inMinutes(steadyNow() - this.backgroundAt);
    this.backgroundAt = null;
    console.debug(`应用在后台时长: ${minutes}分钟${seconds}秒`);
    if (minutes < longAbsenceMinutes) return;
    console.debug(`超过${longAbsenceMinutes}分钟，重启应用`);
    Connectivity.goOn(this.waiting);
    setTimeout(() => AppEventBus.emit(EventBusMsgType.backgroundReconnect), reconnectDelayMs);
  }
}

export const BackgroundReconnectWatcher = new ReconnectWatcher();

function inMinutes(milliseconds: number) {
  const seconds = Math.floor(milliseconds / 1_000);
  return { minutes: Math.floor(seconds / 60), seconds: seconds % 60 };
}

/** Tells developers what happens to the window. */
export function traceWindow(): void {
  if (!import.meta.env.DEV) return;
  const darkTheme = matchMedia("(prefers-color-scheme: dark)");
  addEventListener("resize", () => console.debug("Window metrics changed"));
  darkTheme.addEventListener("change", () =>
    console.debug(`Theme mode changed to ${darkTheme.matches ? "Dark" : "Light"}`),
  );
  AppState.changes.on((state) => console.debug(`App ${state}`));
}
