import { afterAll, afterEach, vi } from "vitest";
import { Container } from "../container.ts";

// Every test starts with an empty container, the real clock and the real globals.
afterEach(() => {
  Container.reset();
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

// The files of one worker share its globals, but each has the app's modules to itself.
afterAll(() => {
  vi.resetModules();
});
