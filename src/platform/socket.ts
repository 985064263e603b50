export interface SocketListener {
  onOpen(): void;
  onFrame(frame: unknown): void;
  /** The connection ended or never came about; `error` is null when the server ended it in an orderly way. */
  onEnd(error: string | null): void;
}

/** One websocket connection. It starts at once and lives until it ends or is closed. */
export class Socket {
  private readonly socket: WebSocket;
  private readonly listening = new AbortController();

  /** A browser sends no headers of ours with a websocket, so they go into the address's query. */
  constructor(address: string, headers: Record<string, string>, listener: SocketListener) {
    const url = new URL(address);
    for (const [name, value] of Object.entries(headers)) url.searchParams.set(name, value);
    this.socket = new WebSocket(url);
    const { signal } = this.listening;
    this.socket.addEventListener("open", () => listener.onOpen(), { signal });
    this.socket.addEventListener("message", ({ data }) => listener.onFrame(data), { signal });
    this.socket.addEventListener(
      "close",
      ({ wasClean, code, reason }) => listener.onEnd(wasClean ? null : `${code} ${reason}`.trim()),
      { signal },
    );
  }

  /** Throws when the connection isn't open; the browser would drop the text without a word. */
  send(text: string): void {
    if (this.socket.readyState !== WebSocket.OPEN) throw new Error("The connection is not open");
    this.socket.send(text);
  }

  /** The listener hears no more of this connection. */
  close(): void {
    this.listening.abort();
    this.socket.close();
  }
}
