import { EnvConfig } from "../core/environment/env_config.ts";
import { Settings } from "../core/environment/settings.ts";
import { isJsonMap, type Schema, UnreadableJson } from "../core/json/schema.ts";
import { AppLogger } from "../core/log/app_logger.ts";
import { DeviceIdentityStore } from "../core/net/device_identity.ts";
import { Session } from "../core/session.ts";
import type { Disposable } from "../kit/disposable.ts";
import { Emitter } from "../kit/emitter.ts";
import { handIn } from "../kit/hand_in.ts";
import { Latest } from "../kit/tasks.ts";
import { Unasked } from "../kit/unasked.ts";
import { type AppLifecycleState, AppState } from "../platform/app_state.ts";
import { Connectivity } from "../platform/connectivity.ts";
import { PackageInfo } from "../platform/package_info.ts";
import { Socket } from "../platform/socket.ts";
import { enumText } from "../ui/format/enum_text.ts";
import { isLogUploadCommand, passiveTriggerMeta } from "./log_upload_command.ts";
import {
  codeOf,
  SocketConnectionState,
  SocketEventType,
  type SocketFrame,
  socketEventTypeOf,
} from "./socket_types.ts";

const heartbeatMs = 5_000;
const checkMs = 6_000;
const mostMissedHeartbeats = 2;
/** A heartbeat can't have been answered sooner; the check may come right after it. */
const soonestAnswerMs = 500;
const handshakeMs = 12_000;
const longestWaitSeconds = 30;
/** After so long in the background a phone has often lost its connections. */
const longPauseMs = 60_000;

/** What the server says, before anybody has read it. */
interface Arrival {
  type: SocketEventType;
  data: unknown;
  tag: string;
}

/**
 * The app's one websocket. It keeps itself alive: frames that can't be sent wait for the next connection, and a lost
 * connection is tried again after 1, 2, 3 … and at last every 30 seconds.
 */
class SocketClient {
  state: SocketConnectionState = SocketConnectionState.disconnected;
  /** Uploads the logs when the server asks for them. */
  readonly uploadLogs = handIn(
    "the upload of logs",
    (_command: SocketFrame, _trackMeta: ReturnType<typeof passiveTriggerMeta>): unknown => undefined,
  );

  /** Whether it hears what the server says; otherwise that has to be asked for. */
  readonly isConnected = (): boolean => this.state === SocketConnectionState.connected;

  /** A connection stands: what the server said before was lost, also since the start of the app. */
  readonly connected = new Emitter();

  private readonly arrivals = new Emitter<Arrival>();
  private readonly attempts = new Latest();
  private socket: Socket | null = null;
  /** Under which the backend knows this connection. */
  private uuid = "";
  private queue: string[] = [];
  private heartbeatParams: SocketFrame = {};
  private readonly pendingHeartbeats = new Set<number>();
  private missedHeartbeats = 0;
  private failedAttempts = 0;
  private pausedAt = 0;
  private heartbeatTimer: ReturnType<typeof setInterval> | undefined;
  private checkTimer: ReturnType<typeof setInterval> | undefined;
  /** Ends a handshake that takes too long, or starts the next attempt. */
  private attemptTimer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    AppState.changes.on((state) => this.followApp(state));
    Connectivity.changes.on((isOnline) => isOnline && this.startOver());
    Session.changes.on(() => this.followUser());
  }

  async connect(force = false): Promise<void> {
    log("WebSocket尝试连接");
    if (this.state === SocketConnectionState.connected && !force) {
      log("WebSocket已连接");
      return;
    }
    this.state = SocketConnectionState.connecting;
    this.resetConnection();
    try {
      const headers = await this.attempts.run(buildHeaders);
      if (!headers) return; // a newer attempt is on its way
      this.uuid = headers.uuid;
      log(`连接地址: ${EnvConfig.socketUrl}, 请求头: ${JSON.stringify(headers)}`);
      this.attemptTimer = setTimeout(() => this.fail("连接失败: 超时"), handshakeMs);
      this.socket = new Socket(EnvConfig.socketUrl, headers, {
        onOpen: () => this.onOpen(),
        onFrame: (frame) => this.onMessage(frame),
        onFailure: (error) => this.fail(`消息发送失败: ${error}`),
        onEnd: (error) => this.fail(error === null ? "连接断开" : `连接错误: ${error}`),
      });
    } catch (error) {
      this.fail(`连接失败: ${error}`);
    }
  }

  /** Sends the text now, or as soon as there is a connection again. */
  sendOrQueue(text: string): void {
    if (this.state === SocketConnectionState.connected) this.socket?.send(text);
    else this.queue.push(text);
    if (this.state === SocketConnectionState.disconnected) this.scheduleReconnect();
  }

  /** Hears what the server says of one kind. `tag` names the live room or the group that it belongs to. */
  on<T>(type: SocketEventType, model: Schema<T>, handle: (data: T, tag: string) => void): Disposable {
    return this.arrivals.on((arrival) => {
      if (arrival.type !== type) return;
      let data: T;
      try {
        data = model.fromJson(arrival.data);
      } catch (error) {
        if (!(error instanceof UnreadableJson)) throw error;
        return log(`消息内容无法识别: type=${enumText({ SocketEventType }, type)}, ${error.message}`);
      }
      handle(data, arrival.tag);
    });
  }

  /** Takes a frame as it comes over the line. */
  receive(frame: SocketFrame): void {
    const type = socketEventTypeOf(codeOf(frame.type));
    if (isLogUploadCommand(frame)) this.uploadLogs(frame, passiveTriggerMeta(frame));
    else if (type === SocketEventType.heartbeat) this.onHeartbeatReply(frame);
    else {
      const data = dataOf(frame);
      if (type === SocketEventType.chatMessage || type === SocketEventType.groupMessage) logChat(data);
      Unasked.run(() => this.arrivals.emit({ type, data, tag: String(frame.tag ?? "") }));
    }
  }

  /**
   * Members that go with every heartbeat from now on; null takes one away again. The server hears of a change at once: what
   * is said in a live room before its next heartbeat would go by.
   */
  setHeartbeatParams(params: SocketFrame): void {
    const before = this.heartbeatParams;
    const members = Object.entries({ ...before, ...params });
    this.heartbeatParams = Object.fromEntries(members.filter(([, value]) => value !== null));
    const isNews = JSON.stringify(this.heartbeatParams) !== JSON.stringify(before);
    if (isNews && this.state === SocketConnectionState.connected) this.sendHeartbeat();
  }

  private onOpen(): void {
    clearTimeout(this.attemptTimer);
    this.state = SocketConnectionState.connected;
    this.failedAttempts = 0;
    this.heartbeatTimer = setInterval(() => this.sendHeartbeat(), heartbeatMs);
    this.checkTimer = setInterval(() => this.checkHeartbeats(), checkMs);
    for (const text of this.queue.splice(0)) this.sendOrQueue(text);
    log("WebSocket连接成功");
    Unasked.run(() => this.connected.emit());
  }

  private fail(reason: string): void {
    log(reason);
    this.scheduleReconnect();
  }

  private scheduleReconnect(): void {
    this.resetConnection();
    this.state = SocketConnectionState.reconnecting;
    const attempt = ++this.failedAttempts;
    const seconds = Math.min(attempt, longestWaitSeconds);
    log(`${seconds}s后尝试第${attempt}次重连...`);
    this.attemptTimer = setTimeout(() => this.connect(true), seconds * 1_000);
  }

  private followApp(state: AppLifecycleState): void {
    if (state === "paused") this.pausedAt = Date.now();
    const wasShort = Date.now() - this.pausedAt < longPauseMs;
    if (state !== "resumed" || (wasShort && this.state === SocketConnectionState.connected)) return;
    this.startOver();
  }

  /**
   * The app came back, or the network: no reason to wait any longer, nor for a handshake that began before. A connection of
   * that time may be dead, too, which its heartbeats would tell only after a while.
   */
  private startOver(): void {
    if (this.state === SocketConnectionState.disconnected) return;
    this.failedAttempts = 0;
    this.connect(true);
  }

  /** After a logout this phone has another uuid, and the next user gets no frames of the last one. */
  private async followUser(): Promise<void> {
    if (this.state === SocketConnectionState.disconnected) return;
    if ((await DeviceIdentityStore.uuid()) !== this.uuid) this.connect(true);
  }

  private resetConnection(): void {
    this.queue.push(...(this.socket?.close() ?? []));
    this.socket = null;
    clearInterval(this.heartbeatTimer);
    clearInterval(this.checkTimer);
    clearTimeout(this.attemptTimer);
    this.pendingHeartbeats.clear();
    this.missedHeartbeats = 0;
  }

  private sendHeartbeat(): void {
    const uid = Date.now();
    this.pendingHeartbeats.add(uid);
    this.socket?.send(JSON.stringify({ type: SocketEventType.heartbeat, uid, ...this.heartbeatParams }));
  }

  private checkHeartbeats(): void {
    const lost = [...this.pendingHeartbeats].filter((uid) => Date.now() - uid >= soonestAnswerMs);
    for (const uid of lost) this.pendingHeartbeats.delete(uid);
    this.missedHeartbeats += lost.length;
    if (lost.length > 0) {
      AppLogger.warning("Socket.Heartbeat", "检测到心跳丢失", {
        pendingCount: lost.length,
        missedTotal: this.missedHeartbeats,
        threshold: mostMissedHeartbeats,
        connectionState: enumText({ SocketConnectionState }, this.state),
      });
    }
    if (this.missedHeartbeats >= mostMissedHeartbeats) this.fail("心跳丢失次数过多，触发重连");
  }

  private onMessage(text: unknown): void {
    const frame = jsonOf(text);
    if (isJsonMap(frame)) this.receive(frame);
    else log("消息解析失败");
  }

  private onHeartbeatReply({ uid }: SocketFrame): void {
    if (this.pendingHeartbeats.delete(codeOf(uid))) this.missedHeartbeats = 0;
  }
}

/** The data of a frame is an object, or one written as text. */
const dataOf = ({ data }: SocketFrame): unknown => (typeof data === "string" ? jsonOf(data) : data);

/** What can't be read is no JSON at all: an error's message would quote from it, and it may be private. */
function jsonOf(text: unknown): unknown {
  try {
    return JSON.parse(String(text));
  } catch {
    return text;
  }
}

/** What somebody has written stays out of the log: only which message it was, and how long. */
function logChat(data: unknown): void {
  const ids = Object.entries(isJsonMap(data) ? data : {}).filter(
    ([name, value]) => /id$/i.test(name) && /^\d+$/.test(String(value)),
  );
  const length = JSON.stringify(data)?.length ?? 0;
  log(`收到聊天消息: ${ids.map(([name, id]) => `${name}=${id}`).join(", ")}, 长度=${length}`);
}

async function buildHeaders() {
  return {
    channel: Settings.channel,
    appId: Settings.appId,
    version: PackageInfo.version,
    uuid: await DeviceIdentityStore.uuid(),
    userId: "",
  };
}

function log(message: string): void {
  if (AppLogger.isEnabled) AppLogger.debug("Socket", message);
  else console.debug(`[WebSocket] ${message}`);
}

export const AppSocketClient = new SocketClient();
