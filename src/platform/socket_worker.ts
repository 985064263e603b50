import { SocketLine } from "./socket_line.ts";

let line: SocketLine | undefined;

/** The thread of a `Socket`. The first text that it gets is the address; the others go out. */
self.onmessage = ({ data: text }: MessageEvent<string>) => {
  if (line) line.send(text);
  else line = new SocketLine(text, (news) => self.postMessage(news));
};
