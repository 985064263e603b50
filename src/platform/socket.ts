import { SocketLine, type SocketNews } from "./socket_line.ts";
import workerUrl from "./socket_worker.ts?worker&url";
import { startWorker } from "./start_worker.ts";

interface SocketListener {
  onOpen(): void;
  onFrame(frame: unknown): void;
  /** A text couldn't be sent. */
  onFailure(error: string): void;
  /** The connection ended or never came about; `error` is null when the server ended it in an orderly way. */
  onEnd(error: string | null): void;
}

/** The next connection does without a thread: the last one got none. */
let staysInPage = false;

/**
 * One websocket connection. It starts at once and lives until it ends or is closed. It has a thread of its own: in a busy
 * live room the messages would wake the page hundreds of times a second. The thread's file may be gone, when a newer version
 * of the app has taken its place on the server.
 */
export class Socket {
  private readonly line: Pick<SocketLine, "send" | "close">;
  private readonly unsent: string[] = [];
  private isClosed = false;

  /** A browser sends no headers of ours with a websocket, so they go into the address's query. */
  constructor(
    address: string,
    headers: Record<string, string>,
    private readonly listener: SocketListener,
  ) {
    const url = new URL(address);
    for (const [name, value] of Object.entries(headers)) url.searchParams.set(name, value);
    const hear = (news: SocketNews) => this.hear(news);
    this.line = staysInPage ? new SocketLine(url.href, hear) : openThread(url.href, hear);
    staysInPage = false;
  }

  send(text: string): void {
    this.unsent.push(text);
    this.line.send(text);
  }

  /** The listener hears no more of this connection. Gives the texts that couldn't be sent. */
  close(): readonly string[] {
    this.isClosed = true;
    this.line.close();
    return this.unsent;
  }

  private hear(news: SocketNews): void {
    const { listener } = this;
    if (this.isClosed) return;
    if (news.kind === "open") listener.onOpen();
    if (news.kind === "frames") for (const frame of news.frames) listener.onFrame(frame);
    if (news.kind === "sent") this.unsent.shift();
    if (news.kind === "failure") listener.onFailure(news.error);
    if (news.kind === "end") listener.onEnd(news.error);
  }
}

function openThread(address: string, hear: (news: SocketNews) => void) {
  const worker = startWorker(workerUrl);
  worker.addEventListener("message", ({ data }) => hear(data));
  worker.addEventListener("error", () => {
    staysInPage = true;
    hear({ kind: "end", error: "There is no thread for it" });
  });
  worker.postMessage(address);
  return { send: (text: string) => worker.postMessage(text), close: () => worker.terminate() };
}
