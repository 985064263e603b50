import { beforeEach, expect, test, vi } from "vitest";
import type { SocketFrame } from "./socket_types.ts";

/** The browser's websocket; the server is reachable while `isUp`. */
class FakeWebSocket extends EventTarget {
  static readonly OPEN = 1;
  static isUp = true;
  static all: FakeWebSocket[] = [];
  static get last() {
    return FakeWebSocket.all.at(-1)!;
  }

  readyState = 0;
  readonly sent: SocketFrame[] = [];
  answerMs: number | null = null;

  constructor(readonly url: URL) {
    super();
    FakeWebSocket.all.push(this);
    setTimeout(() => (FakeWebSocket.isUp ? this.open() : this.end()), 10);
  }

  open() {
    this.readyState = FakeWebSocket.OPEN;
    this.dispatchEvent(new Event("open"));
  }
  send(text: string) {
    const frame = JSON.parse(text);
    this.sent.push(frame);
    if (this.answerMs !== null) setTimeout(() => this.receive(frame), this.answerMs);
  }
  receive(frame: unknown) {
    this.dispatchEvent(new MessageEvent("message", { data: JSON.stringify(frame) }));
  }
  end() {
    this.readyState = 3;
    this.dispatchEvent(Object.assign(new Event("close"), { wasClean: false, code: 1006, reason: "" }));
  }
  close() {
    this.readyState = 2;
  }
}

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1_000);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("WebSocket", FakeWebSocket);
  vi.spyOn(console, "debug").mockImplementation(() => {});
  vi.resetModules(); // every test starts the app anew
  FakeWebSocket.isUp = true;
  FakeWebSocket.all = [];
});

async function newClient() {
  const { EnvConfig } = await import("../core/environment/env_config.ts");
  await EnvConfig.load();
  const { AppSocketClient } = await import("./app_socket_client.ts");
  const { AppState } = await import("../platform/app_state.ts");
  const { Connectivity } = await import("../platform/connectivity.ts");
  return { AppSocketClient, AppState, Connectivity };
}

async function connectedClient() {
  const modules = await newClient();
  await modules.AppSocketClient.connect();
  await vi.advanceTimersByTimeAsync(10);
  return modules;
}

test("says who it is in the address, and never which user", async () => {
  await connectedClient();
  const { searchParams } = FakeWebSocket.last.url;
  expect([...searchParams.keys()]).toEqual(["channel", "appId", "version", "uuid", "userId"]);
  expect(searchParams.get("appId")).toBe("pao-an");
  expect(searchParams.get("userId")).toBe("");
});

test("frames of a ten-minute outage arrive once and in order when the server is back", async () => {
  const { AppSocketClient } = await connectedClient();
  FakeWebSocket.isUp = false;
  FakeWebSocket.last.end();
  for (let minute = 1; minute <= 10; minute++) {
    AppSocketClient.sendOrQueue(JSON.stringify({ minute }));
    await seconds(60);
  }
  expect(FakeWebSocket.all.flatMap(({ sent }) => sent)).toEqual([]);

  FakeWebSocket.isUp = true;
  await seconds(31);
  expect(AppSocketClient.state).toBe("connected");
  const minutes = FakeWebSocket.all.flatMap(({ sent }) => sent).flatMap(({ minute }) => minute ?? []);
  expect(minutes).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10]);

  const attempts = FakeWebSocket.all.length;
  FakeWebSocket.last.end();
  await seconds(1); // the wait starts small again after a success
  expect(FakeWebSocket.all).toHaveLength(attempts + 1);
});

test("who is connected late is told that something was missed, who is connected at once isn't", async () => {
  const { AppSocketClient } = await newClient();
  const missed = vi.fn();
  AppSocketClient.reconnected.on(missed);
  FakeWebSocket.isUp = false;
  await AppSocketClient.connect();
  await seconds(1);
  FakeWebSocket.isUp = true;
  await seconds(3);
  expect(missed).toHaveBeenCalledTimes(1);

  vi.resetModules();
  const { AppSocketClient: next } = await newClient();
  next.reconnected.on(missed);
  await next.connect();
  await seconds(1);
  expect([next.state, missed.mock.calls.length]).toEqual(["connected", 1]);
});

test("the next attempt comes at once when the app or the network is back", async () => {
  const { AppSocketClient, AppState, Connectivity } = await connectedClient();
  for (const comeBack of [() => AppState.changes.emit("resumed"), () => Connectivity.changes.emit(true)]) {
    FakeWebSocket.isUp = false;
    FakeWebSocket.last.end();
    await seconds(100);
    FakeWebSocket.isUp = true;
    comeBack();
    await vi.advanceTimersByTimeAsync(10);
    expect(AppSocketClient.state).toBe("connected");
  }
});

test("a network that returns during a handshake is used at once", async () => {
  const { AppSocketClient, Connectivity } = await connectedClient();
  const openSocket = vi.spyOn(FakeWebSocket.prototype, "open").mockReturnValue(); // lost in the tunnel
  FakeWebSocket.last.end();
  await seconds(3);
  expect(AppSocketClient.state).toBe("connecting");
  openSocket.mockRestore();
  Connectivity.changes.emit(true);
  await vi.advanceTimersByTimeAsync(10);
  expect(AppSocketClient.state).toBe("connected");
});

test("after a logout the phone connects under its new uuid", async () => {
  await connectedClient();
  const { Session } = await import("../core/session.ts");
  const { DeviceIdentityStore } = await import("../core/net/device_identity.ts");
  const uuidOf = (socket: FakeWebSocket) => socket.url.searchParams.get("uuid");
  Session.changes.emit();
  await seconds(1);
  expect(FakeWebSocket.all).toHaveLength(1);
  await DeviceIdentityStore.forgetUuid();
  Session.changes.emit();
  await seconds(1);
  expect(FakeWebSocket.all).toHaveLength(2);
  expect(uuidOf(FakeWebSocket.last)).toBe(await DeviceIdentityStore.uuid());
  expect(uuidOf(FakeWebSocket.last)).not.toBe(uuidOf(FakeWebSocket.all[0]!));
});

test("frames that fail to go out keep their place before the others", async () => {
  const { AppSocketClient } = await connectedClient();
  FakeWebSocket.last.readyState = 2; // closing, and nobody has said so yet
  AppSocketClient.sendOrQueue('{"frame":1}');
  AppSocketClient.sendOrQueue('{"frame":2}');
  await seconds(2);
  expect(FakeWebSocket.last.sent).toEqual([{ frame: 1 }, { frame: 2 }]);
});

test("a connection without answers, or without an end to its handshake, is given up", async () => {
  const { AppSocketClient } = await connectedClient();
  AppSocketClient.setHeartbeatParams({ tag: 1, data: "123" });
  const first = FakeWebSocket.last;
  await seconds(5);
  expect(first.sent).toEqual([{ type: 1, uid: Date.now(), tag: 1, data: "123" }]);
  first.receive({ type: 1, uid: Date.now() });
  AppSocketClient.setHeartbeatParams({ data: null });
  await seconds(10);
  expect(first.sent.at(-1)).toEqual({ type: 1, uid: Date.now(), tag: 1 });
  await seconds(3);
  expect(AppSocketClient.state).toBe("reconnecting");

  vi.spyOn(FakeWebSocket.prototype, "open").mockImplementation(() => {});
  await seconds(1 + 12);
  expect(AppSocketClient.state).toBe("reconnecting");
  const silent = first.sent.length;
  await seconds(60);
  expect(first.sent).toHaveLength(silent);
});

test("a connection that answers is kept, also when a check comes right after a heartbeat", async () => {
  await connectedClient();
  const { AppLogger } = await import("../core/log/app_logger.ts");
  const warning = vi.spyOn(AppLogger, "warning");
  FakeWebSocket.last.answerMs = 100;
  await seconds(120);
  expect(FakeWebSocket.last.sent).toHaveLength(24);
  expect(warning).not.toHaveBeenCalled();
});

test.each<[string, SocketFrame, string[]]>([
  ["a chat message", { type: 3, data: '{"id":1}' }, ["chat 1"]],
  ["a type as text, and data that isn't", { type: "2", data: { id: 2 }, tag: 5 }, ["live 2 of 5"]],
  ["a type nobody knows", { type: 5, data: '{"id":3}' }, []],
  ["a heartbeat's answer", { type: 1, uid: 1 }, []],
  ["type 10", { type: "10", requestId: 7 }, ["upload 7"]],
  ["type 9001", { type: 9001, traceId: "t" }, ["upload t"]],
  ["a command word", { cmd: " Upload_Logs ", type: 3 }, ["upload "]],
  ["an event word", { eventName: "request_log_upload" }, ["upload "]],
  ["a command word as event", { event: "upload_logs" }, []],
])("%s reaches who waits for it", async (_name, frame, expected) => {
  const { AppSocketClient } = await connectedClient();
  const { SocketEventType } = await import("./socket_types.ts");
  const { int, record } = await import("../core/json/schema.ts");
  const Message = record({ id: int });
  const seen: string[] = [];
  AppSocketClient.uploadLogs.fill((_command, { socketRequestId }) => seen.push(`upload ${socketRequestId}`));
  AppSocketClient.on(SocketEventType.chatMessage, Message, ({ id }) => seen.push(`chat ${id}`));
  AppSocketClient.on(SocketEventType.liveMessage, Message, ({ id }, tag) =>
    seen.push(`live ${id} of ${tag}`),
  );
  AppSocketClient.on(SocketEventType.chatMessage, Message, () => seen.push("gone")).dispose();
  FakeWebSocket.last.receive(frame);
  expect(seen).toEqual(expected);
});

test.each<[string, unknown]>([
  ["a message", { type: 3, data: '{"id":1,"content":"secret"}' }],
  ["one with a member of a wrong type", { type: 3, data: '{"id":"secret"}' }],
  ["one that was cut off", { type: 3, data: '{"id":1,"content":"secret' }],
  ["a text that is no frame", "secret"],
])("%s never gets into the log", async (_name, frame) => {
  const { AppSocketClient } = await connectedClient();
  const { SocketEventType } = await import("./socket_types.ts");
  const { int, record } = await import("../core/json/schema.ts");
  const Message = record({ id: int });
  AppSocketClient.on(SocketEventType.chatMessage, Message, () => {});
  FakeWebSocket.last.receive(frame);
  expect(JSON.stringify(vi.mocked(console.debug).mock.calls)).not.toContain("secret");
});
