export type SocketNews =
  | { kind: "open" | "sent" }
  | { kind: "frames"; frames: readonly unknown[] }
  | { kind: "failure"; error: string }
  | { kind: "end"; error: string | null };

/** Nobody notices that a message comes so much later, and the page has to wake up for many at once. */
const gatheredMs = 50;

let socket: WebSocket | undefined;
let frames: unknown[] = [];

/** The thread of a `Socket`. The first text that it gets is the address; the others go out. */
self.onmessage = ({ data: text }: MessageEvent<string>) => {
  if (!socket) socket = connect(text);
  else if (socket.readyState === WebSocket.OPEN) {
    socket.send(text);
    tell({ kind: "sent" });
  } else tell({ kind: "failure", error: "The connection is not open" }); // the browser would drop it without a word
};

function connect(address: string): WebSocket {
  const socket = new WebSocket(address);
  socket.onopen = () => tell({ kind: "open" });
  socket.onmessage = ({ data }) => {
    if (frames.push(data) === 1) setTimeout(handOver, gatheredMs);
  };
  socket.onclose = ({ wasClean, code, reason }) => {
    handOver();
    tell({ kind: "end", error: wasClean ? null : `${code} ${reason}`.trim() });
  };
  return socket;
}

function handOver(): void {
  tell({ kind: "frames", frames });
  frames = [];
}

function tell(news: SocketNews): void {
  self.postMessage(news);
}
