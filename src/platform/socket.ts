import type { SocketNews } from "./socket_worker.ts";

export interface SocketListener {
  onOpen(): void;
  onFrame(frame: unknown): void;
  /** A text couldn't be sent. */
  onFailure(error: string): void;
  /** The connection ended or never came about; `error` is null when the server ended it in an orderly way. */
  onEnd(error: string | null): void;
}

/**
 * One websocket connection. It starts at once and lives until it ends or is closed. It has a thread of its own, which hands
 * over together what comes close together: in a busy live room the messages would wake the page hundreds of times a second.
 */
export class Socket {
  private readonly worker = new Worker(new URL("./socket_worker.ts", import.meta.url), { type: "module" });
  private readonly listening = new AbortController();
  private readonly unsent: string[] = [];

  /** A browser sends no headers of ours with a websocket, so they go into the address's query. */
  constructor(address: string, headers: Record<string, string>, listener: SocketListener) {
    const url = new URL(address);
    for (const [name, value] of Object.entries(headers)) url.searchParams.set(name, value);
    const { signal } = this.listening;
    this.worker.addEventListener("message", ({ data }) => this.hear(data, listener), { signal });
    this.worker.addEventListener("error", ({ message }) => listener.onEnd(message), { signal });
    this.worker.postMessage(url.href);
  }

  send(text: string): void {
    this.unsent.push(text);
    this.worker.postMessage(text);
  }

  /** The listener hears no more of this connection. Gives the texts that couldn't be sent. */
  close(): readonly string[] {
    this.listening.abort();
    this.worker.terminate();
    return this.unsent;
  }

  private hear(news: SocketNews, listener: SocketListener): void {
    if (news.kind === "open") listener.onOpen();
    if (news.kind === "frames") for (const frame of news.frames) listener.onFrame(frame);
    if (news.kind === "sent") this.unsent.shift();
    if (news.kind === "failure") listener.onFailure(news.error);
    if (news.kind === "end") listener.onEnd(news.error);
  }
}
