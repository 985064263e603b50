import { expect, test, vi } from "vitest";
import { AppNetwork } from "../core/net/api_client.ts";
import { lateEndpoint } from "../core/net/late_endpoint.ts";
import { Toasts } from "../kit/toast.ts";
import { Connectivity } from "../platform/connectivity.ts";
import { KeptCurrent } from "./kept_current.ts";
import { LoadedPages } from "./page_states/loaded_pages.ts";

test.each([
  ["a moment later", 1_000, 0],
  ["a minute later", 60_000, 1],
  ["when the clock was set back meanwhile", -3_600_000, 1],
])("who comes back %s finds what is current", (_, passedMs, loads) => {
  vi.useFakeTimers();
  const reload = vi.fn();
  const current = new KeptCurrent(reload, { isLive: false });
  current.setSeen(true);
  current.setSeen(false);
  vi.setSystemTime(Date.now() + passedMs);
  current.setSeen(true);
  expect(reload).toHaveBeenCalledTimes(loads);
});

test("what the server tells by itself is asked for only while it can't be heard", async () => {
  vi.useFakeTimers();
  let isHeard = true;
  const reload = vi.fn();
  const current = new KeptCurrent(reload, { isHeard: () => isHeard });
  current.setSeen(true);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(reload).not.toHaveBeenCalled();
  isHeard = false;
  await vi.advanceTimersByTimeAsync(60_000);
  expect(reload).toHaveBeenCalledTimes(2);
  current.dispose();
});

test("a user hears why what he has asked for fails, and nothing of what the app asks by itself", async () => {
  vi.useFakeTimers();
  const refusal = "系统维护中，请于8点后再试";
  const pages = [
    { c: 200, d: [1, 2] },
    { c: 500, t: refusal },
  ];
  vi.stubGlobal("fetch", async (_: string, { body }: RequestInit) =>
    Response.json(pages[JSON.parse(String(body)).d - 1]),
  );
  const fetchRows = lateEndpoint(
    async () => (page: number) => AppNetwork.post<number[]>("/rows", { data: page, encrypted: false }),
  );
  const list = new LoadedPages(fetchRows, () => {}, { rowKey: (row) => row });
  await list.load();
  const show = vi.spyOn(Toasts, "show");
  const current = new KeptCurrent(() => list.refresher.loadMore());
  current.setSeen(true);
  await vi.advanceTimersByTimeAsync(30_000);
  Connectivity.changes.emit(true);
  await vi.advanceTimersByTimeAsync(0);
  expect([list.refresher.footer, show.mock.calls]).toEqual(["failed", []]);
  current.dispose();

  pages.shift();
  await list.refresher.refresh();
  expect(Toasts.current?.text).toBe(refusal);
  list.dispose();
});
