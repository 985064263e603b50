import { afterEach, vi } from "vitest";
import { Container } from "../container.ts";

// Every test starts with an empty container and the real clock.
afterEach(() => {
  Container.reset();
  vi.useRealTimers();
  vi.restoreAllMocks();
});
