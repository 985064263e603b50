import { expect, test, vi } from "vitest";
import { loadOrTell, renewApp, untilLoaded } from "./late_files.ts";
import { pause } from "./pause.ts";
import { Toasts } from "./toast.ts";

test("what doesn't come is asked for again, less and less often", async () => {
  vi.useFakeTimers();
  const load = vi.fn(async () => "file");
  for (let time = 0; time < 7; time++) load.mockRejectedValueOnce(new Error("no network"));
  const started = Date.now();
  const file = untilLoaded(load);
  await vi.runAllTimersAsync();
  expect([await file, (Date.now() - started) / 1000]).toEqual(["file", 2 + 4 + 8 + 16 + 32 + 60 + 60]);
});

test("whoever taps in vain is told so; the second time the app is loaded anew, as after a new release", async () => {
  vi.useFakeTimers();
  const renew = vi.fn(async () => {});
  renewApp.fill(renew);
  const deadLine = new Promise<object>(() => {});
  const fetchFile = vi.fn(() => deadLine).mockRejectedValueOnce(new Error("404"));
  const load = loadOrTell(fetchFile);
  expect([await load(), Toasts.current?.text, renew.mock.calls.length]).toEqual([null, "加载失败", 0]);
  const secondTry = load();
  vi.stubGlobal("fetch", async () => Promise.reject(new TypeError("Failed to fetch")));
  await vi.advanceTimersByTimeAsync(10_000);
  expect([await secondTry, renew.mock.calls.length]).toEqual([null, 1]);
});

test("on a slow line, where the server answers, files have a minute more", async () => {
  vi.useFakeTimers();
  const patience = vi.spyOn(AbortSignal, "timeout");
  vi.stubGlobal("fetch", async () => {
    await pause(25_000); // the line is full of files
    if (patience.mock.lastCall![0] < 25_000) throw new DOMException("", "TimeoutError");
    return new Response();
  });
  const load = loadOrTell(() => pause(60_000).then(() => ({ page: 1 })));
  const files = load();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await files).toEqual({ page: 1 });
});
