import { afterEach, vi } from "vitest";
import { Container } from "../container.ts";

// Every test starts with an empty container, the real clock and the real globals. Test files share their modules: what
// they change in one they put back, and `vi.mock` comes too late for a module that another file has loaded.
afterEach(() => {
  Container.reset();
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});
