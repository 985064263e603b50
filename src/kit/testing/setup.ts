import { afterAll, afterEach, vi } from "vitest";
import { Container } from "../container.ts";

// Every test starts with an empty container, the real clock and the real globals.
afterEach(() => {
  Container.reset();
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

// A busy machine needs more than a second for what loads on demand.
const { waitFor } = vi;
vi.waitFor = (check, options = 10_000) => waitFor(check, options);

// Who still waits when a file is over would go on in the middle of another one's tests.
const { setTimeout } = globalThis;
const timers: ReturnType<typeof setTimeout>[] = [];
const startTimer = (...timer: Parameters<typeof setTimeout>) => {
  const id = setTimeout(...timer);
  timers.push(id);
  return id;
};
globalThis.setTimeout = Object.assign(startTimer, setTimeout);

// The files of one worker share its globals, but each has the app's modules to itself.
afterAll(async () => {
  await vi.dynamicImportSettled(); // a file that comes when its test is over would be missing in all that follow
  globalThis.setTimeout = setTimeout;
  timers.forEach(clearTimeout);
  vi.waitFor = waitFor;
  vi.resetModules();
}, 60_000);
