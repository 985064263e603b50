import { once } from "node:events";
import { createServer, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { onTestFinished } from "vitest";
import { appUrl } from "./app.ts";

/** An address with the app's files, but for those that `answer` takes over. It has no backend there. */
export async function serveFiles(
  answer: (url: string, response: ServerResponse) => unknown | Promise<unknown>,
): Promise<string> {
  const server = createServer(async ({ url = "" }, response) => {
    if (await answer(url, response)) return;
    const file = await fetch(appUrl + url);
    response.writeHead(file.status, { "content-type": file.headers.get("content-type") ?? "" });
    response.end(Buffer.from(await file.arrayBuffer()));
  }).listen(0, "127.0.0.1");
  onTestFinished(() => void server.close());
  await once(server, "listening");
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}
