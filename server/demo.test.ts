import { expect, test, vi } from "vitest";
import { createBackend } from "./demo.ts";

test("what the list of controls gives as examples can be ordered", () => {
  vi.useFakeTimers({ now: new Date("2026-03-07T20:40+08:00") }); // on some days the host has no plan that he could show
  const backend = createBackend();
  for (const [request, { use, run }] of backend.controls) {
    const example = use.slice(0, use.indexOf("}:") + 1);
    expect(() => run(JSON.parse(example || "{}")), `${request} ${example}`).not.toThrow();
  }
  backend.close();
});
