import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";
import { Faults } from "./faults.ts";

interface ConnectedApp {
  uuid: string;
  /** The live room that it has entered, or that its heartbeats name. */
  roomId?: string;
}

/** The websockets of the connected apps. Answers their heartbeats and keeps what else they sent. */
export class Sockets {
  /** The latest frames of the apps, heartbeats left out. */
  readonly received: unknown[] = [];

  private readonly server = new WebSocketServer({ noServer: true });
  private readonly apps = new Map<WebSocket, ConnectedApp>();

  constructor(private readonly faults = new Faults()) {}

  accept(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    this.server.handleUpgrade(request, socket, head, (line) => {
      this.apps.set(line, { uuid: uuidOf(request) });
      line.on("message", (text) => this.hear(line, String(text)));
      line.on("close", () => this.apps.delete(line));
      line.on("error", () => line.terminate());
    });
  }

  connected(isMeant: (app: ConnectedApp) => boolean): ConnectedApp[] {
    return [...this.apps.values()].filter(isMeant);
  }

  send(frame: object, reaches: (app: ConnectedApp) => boolean): void {
    const text = JSON.stringify(frame);
    if (this.connected(reaches).length === 0) return;
    const send = () => {
      for (const [line, app] of this.apps) if (reaches(app)) line.send(text);
    };
    const fault = this.faults.takeForFrame("type" in frame ? frame.type : undefined);
    if (fault?.kind === "lose") return;
    if (fault?.kind === "delay") return void setTimeout(send, fault.delayMs);
    send();
    if (fault?.kind === "double") send();
  }

  dropAll(): void {
    for (const line of this.apps.keys()) line.terminate();
  }

  private hear(line: WebSocket, text: string): void {
    const frame = readFrame(text);
    if (frame?.type === 1) {
      const app = this.apps.get(line);
      if (app) app.roomId = frame.tag === 1 ? String(frame.data) : undefined;
      line.send(JSON.stringify({ type: 1, uid: frame.uid }));
      return;
    }
    this.received.push(frame ?? text);
    if (this.received.length > 100) this.received.shift();
  }
}

function readFrame(text: string): Record<string, unknown> | undefined {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** A phone sends its identity as headers; a browser, which can't, as members of the address. */
function uuidOf(request: IncomingMessage): string {
  const { searchParams } = new URL(request.url ?? "/", "http://demo");
  return String(request.headers.uuid ?? searchParams.get("uuid") ?? "");
}
