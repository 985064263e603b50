import { AppLogger } from "./app_logger.ts";

/** `console.debug` carries what developers trace; of that, only lines about trouble are worth recording. */
type Source = "Print" | "DebugPrint";

const sources = { log: "Print", info: "Print", warn: "Print", error: "Print", debug: "DebugPrint" } as const;

/** No fault: a browser tells in this way that some elements hear of their new sizes one frame later. */
const lateSizes = /^ResizeObserver loop/;

let isInstalled = false;
let isRecording = false;

/** Turns console lines and uncaught errors into log records. They still reach the console. */
export function installConsoleCapture(): void {
  if (isInstalled) return;
  isInstalled = true;
  for (const method of Object.keys(sources) as (keyof typeof sources)[]) {
    const print = console[method].bind(console);
    console[method] = (...values: unknown[]) => {
      record(sources[method], values);
      print(...values);
    };
  }
  addEventListener("error", ({ error, message }) => {
    if (!lateSizes.test(message)) recordUncaught("ZonedError", error ?? message);
  });
  addEventListener("unhandledrejection", ({ reason }) => recordUncaught("AsyncError", reason));
}

function recordUncaught(source: string, error: unknown): void {
  if (AppLogger.isEnabled) AppLogger.fatal(source, String(error), error);
  else console.debug(`${source} (Logger not initialized): ${error}`);
}

function record(source: Source, values: unknown[]): void {
  if (isRecording || !AppLogger.isEnabled) return;
  isRecording = true; // what is printed meanwhile must not come back here
  try {
    const line = values.map(printed).join(" ");
    if (isWorthRecording(source, line)) AppLogger.debug(source, line);
  } finally {
    isRecording = false;
  }
}

export function isWorthRecording(source: Source, line: string): boolean {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: colours of a terminal
  const text = line.replace(/\x1B\[[0-9;?]*[ -/]*[@-~]/g, "").trim();
  if (text === "" || echoes.some((echo) => echo.test(text))) return false;
  return source === "Print" || (trouble.test(text) && !comingsAndGoings.test(text));
}

/** Lines that repeat what is in the log already. */
const echoes = [
  /^[┌├└│┆]/,
  /AppLogger\._log \(/,
  /\d{2}:\d{2}:\d{2}\.\d{3}\s*\(\+/,
  /^\[data\]/,
  /\[Network\.((Polling\.)?(Request|Response)|Error)\]/,
  / \[[IE]\] /,
  /^(?=.*\[<').*is visible/s,
];

const comingsAndGoings =
  /^(📱 应用状态变化:|📱 应用进入后台时间:|应用进入后台:|应用在后台时长:|📱 应用回到前台，离开时长:|on(Inactive|Hidden|Detached)$)/;

const trouble = /^\[MSG_BADGE_TRACE\]|Socket|Router|Network|重连|心跳|[Ee]rror|[Ee]xception|失败|异常/;

function printed(value: unknown): string {
  if (typeof value !== "object" || value instanceof Error) return String(value);
  try {
    return JSON.stringify(value);
  } catch {
    return Object.prototype.toString.call(value);
  }
}
