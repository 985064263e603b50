/*
 * Stops and restarts the server behind a page that runs the built socket client, and checks what
 * the server has received in the end.
 */
import { chromium } from "playwright-core";
import { expect, test } from "vitest";
import { chromiumOptions } from "../../scripts/browsers.mjs";
import type { AppSocketClient } from "../../src/socket/app_socket_client.ts";
import { buildPage } from "./built_page.ts";

const built = await buildPage("socket");

declare const socket: typeof AppSocketClient;

test("a backend that was stopped is found again, and gets the frames of the meantime once and in order", async () => {
  const address = await built.serve();
  const browser = await chromium.launch(chromiumOptions());
  const page = await browser.newPage();
  await page.goto(address.href);
  await page.waitForFunction(() => socket.state === "connected");

  await built.stop();
  // Before this state a frame could still go out on the dying connection instead of into the
  // queue.
  await page.waitForFunction(() => socket.state === "reconnecting");
  for (const count of [1, 2, 3]) {
    await page.evaluate((count) => socket.sendOrQueue(JSON.stringify({ count })), count);
    await page.waitForTimeout(500);
  }
  // The old port is needed: the open page knows no other, and `received` asks `address` too.
  await built.serve(Number(address.port));
  await page.waitForFunction(() => socket.state === "connected");
  const received = async () => (await fetch(new URL("/demo/frames", address))).json();
  await expect.poll(received).toEqual([{ count: 1 }, { count: 2 }, { count: 3 }]);
  await browser.close();
});
