/*
 * Checks how PullRefreshController ends its loads, whom it tells of a failure and which pulls it
 * ignores. The tests hand it loads that succeed, fail or stay pending, then read its public state
 * before and after awaiting. That works because refresh() and loadMore() set their indicators
 * before their first await.
 */
import { expect, test, vi } from "vitest";
import { Toasts } from "../../kit/toast.ts";
import { PullRefreshController } from "./pull_refresh_controller.ts";

const endings: [name: string, load: () => unknown][] = [
  ["is done", async () => {}],
  ["fails", async () => Promise.reject(new Error("offline"))],
  [
    "throws at once",
    () => {
      // Throws before there is a promise. It is caught all the same, since the action is called
      // inside the try block of run.
      throw new Error("bug");
    },
  ],
];

test.each(endings)("the indicators end when the load %s", async (name, load) => {
  const refresher = new PullRefreshController({ onRefresh: load, onLoadMore: load });
  const refreshing = refresher.refresh();
  expect(refresher.isRefreshing).toBe(true);
  await refreshing;
  expect(refresher.isRefreshing).toBe(false);

  const loading = refresher.loadMore();
  expect(refresher.footer).toBe("loading");
  await loading;
  // A load that returns undefined counts as done, because only false, alone or nested in arrays,
  // is a failed answer.
  expect(refresher.footer).toBe(name === "is done" ? "idle" : "failed");
});

test.each([
  [true, null],
  [[true, undefined], null],
  [false, "刷新失败"],
  [[true, [false]], "刷新失败"],
])("who pulls is told when that has failed: %j", async (answer, told) => {
  const show = vi.spyOn(Toasts, "show").mockReturnValue();
  await new PullRefreshController({ onRefresh: async () => answer }).refresh();
  // Without a toast there is no last call, which becomes null here.
  expect(show.mock.lastCall?.[0] ?? null).toBe(told);
});

test("what the load says about the end of the list stays until the next refresh", async () => {
  let pages = 0;
  const onLoadMore = vi.fn(() => {
    pages++;
    if (pages === 2) refresher.setFooter("noMore");
  });
  const refresher = new PullRefreshController({ onRefresh: () => {}, onLoadMore });
  // The first load ends as "idle". The second sets "noMore" itself, which loadMore() leaves alone.
  // Pulls three and four return at once, hence two calls.
  for (let pull = 0; pull < 4; pull++) await refresher.loadMore();
  expect(refresher.footer).toBe("noMore");
  expect(onLoadMore).toHaveBeenCalledTimes(2);
  await refresher.refresh();
  expect(refresher.footer).toBe("idle");
});

test("a second pull and the end of the list wait for the running refresh", async () => {
  // Replaced as soon as refresh() calls onRefresh, so finish() below settles the pending load.
  let finish = () => {};
  const onRefresh = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)));
  const onLoadMore = vi.fn();
  const refresher = new PullRefreshController({ onRefresh, onLoadMore });
  const refreshing = refresher.refresh();
  // Returns at once while isRefreshing is true; if it waited for the first load, the test would
  // hang here.
  await refresher.refresh();
  await refresher.loadMore();
  expect(onRefresh).toHaveBeenCalledTimes(1);
  expect(onLoadMore).not.toHaveBeenCalled();
  finish();
  await refreshing;
  await refresher.loadMore();
  expect(onLoadMore).toHaveBeenCalledTimes(1);
});
