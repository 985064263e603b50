import { expect, test, vi } from "vitest";
import { untilLoaded } from "./late_files.ts";

test("what doesn't come is asked for again, less and less often", async () => {
  vi.useFakeTimers();
  const load = vi.fn(async () => "file");
  for (let time = 0; time < 7; time++) load.mockRejectedValueOnce(new Error("no network"));
  const started = Date.now();
  const file = untilLoaded(load);
  await vi.runAllTimersAsync();
  expect([await file, (Date.now() - started) / 1000]).toEqual(["file", 2 + 4 + 8 + 16 + 32 + 60 + 60]);
});
