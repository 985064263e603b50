import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";

/** The websockets of the connected apps. Answers their heartbeats and keeps what else they sent. */
export class Sockets {
  /** The latest frames of the apps, heartbeats left out. */
  readonly received: unknown[] = [];

  private readonly server = new WebSocketServer({ noServer: true });
  private readonly uuids = new Map<WebSocket, string>();

  accept(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    this.server.handleUpgrade(request, socket, head, (app) => {
      this.uuids.set(app, uuidOf(request));
      app.on("message", (text) => this.hear(app, String(text)));
      app.on("close", () => this.uuids.delete(app));
      app.on("error", () => app.terminate());
    });
  }

  send(frame: object, reaches: (uuid: string) => boolean): void {
    const text = JSON.stringify(frame);
    for (const [app, uuid] of this.uuids) if (reaches(uuid)) app.send(text);
  }

  dropAll(): void {
    for (const app of this.uuids.keys()) app.terminate();
  }

  private hear(app: WebSocket, text: string): void {
    const frame = readFrame(text);
    if (frame?.type === 1) {
      app.send(JSON.stringify({ type: 1, uid: frame.uid }));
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
