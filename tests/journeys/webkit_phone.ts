/*
 * Starts a virtual screen and a WebKit driver for one test and returns a small phone that opens,
 * taps, writes and reads. Its commands go over HTTP to one driver session through `ask` and
 * `order`. Page loads aren't waited for by the driver, so the phone's actions retry until their
 * element is there. Before it is handed out, the phone gets the window size and the stored
 * preferences of a returning user. The programs and the session end with the test.
 */
import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { type AddressInfo, createServer } from "node:net";
import { expect, onTestFinished, vi } from "vitest";
import { pause } from "../../src/kit/pause.ts";
import { returningUser } from "../returning_user.ts";
import { appUrl } from "./app.ts";
import { serveFiles } from "./file_server.ts";

const elementKey = "element-6066-11e4-a52e-4f735466cecf"; // of every browser that a driver steers
const patienceMs = 60_000;

/** What lies on top of the app, in XPath. */
const onTop = "//*[@data-state='top']";

/** The app in WebKit, which Playwright can't drive where it comes from the system's packages. */
export async function openWebKitPhone(address = appUrl) {
  // With `-displayfd 1` Xvfb picks a free display and writes its number to stdout, so phones can
  // run side by side. The first output also tells that the screen is ready.
  const screen = spawn("Xvfb", ["-displayfd", "1", "-screen", "0", "800x1000x24"], {
    stdio: ["ignore", "pipe", "ignore"],
  });
  // Registered right after the start, so the program also ends when a later step of the setup
  // fails.
  endWithTest(screen);
  const [display] = await once(screen.stdout, "data");
  const port = await freePort();
  const env = { ...process.env, DISPLAY: `:${String(display).trim()}` };
  endWithTest(spawn("WebKitWebDriver", [`--port=${port}`], { env, stdio: "ignore" }));

  const ask = async <T>(method: string, path: string, order?: object): Promise<T> => {
    // The driver wraps its results in `value`; with a failing status the same field holds the
    // error, which becomes an exception that `vi.waitFor` can retry.
    const reply = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      body: order && JSON.stringify(order),
    });
    const { value } = (await reply.json()) as { value: T & { error?: string; message?: string } };
    if (!reply.ok) throw new Error(`${value.error} ${value.message}: ${JSON.stringify(order)}`);
    return value;
  };
  // Repeated because the driver has only just been started and may not listen yet. With the
  // strategy `none` an order to open an address returns before the page is loaded.
  const { sessionId } = await vi.waitFor(
    () =>
      ask<{ sessionId: string }>("POST", "", {
        capabilities: { alwaysMatch: { pageLoadStrategy: "none" } },
      }),
    patienceMs,
  );
  // Vitest runs these hooks in reverse order, so the session is closed while the driver is still
  // running.
  onTestFinished(() => ask<void>("DELETE", `/${sessionId}`));
  const order = <T = void>(path: string, data: object) => ask<T>("POST", `/${sessionId}/${path}`, data);

  const find = (xpath: string) => order<Record<string, string>>("element", { using: "xpath", value: xpath });

  /** Does something to an element as soon as there is one that rests. */
  const act = (xpath: string, action: "click" | "value", data = {}) =>
    vi.waitFor(async () => {
      // Looked up again on each attempt, as the app may have replaced the element in the meantime.
      const element = `element/${(await find(xpath))[elementKey]}`;
      const place = () => ask<object>("GET", `/${sessionId}/${element}/rect`).then(JSON.stringify);
      // The same rectangle twice, 100 ms apart, counts as rest. Otherwise the error starts another
      // attempt, so a tap doesn't miss a page that is still sliding in.
      const before = await place();
      await pause(100);
      if ((await place()) !== before) throw new Error(`It moves: ${xpath}`);
      await order(`${element}/${action}`, data);
    }, patienceMs);

  // Names and texts are put between single quotes in the XPath and so must not contain one.
  const phone = {
    // The script is the body of a function: it finds its values in `arguments` and has to `return`
    // what the caller wants.
    run: <T = void>(script: string, ...args: unknown[]) => order<T>("execute/sync", { script, args }),
    open: (path: string) => order("url", { url: `${address}/#${path}` }),
    tap: (name: string) =>
      act(`${onTop}//*[@aria-label='${name}' or self::button[normalize-space()='${name}']]`, "click"),
    write: (name: string, text: string) =>
      act(`${onTop}//input[@aria-label='${name}' or @placeholder='${name}']`, "value", { text }),
    /** The share of the screen that is nearly white. Safari may draw something elsewhere than it says. */
    lightShare: async () =>
      phone.run<number>(shareOfLight, await ask<string>("GET", `/${sessionId}/screenshot`)),
    // Searches the whole document, not just what is on top, and of an element's own text looks at
    // the first piece.
    see: (text: string) =>
      vi.waitFor(() => find(`//*[contains(text(),'${text}') or @aria-label='${text}']`), patienceMs),
  };
  await order("window/rect", { width: 375, height: 814 });
  await order("url", { url: `${address}/manifest.webmanifest` }); // storage belongs to an address
  // The address opens with a delay, and until its origin is there the preferences would land in
  // another storage. The manifest runs no code of the app, so they are in place before its first
  // start.
  await vi.waitFor(async () => expect(await phone.run("return origin")).toBe(address), patienceMs);
  for (const { name, value } of returningUser(address).origins[0]!.localStorage)
    await phone.run("localStorage.setItem(...arguments)", name, value);
  return phone;
}

/** Where the app's style sheets come after its code, and that of its first list never. */
export const addressWithLateStyles = () =>
  serveFiles(async (url) => {
    // Holds a style sheet back for a second, so that scripts overtake it.
    if (url.endsWith(".css")) await pause(1_000);
    return /first_.*css$/.test(url);
  });

/**
 * Shrinks the screenshot to 20 by 20 pixels and counts those whose red, green and blue are all
 * above 220. `at % 4 === 0` picks the red values, behind which green and blue follow; 120 light
 * pixels of 400 give 0.3. The driver waits for the returned promise.
 */
const shareOfLight = `
  const picture = new Image();
  picture.src = "data:image/png;base64," + arguments[0];
  return picture.decode().then(() => {
    const side = 20;
    const canvas = Object.assign(document.createElement("canvas"), { width: side, height: side });
    const context = canvas.getContext("2d");
    context.drawImage(picture, 0, 0, side, side);
    const { data } = context.getImageData(0, 0, side, side);
    return data.filter((red, at) => at % 4 === 0 && Math.min(red, data[at + 1], data[at + 2]) > 220).length / side ** 2;
  });`;

const endWithTest = (program: ChildProcess) => onTestFinished(() => void program.kill());

async function freePort(): Promise<number> {
  // Port 0 lets the system choose a free one. The server is closed again, as the driver has to
  // listen there itself.
  const server = createServer().listen(0, "127.0.0.1");
  await once(server, "listening");
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}
