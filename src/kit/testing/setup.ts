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

// The files of one worker share its globals, but each has the app's modules to itself.
afterAll(() => {
  vi.waitFor = waitFor;
  vi.resetModules();
});
