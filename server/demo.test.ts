import { expect, test } from "vitest";
import { createBackend } from "./demo.ts";

test("what the list of controls gives as examples can be ordered", () => {
  const backend = createBackend();
  for (const [request, { use, run }] of backend.controls) {
    const example = use.slice(0, use.indexOf("}:") + 1);
    expect(() => run(JSON.parse(example || "{}")), `${request} ${example}`).not.toThrow();
  }
  backend.close();
});
