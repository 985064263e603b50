/*
 * Starts Chromium as a child process and drives it over a WebSocket with the DevTools protocol.
 * Launching reads the socket's address from the browser's output and opens one connection, which
 * the browser and its pages share; a session id tells whom a command is for. A phone is a browser
 * context with its own storage. Its pages are set up while still blank, so that slowdown, line and
 * script apply from the start of the real page.
 */
import { spawn } from "node:child_process";
import { mkdtemp } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import WebSocket from "ws";
import { chromiumPath, withoutSearchBox } from "../../scripts/browsers.mjs";
import { returningUser } from "../returning_user.ts";

/**
 * Resolves to the command's result, and rejects with the command's name when the browser answers
 * with an error.
 */
type Send = <T = object>(method: string, params?: object) => Promise<T>;

interface PageOptions {
  /** How many times slower the processor is. */
  slowdown?: number;
  /** Runs before the page does. */
  script?: string;
  /**
   * Without it the network isn't slowed.
   */
  line?: Line;
}

export interface BarePage {
  /** Runs a function in the page. */
  evaluate<Result, Given = undefined>(run: (given: Given) => Result, given?: Given): Promise<Awaited<Result>>;
  /** Any command of the browser's own protocol. */
  send: Send;
  /**
   * In CSS pixels from the top left of a screen of 375 by 814.
   */
  tap(place: { x: number; y: number }): Promise<void>;
  wait(ms: number): Promise<unknown>;
  close(): Promise<unknown>;
}

export type BareBrowser = Awaited<ReturnType<typeof launchBareBrowser>>;
export type BarePhone = Awaited<ReturnType<BareBrowser["newPhone"]>>;

/** Between phone and backend. */
export interface Line {
  /** Of each request, in ms. */
  latency: number;
  /** A second. */
  megabits: number;
}

/**
 * A Chromium that is left alone with its page. Playwright has it collect a stack for every request and every line of the
 * log, which takes a slow phone a good part of a start.
 */
export async function launchBareBrowser() {
  const profile = await mkdtemp(join(tmpdir(), "bench-"));
  const flags = ["--headless", "--disable-gpu", "--hide-scrollbars", "--no-first-run"];
  const quiet = [
    "--disable-background-networking",
    "--disable-component-update",
    "--disable-sync",
    withoutSearchBox,
  ];
  // Chromium refuses to run as root with its sandbox on. Windows has no getuid, hence the optional
  // call.
  const asRoot = process.getuid?.() === 0 ? ["--no-sandbox"] : [];
  // Port 0 lets the browser pick a free port, which it reports on stderr, so that stream alone is
  // piped.
  const browser = spawn(
    chromiumPath()!,
    [...flags, ...quiet, ...asRoot, "--remote-debugging-port=0", `--user-data-dir=${profile}`],
    { stdio: ["ignore", "ignore", "pipe"] },
  );
  // The line may arrive in pieces, so the chunks are joined before each search. Finding it again
  // later changes nothing, as a promise settles once.
  const address = await new Promise<string>((resolve) => {
    let text = "";
    browser.stderr.on("data", (data) => {
      text += data;
      const [, found] = /listening on (ws:\S+)/.exec(text) ?? [];
      if (found) resolve(found);
    });
  });
  const sendFrom = await connect(address);
  const send = sendFrom();

  /** One phone for each call: nothing is stored on it but that its user knows the app. */
  async function newPhone(appUrl: string) {
    const { browserContextId } = await send<{ browserContextId: string }>("Target.createBrowserContext");
    async function open(
      url: string,
      { slowdown = 1, script = "", line }: PageOptions = {},
    ): Promise<BarePage> {
      // Opened blank: with the real address here, the page would start before it is slowed down
      // and before its script is registered.
      const { targetId } = await send<{ targetId: string }>("Target.createTarget", {
        url: "about:blank",
        browserContextId,
      });
      // With flatten, messages of the page run over the same socket, marked with the session id.
      const attached = await send<{ sessionId: string }>("Target.attachToTarget", {
        targetId,
        flatten: true,
      });
      const sendToPage = sendFrom(attached.sessionId);
      const size = { width: 375, height: 814, screenWidth: 375, screenHeight: 814 };
      const upright = { screenOrientation: { type: "portraitPrimary", angle: 0 } };
      const screen = { ...size, ...upright, deviceScaleFactor: 1, mobile: true };
      await sendToPage("Emulation.setDeviceMetricsOverride", screen);
      await sendToPage("Emulation.setTouchEmulationEnabled", { enabled: true });
      await sendToPage("Emulation.setCPUThrottlingRate", { rate: slowdown });
      if (line) await slowLine(sendToPage, line);
      await sendToPage("Page.enable");
      // Has to come before the navigation, as it takes effect for documents created from then on.
      await sendToPage("Page.addScriptToEvaluateOnNewDocument", { source: script });
      await sendToPage("Page.navigate", { url });
      return {
        send: sendToPage,
        tap: async (place) => {
          await sendToPage("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [place] });
          await sendToPage("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
        },
        wait: (ms) => new Promise((resolve) => setTimeout(resolve, ms)),
        evaluate: (run, given) => evaluate(sendToPage, run, given),
        close: () => send("Target.closeTarget", { targetId }),
      };
    }
    const { localStorage: known } = returningUser(appUrl).origins[0]!;
    // localStorage belongs to an origin, so something of the app's origin must be open to fill it.
    // An icon will do, and doesn't start the app.
    const first = await open(`${appUrl}/icon_32.png`);
    await first.evaluate((entries) => {
      for (const { name, value } of entries) localStorage.setItem(name, value);
    }, known);
    await first.close();
    return { open, close: () => send("Target.disposeBrowserContext", { browserContextId }) };
  }
  return { newPhone, close: () => browser.kill() };
}

async function slowLine(send: Send, { latency, megabits }: Line): Promise<void> {
  // The protocol wants bytes a second: 20 megabits make 2,500,000.
  const throughput = (megabits * 1_000_000) / 8;
  await send("Network.enable");
  await send("Network.emulateNetworkConditions", {
    offline: false,
    latency,
    downloadThroughput: throughput,
    uploadThroughput: throughput,
  });
}

interface Answer {
  id?: number;
  result?: object;
  error?: { message: string };
}

/** Commands go to the browser, or to the page of a session. */
async function connect(address: string): Promise<(sessionId?: string) => Send> {
  const socket = new WebSocket(address);
  await new Promise((resolve) => socket.once("open", resolve));
  const waiting = new Map<number, (answer: Answer) => void>();
  socket.on("message", (text) => {
    const answer: Answer = JSON.parse(String(text));
    // Events of the protocol have no id and look for 0, which nobody waits under, since the ids
    // start at 1.
    waiting.get(answer.id ?? 0)?.(answer);
  });
  // One count for all senders: answers are matched by id alone, so two sessions must not use the
  // same one.
  let last = 0;
  return (sessionId) => async (method, params) => {
    const id = ++last;
    const answer = await new Promise<Answer>((resolve) => {
      waiting.set(id, resolve);
      socket.send(JSON.stringify({ id, method, params, sessionId }));
    });
    waiting.delete(id);
    if (answer.error) throw new Error(`${method}: ${answer.error.message}`);
    return answer.result as never;
  };
}

interface Evaluated {
  result: { value?: never };
  exceptionDetails?: { text: string; exception?: { description?: string } };
}

/**
 * The function travels as source text, so it can't use variables from around it; what it needs
 * goes in as JSON through `given`. A promise it returns is awaited, and the result comes back as a
 * copy, so it must be plain data.
 */
async function evaluate(send: Send, run: unknown, given: unknown): Promise<never> {
  const { result, exceptionDetails: failure } = await send<Evaluated>("Runtime.evaluate", {
    expression: `(${run})(${JSON.stringify(given)})`,
    awaitPromise: true,
    returnByValue: true,
  });
  if (failure) throw new Error(failure.exception?.description ?? failure.text);
  return result.value!;
}
