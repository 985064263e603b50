export type SocketNews =
  | { kind: "open" | "sent" }
  | { kind: "frames"; frames: readonly unknown[] }
  | { kind: "failure"; error: string }
  | { kind: "end"; error: string | null };

/** Nobody notices that a message comes so much later, and the page has to wake up for many at once. */
const gatheredMs = 50;

/** The browser's websocket. What comes close together is handed over together. */
export class SocketLine {
  private readonly socket: WebSocket;
  private frames: unknown[] = [];

  constructor(
    address: string,
    private readonly tell: (news: SocketNews) => void,
  ) {
    this.socket = new WebSocket(address);
    this.socket.onopen = () => tell({ kind: "open" });
    this.socket.onmessage = ({ data }) => {
      if (this.frames.push(data) === 1) setTimeout(() => this.handOver(), gatheredMs);
    };
    this.socket.onclose = ({ wasClean, code, reason }) => {
      this.handOver();
      tell({ kind: "end", error: wasClean ? null : `${code} ${reason}`.trim() });
    };
  }

  send(text: string): void {
    if (this.socket.readyState === WebSocket.OPEN) {
      this.socket.send(text);
      this.tell({ kind: "sent" });
    } else this.tell({ kind: "failure", error: "The connection is not open" }); // the browser would drop it without a word
  }

  close(): void {
    this.socket.close();
  }

  private handOver(): void {
    this.tell({ kind: "frames", frames: this.frames });
    this.frames = [];
  }
}
