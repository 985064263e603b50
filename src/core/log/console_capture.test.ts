// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { AppLogger } from "./app_logger.ts";
import { installConsoleCapture, isWorthRecording } from "./console_capture.ts";

// A traced line needs a word of trouble and must not begin like a line about the app coming or
// going, so "📱 应用状态变化: error" is recorded only when printed. Echoes are recorded in neither case,
// and terminal colours are stripped before the search for them.
test.each([
  // line, recorded when printed, recorded when traced
  ["player ready", true, false],
  ["Socket closed", true, true],
  ["[MSG_BADGE_TRACE] 3", true, true],
  ["更新失败", true, true],
  ["", false, false],
  ["\x1B[31m│ Error in a box\x1B[0m", false, false],
  ["[data] error", false, false],
  ["20:15:00.123 (+0:00:01) error", false, false],
  ["[Network.Polling.Request] error", false, false],
  ["12:00 [E] error", false, false],
  ["[<'Page error'>] is visible", false, false],
  ["onHidden", true, false],
  ["📱 应用状态变化: error", true, false],
  ["SLHMESSAGE: player add listener set 111", true, false],
])("%j", (line, printed, traced) => {
  expect([isWorthRecording("Print", line), isWorthRecording("DebugPrint", line)]).toEqual([printed, traced]);
});

const shown: string[] = [];

// installConsoleCapture binds the methods it finds, so these spies must stand first to see what it
// passes on.
beforeEach(() => {
  for (const method of ["log", "debug"] as const) {
    vi.spyOn(console, method).mockImplementation((line) => shown.push(`${method} ${line}`));
  }
});

test("the console and uncaught errors reach the log, once, and the console still shows its lines", async () => {
  installConsoleCapture();
  // A second wrapping would record each line twice.
  installConsoleCapture();
  const rejected = Object.assign(new Event("unhandledrejection"), { reason: new Error("nobody cared") });
  dispatchEvent(rejected);
  AppLogger.startAfterConsent();
  const before = AppLogger.records.length;
  console.log("scores", { home: 1 });
  console.debug("just a trace");
  dispatchEvent(rejected);
  dispatchEvent(Object.assign(new Event("error"), { error: null, message: "ResizeObserver loop completed" }));
  expect(AppLogger.records.slice(before)).toMatchObject([
    { level: "debug", tag: "Print", message: 'scores {"home":1}' },
    { level: "fatal", tag: "AsyncError", message: "Error: nobody cared" },
  ]);
  expect(shown).toEqual([
    "debug AsyncError (Logger not initialized): Error: nobody cared",
    "log scores",
    "debug just a trace",
  ]);
  // The fatal record has started a write of its own; this flush queues behind it, so that neither
  // is still running when the test ends.
  await AppLogger.flushToFile();
});
