/*
 * Drives the socket client through outages, returns, logouts and odd frames with fake timers and a
 * fake worker in place of the real line. The client's first message to a worker is the address,
 * later ones are frames; the fake answers with the same kinds of news that the platform's socket
 * thread sends. Each attempt to connect adds a worker to `all`, so its length counts attempts and
 * `last` is the current one. Modules are imported afresh for each test, after the stubs stand,
 * because the client is a singleton that subscribes to app, network and session changes when it is
 * created.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { anything } from "../core/json/schema.ts";
import type { SocketNews } from "../platform/socket_line.ts";
import type { SocketFrame } from "./socket_types.ts";

/** The thread with the browser's websocket; the server is reachable while `isUp`. */
class FakeSocketWorker extends EventTarget {
  static isUp = true;
  static all: FakeSocketWorker[] = [];
  static get last() {
    return FakeSocketWorker.all.at(-1)!;
  }

  /**
   * Undefined until the first message has come; postMessage tells address and frames apart by it.
   */
  url!: URL;
  /**
   * When set, a frame is answered with a failure and isn't recorded in `sent`.
   */
  isClosing = false;
  readonly sent: SocketFrame[] = [];
  /**
   * Delay after which each frame is sent back unchanged; null for a server that stays silent. An
   * echoed heartbeat carries its own uid, which is what the client takes as the reply.
   */
  answerMs: number | null = null;

  postMessage(text: string) {
    if (this.url) return this.isClosing ? this.tell({ kind: "failure", error: "closed" }) : this.send(text);
    this.url = new URL(text);
    FakeSocketWorker.all.push(this);
    // isUp is read when the 10 ms are over, not when the attempt begins.
    setTimeout(() => (FakeSocketWorker.isUp ? this.open() : this.end()), 10);
  }
  open() {
    this.tell({ kind: "open" });
  }
  send(text: string) {
    const frame = JSON.parse(text);
    this.sent.push(frame);
    this.tell({ kind: "sent" });
    if (this.answerMs !== null) setTimeout(() => this.receive(frame), this.answerMs);
  }
  receive(frame: unknown) {
    this.tell({ kind: "frames", frames: [JSON.stringify(frame)] });
  }
  end() {
    this.tell({ kind: "end", error: "1006" });
  }
  terminate() {}

  private tell(data: SocketNews) {
    this.dispatchEvent(new MessageEvent("message", { data }));
  }
}

/**
 * Also lets promises settle between timers, which connect needs: it awaits the uuid before it
 * opens a socket.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1_000);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("Worker", FakeSocketWorker);
  vi.spyOn(console, "debug").mockImplementation(() => {});
  vi.resetModules(); // every test starts the app anew
  // resetModules doesn't touch this class, so its static fields have to be set back by hand.
  FakeSocketWorker.isUp = true;
  FakeSocketWorker.all = [];
});

/**
 * Imports inside the function give the instances made after resetModules. A static import at the
 * top would hold another AppState than the one this client listens to.
 */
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
  // The fake's handshake time: connect() resolves before the socket is open.
  await vi.advanceTimersByTimeAsync(10);
  return modules;
}

test("says who it is in the address, and never which user", async () => {
  await connectedClient();
  const { searchParams } = FakeSocketWorker.last.url;
  expect([...searchParams.keys()]).toEqual(["channel", "appId", "version", "uuid", "userId"]);
  expect(searchParams.get("appId")).toBe("pao-an");
  expect(searchParams.get("userId")).toBe("");
});

test("frames of a ten-minute outage arrive once and in order when the server is back", async () => {
  const { AppSocketClient } = await connectedClient();
  FakeSocketWorker.isUp = false;
  FakeSocketWorker.last.end();
  for (let minute = 1; minute <= 10; minute++) {
    AppSocketClient.sendOrQueue(JSON.stringify({ minute }));
    await seconds(60);
  }
  // While the server is away the frames stay in the client's queue, and no worker has taken one.
  expect(FakeSocketWorker.all.flatMap(({ sent }) => sent)).toEqual([]);

  FakeSocketWorker.isUp = true;
  // The longest wait between attempts is 30 seconds, so 31 hold at least one more attempt and its
  // handshake.
  await seconds(31);
  expect(AppSocketClient.state).toBe("connected");
  // Heartbeats have no minute and fall out here through the empty array.
  const minutes = FakeSocketWorker.all.flatMap(({ sent }) => sent).flatMap(({ minute }) => minute ?? []);
  expect(minutes).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10]);

  const attempts = FakeSocketWorker.all.length;
  FakeSocketWorker.last.end();
  await seconds(1); // the wait starts small again after a success
  expect(FakeSocketWorker.all).toHaveLength(attempts + 1);
});

test("whoever has loaded something before a connection stands is told, also of the first one", async () => {
  const { AppSocketClient } = await newClient();
  const loadAgain = vi.fn();
  AppSocketClient.connected.on(loadAgain);
  await AppSocketClient.connect();
  expect(loadAgain).not.toHaveBeenCalled();
  await seconds(1);
  expect(loadAgain).toHaveBeenCalledTimes(1);
  FakeSocketWorker.last.end();
  // One second of waiting after the loss, then the 10 ms handshake.
  await seconds(2);
  expect(loadAgain).toHaveBeenCalledTimes(2);
});

test("nobody has asked for what the app loads at the server's word", async () => {
  const { AppSocketClient } = await newClient();
  const { Unasked } = await import("../kit/unasked.ts");
  // Returns whether Unasked was running during the call, so the recorded results tell it for both
  // ways in: the connected event and an arriving frame.
  const load = vi.fn(() => Unasked.isRunning);
  AppSocketClient.connected.on(load);
  AppSocketClient.on(4, anything, load);
  await AppSocketClient.connect();
  await seconds(1);
  AppSocketClient.receive({ type: 4, data: {} });
  expect(load.mock.results.map(({ value }) => value)).toEqual([true, true]);
});

test("the next attempt comes at once when the app or the network is back", async () => {
  const { AppSocketClient, AppState, Connectivity } = await connectedClient();
  for (const comeBack of [() => AppState.changes.emit("resumed"), () => Connectivity.changes.emit(true)]) {
    FakeSocketWorker.isUp = false;
    FakeSocketWorker.last.end();
    // Attempt n waits n seconds. The first thirteen waits take 91 seconds, so at 100 the client is
    // in its fourteenth with some five seconds left. Being connected 10 ms after the return shows
    // that this wait was cut short.
    await seconds(100);
    FakeSocketWorker.isUp = true;
    comeBack();
    await vi.advanceTimersByTimeAsync(10);
    expect(AppSocketClient.state).toBe("connected");
  }
});

test("a network that returns during a handshake is used at once", async () => {
  const { AppSocketClient, Connectivity } = await connectedClient();
  const openSocket = vi.spyOn(FakeSocketWorker.prototype, "open").mockReturnValue(); // lost in the tunnel
  FakeSocketWorker.last.end();
  // One second of waiting, then two within a handshake that would be given up only after twelve.
  await seconds(3);
  expect(AppSocketClient.state).toBe("connecting");
  openSocket.mockRestore();
  Connectivity.changes.emit(true);
  await vi.advanceTimersByTimeAsync(10);
  expect(AppSocketClient.state).toBe("connected");
});

test("a connection that may have died unnoticed makes way for a new one", async () => {
  const { AppState, Connectivity } = await connectedClient();
  const connectionsAfter = async (happens: () => void) => {
    happens();
    await seconds(1);
    return FakeSocketWorker.all.length;
  };
  // Without answers the client would in time replace the connection because of lost heartbeats,
  // and the count would no longer show what the events did.
  FakeSocketWorker.last.answerMs = 100;
  expect(await connectionsAfter(() => AppState.changes.emit("paused"))).toBe(1);
  // Away for one second, under the limit of 60, and still connected: the connection is kept.
  expect(await connectionsAfter(() => AppState.changes.emit("resumed"))).toBe(1);
  AppState.changes.emit("paused");
  vi.setSystemTime(Date.now() + 600_000); // a phone stops the timers, too
  expect(await connectionsAfter(() => AppState.changes.emit("resumed"))).toBe(2);
  expect(await connectionsAfter(() => Connectivity.changes.emit(false))).toBe(2);
  // Going offline changed nothing, but coming online replaces even a connection that seems to
  // stand.
  expect(await connectionsAfter(() => Connectivity.changes.emit(true))).toBe(3);
});

test("without a thread the connection stands in the page", async () => {
  const { AppSocketClient } = await newClient();
  class FakeWebSocket {
    static OPEN = 1;
    static last: FakeWebSocket;
    readyState = FakeWebSocket.OPEN;
    onopen!: () => void;
    readonly sent: string[] = [];
    constructor() {
      FakeWebSocket.last = this;
    }
    send(text: string) {
      this.sent.push(text);
    }
  }
  vi.stubGlobal("WebSocket", FakeWebSocket);
  await AppSocketClient.connect();
  // The worker reports that it can't run; from here the socket uses the page's own WebSocket.
  FakeSocketWorker.last.dispatchEvent(new Event("error"));
  // Still connecting, so the text is queued and goes out in onopen.
  AppSocketClient.sendOrQueue("{}");
  await seconds(1);
  FakeWebSocket.last.onopen();
  expect([AppSocketClient.state, FakeWebSocket.last.sent]).toEqual(["connected", ["{}"]]);
});

test("after a logout the phone connects under its new uuid", async () => {
  await connectedClient();
  const { Session } = await import("../core/session.ts");
  const { DeviceIdentityStore } = await import("../core/net/device_identity.ts");
  const uuidOf = (socket: FakeSocketWorker) => socket.url.searchParams.get("uuid");
  // The session changed but the uuid didn't, so the connection stays.
  Session.changes.emit();
  await seconds(1);
  expect(FakeSocketWorker.all).toHaveLength(1);
  await DeviceIdentityStore.forgetUuid();
  Session.changes.emit();
  await seconds(1);
  expect(FakeSocketWorker.all).toHaveLength(2);
  expect(uuidOf(FakeSocketWorker.last)).toBe(await DeviceIdentityStore.uuid());
  expect(uuidOf(FakeSocketWorker.last)).not.toBe(uuidOf(FakeSocketWorker.all[0]!));
});

test("frames that fail to go out keep their place before the others", async () => {
  const { AppSocketClient } = await connectedClient();
  FakeSocketWorker.last.isClosing = true; // closing, and nobody has said so yet
  AppSocketClient.sendOrQueue('{"frame":1}');
  AppSocketClient.sendOrQueue('{"frame":2}');
  // The failed send ends the connection, and what it didn't deliver returns to the queue. Two
  // seconds cover the wait of one and the handshake, and end before the first heartbeat at five,
  // so `sent` holds just these two frames.
  await seconds(2);
  expect(FakeSocketWorker.last.sent).toEqual([{ frame: 1 }, { frame: 2 }]);
});

test("a connection without answers, or without an end to its handshake, is given up", async () => {
  const { AppSocketClient } = await connectedClient();
  const first = FakeSocketWorker.last;
  // The clock stands still between advances, so Date.now() here equals the uid of a heartbeat sent
  // at this moment.
  const beat = () => ({ type: 1, uid: Date.now(), tag: 1, data: "123" });
  const answer = () => first.receive({ type: 1, uid: Date.now() });
  AppSocketClient.setHeartbeatParams({ tag: 1, data: "123" });
  AppSocketClient.setHeartbeatParams({ tag: 1, data: "123" });
  // The second call changes no member, so only the first sends a heartbeat at once.
  expect(first.sent).toEqual([beat()]);
  answer();
  await seconds(5);
  expect(first.sent.slice(1)).toEqual([beat()]);
  AppSocketClient.setHeartbeatParams({ data: null });
  answer();
  // Counted from the opening, this goes from second 5 to 15. The heartbeat of second 10 gets no
  // answer and the check at 12 counts it as the first miss; the one of second 15 has just gone
  // out, without the data member that null took away.
  await seconds(10);
  expect(first.sent.at(-1)).toEqual({ type: 1, uid: Date.now(), tag: 1 });
  // The check at second 18 finds the heartbeat of 15 unanswered: the second miss, which ends the
  // connection.
  await seconds(3);
  expect(AppSocketClient.state).toBe("reconnecting");

  vi.spyOn(FakeSocketWorker.prototype, "open").mockImplementation(() => {});
  // One second until the next attempt, then the twelve that a handshake may take.
  await seconds(1 + 12);
  expect(AppSocketClient.state).toBe("reconnecting");
  const silent = first.sent.length;
  // The timers of the dropped connection must be gone: its worker gets no further heartbeat.
  await seconds(60);
  expect(first.sent).toHaveLength(silent);
});

test("a connection that answers is kept, also when a check comes right after a heartbeat", async () => {
  await connectedClient();
  const { AppLogger } = await import("../core/log/app_logger.ts");
  const warning = vi.spyOn(AppLogger, "warning");
  FakeSocketWorker.last.answerMs = 100;
  // Heartbeats go out every 5 seconds and checks run every 6, so they meet every 30. A heartbeat
  // sent at such a moment is younger than 500 ms and isn't counted as lost. 120 seconds make 24
  // heartbeats.
  await seconds(120);
  expect(FakeSocketWorker.last.sent).toHaveLength(24);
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
  // A frame without an id of its own gives an empty text here, hence the bare "upload " in the
  // rows above.
  AppSocketClient.uploadLogs.fill((_command, { socketRequestId }) => seen.push(`upload ${socketRequestId}`));
  AppSocketClient.on(SocketEventType.chatMessage, Message, ({ id }) => seen.push(`chat ${id}`));
  AppSocketClient.on(SocketEventType.liveMessage, Message, ({ id }, tag) =>
    seen.push(`live ${id} of ${tag}`),
  );
  // Disposed at once: "gone" in the result would mean that the listener is still called.
  AppSocketClient.on(SocketEventType.chatMessage, Message, () => seen.push("gone")).dispose();
  FakeSocketWorker.last.receive(frame);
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
  FakeSocketWorker.last.receive(frame);
  // Searches all that went to console.debug, where the client's log function writes while
  // AppLogger is off. The word stands in each row, in the content, in the id or as the whole text.
  expect(JSON.stringify(vi.mocked(console.debug).mock.calls)).not.toContain("secret");
});
