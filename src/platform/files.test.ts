/*
 * Checks that `Files` falls back to memory when `getDirectory` rejects.
 */
import { expect, test, vi } from "vitest";

test("where the browser refuses to keep files, as in a private window, they last as long as the page", async () => {
  const refuse = () => Promise.reject(new DOMException("", "SecurityError"));
  vi.stubGlobal("navigator", { storage: { getDirectory: refuse } });
  // Imported only after the stub, because the module opens its store while it loads.
  const { Files } = await import("./files.ts");
  await Files.write("cache/a", "x");
  expect(await (await Files.read("cache/a"))?.text()).toBe("x");
});
