import { type Browser, type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { type PreviewServer, preview } from "vite";
import { afterAll, afterEach, beforeAll } from "vitest";
import { chromiumOptions } from "../../scripts/browsers.mjs";
import { ChinaDate } from "../../src/core/date_time.ts";
import { returningUser } from "../returning_user.ts";

/**
 * The built app, for the journeys of one file: with a demo backend of its own, so that they can break it.
 * APP_URL names an app that is running already, such as the one of `npm start`.
 */
export let appUrl = process.env.APP_URL ?? "";

let server: PreviewServer | undefined;
let browser: Browser;

beforeAll(async () => {
  if (!appUrl) {
    server = await preview({ preview: { host: "127.0.0.1", port: 0, strictPort: false }, logLevel: "error" });
    appUrl = new URL(server.resolvedUrls!.local[0]!).origin;
  }
  browser = await chromium.launch(chromiumOptions());
});

afterEach(async () => {
  await Promise.all(browser.contexts().map((context) => context.close()));
});

afterAll(async () => {
  await browser?.close();
  await server?.close();
});

/**
 * A phone that has just opened the app, at a page's path if one is given. Its user knows the app, unless the
 * options say `firstStart`.
 */
export async function openApp(path = "", options: BrowserContextOptions = {}): Promise<Page> {
  const phone = await browser.newContext({
    viewport: { width: 375, height: 814 },
    hasTouch: true,
    isMobile: true,
    storageState: returningUser(appUrl),
    ...options,
  });
  const page = await phone.newPage();
  await page.goto(path === "" ? appUrl : `${appUrl}/#${path}`);
  return page;
}

/** The option of `openApp` for a phone on which the app starts for the first time. */
export const firstStart: BrowserContextOptions = { storageState: undefined };

/** Orders something of the demo backend, such as `demo("fault", { kind: "status", status: 500 })`. */
export async function demo<T = void>(control: string, order: object = {}): Promise<T> {
  const reply = await fetch(`${appUrl}/demo/${control}`, { method: "POST", body: JSON.stringify(order) });
  const answer = await reply.text();
  return (answer && JSON.parse(answer)) as T;
}

/** The matches go on until China's clocks show this hour. Gives the time that it is for them then. */
export async function skipToHour(hour: number): Promise<number> {
  const now = new ChinaDate();
  const left = hour * 60 - (now.getHours() * 60 + now.getMinutes());
  const minutes = left < 0 ? left + 24 * 60 : left;
  await demo("clock", { minutes });
  return now.getTime() + minutes * 60_000;
}

/** Asks the backend what the app asks it. */
export async function askBackend<T>(path: string, data: unknown = {}): Promise<T> {
  const reply = await fetch(appUrl + path, { method: "POST", body: JSON.stringify({ d: data, m: "" }) });
  return (await reply.json()).d;
}

/** What the demo backend tells of itself, such as `askDemo("codes")`. */
export const askDemo = async (control: string): Promise<Record<string, string>> =>
  (await fetch(`${appUrl}/demo/${control}`)).json();
