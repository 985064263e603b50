import type { IncomingMessage, ServerResponse } from "node:http";
import type { Duplex } from "node:stream";
import { text } from "node:stream/consumers";
import { setTimeout as pause } from "node:timers/promises";
import type { Content } from "../answers.ts";
import type { Backend, BackendParts, Caller } from "../backend.ts";
import type { UserRecords } from "../users.ts";
import { readByteRange } from "./byte_range.ts";
import { type Call, readCall } from "./call.ts";
import { lineControls } from "./controls.ts";
import { type Fault, Faults } from "./faults.ts";
import type { PayloadCipher } from "./payload_cipher.ts";
import { Sockets } from "./sockets.ts";
import type { UsersFile } from "./users_file.ts";

/** Speaks the backend's protocol over HTTP and websocket, and breaks down when it is told to. */
export class DemoServer {
  private readonly faults = new Faults();
  private readonly sockets = new Sockets(this.faults);
  /** The latest reply of each path, for the fault "repeat". */
  private readonly latest = new Map<string, string>();
  private backend: Backend;

  constructor(
    private readonly cipher: PayloadCipher,
    private readonly createBackend: (parts: BackendParts) => Backend,
    /** Without it every start has new users. */
    private readonly usersFile?: UsersFile,
  ) {
    this.backend = this.start(usersFile?.read());
  }

  private start(users?: UserRecords): Backend {
    const backend = this.createBackend({ sockets: this.sockets, users });
    lineControls(backend, this.faults, this.sockets);
    backend.control("POST /demo/reset", "the world as it was at the start, and no faults", () => {
      this.faults.clear();
      this.latest.clear();
      this.sockets.received.length = 0;
      this.backend.close();
      this.backend = this.start();
      this.usersFile?.write(this.backend.users.records);
    });
    return backend;
  }

  /** Answers what is meant for the backend and leaves the rest to `next`. */
  async handle(request: IncomingMessage, response: ServerResponse, next: () => void): Promise<void> {
    const { pathname, searchParams } = addressOf(request);
    try {
      const control = this.backend.controls.get(`${request.method} ${pathname}`);
      if (control) {
        const result = control.run(JSON.parse((await text(request)) || "{}"));
        return send(response, JSON.stringify(result ?? {}, null, 2));
      }
      const content = request.method === "GET" ? this.backend.contents.get(pathname) : undefined;
      if (!content && request.method !== "POST") return next();
      if (this.faults.backend.lasts) response.destroy();
      else if (content) {
        sendPart(response, content(searchParams), request.headers.range);
      } else await this.answer(pathname, request, response);
    } catch (error) {
      console.error(`Demo backend, ${pathname}:`, error);
      if (!response.headersSent) send(response, String(error), { status: 500 });
    }
  }

  /** Takes a websocket when it is the app's; others on the same address belong to somebody else. */
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    if (addressOf(request).pathname !== "/websocket") return;
    if (this.faults.backend.lasts || this.faults.socket.lasts) socket.destroy();
    else this.sockets.accept(request, socket, head);
  }

  private async answer(path: string, request: IncomingMessage, response: ServerResponse): Promise<void> {
    const call = await readCall(path, request, this.cipher);
    const fault = this.faults.take(call.path);
    const reply = await this.replyTo(call, request, fault);
    const body = call.encrypted ? this.cipher.encryptReply(reply) : reply;
    if (fault?.delayMs) await pause(fault.delayMs);
    if (fault?.kind === "status")
      send(response, "A fault that was asked for", { status: fault.status ?? 500 });
    else if (fault?.kind === "garble") send(response, [...body].reverse().join(""));
    else if (fault?.kind === "cut") breakOff(response, body);
    else send(response, body);
  }

  /** The call does its work even when the reply is spoilt on its way, but not when the backend fails or refuses. */
  private async replyTo(call: Call, request: IncomingMessage, fault?: Fault): Promise<string> {
    if (fault?.kind === "status") return "";
    if (fault?.kind === "refuse") {
      const tip = fault.tip ?? "系统繁忙，请稍后再试";
      return JSON.stringify({ c: fault.code ?? 500, m: tip, t: tip, d: null });
    }
    const before = this.latest.get(call.path);
    if (fault?.kind === "repeat" && before) return before;
    // Only the header "set-cookie", which no app sends, comes as a list.
    const headers = request.headers as Caller["headers"];
    const reply = JSON.stringify(await this.backend.answer(call.path, call.data, headers));
    this.latest.set(call.path, reply);
    this.usersFile?.write(this.backend.users.records);
    return reply;
  }
}

const addressOf = (request: IncomingMessage) => new URL(request.url ?? "/", "http://demo");

function send(
  response: ServerResponse,
  body: string | Buffer,
  { status = 200, type = "text/plain; charset=utf-8" } = {},
): void {
  response.writeHead(status, {
    "content-type": type,
    "content-length": Buffer.byteLength(body),
    "x-content-type-options": "nosniff",
  });
  response.end(body);
}

/** A browser can only seek in a video of which it gets the part that it asks for. */
function sendPart(response: ServerResponse, content: Content, asked: string | undefined): void {
  const { body, ...head } = content;
  const size = Buffer.byteLength(body);
  const range = head.status === undefined ? readByteRange(asked, size) : null;
  response.setHeader("accept-ranges", "bytes");
  if (range === null) send(response, body, head);
  else if (range === "beyond") {
    response.setHeader("content-range", `bytes */${size}`);
    send(response, "", { status: 416 });
  } else {
    response.setHeader("content-range", `bytes ${range.first}-${range.last}/${size}`);
    send(response, Buffer.from(body).subarray(range.first, range.last + 1), { ...head, status: 206 });
  }
}

function breakOff(response: ServerResponse, body: string): void {
  response.writeHead(200, { "content-length": Buffer.byteLength(body) });
  response.write(body.slice(0, body.length / 2), () => response.destroy());
}
