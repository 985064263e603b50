import { expect, test, vi } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { LoadedPages } from "./loaded_pages.ts";

/** A list of numbers on a backend that gives three at a time, and answers when the test says so. */
function numbers({ inOrder = true } = {}) {
  const backend = {
    rows: [1, 2, 3, 4, 5, 6, 7, 8],
    fails: false,
    code: 500,
    asked: [] as number[],
    answer: [] as (() => void)[],
  };
  const reply = (page: number): ApiResponse<{ rows: number[] }> =>
    backend.fails
      ? ApiResponse.failed(backend.code, "down")
      : ApiResponse.of({ rows: backend.rows.slice(page * 3 - 3, page * 3) });
  const list = new LoadedPages(
    (page) => {
      backend.asked.push(page);
      const answer = reply(page);
      return inOrder
        ? Promise.resolve(answer)
        : new Promise<typeof answer>((resolve) => backend.answer.push(() => resolve(answer)));
    },
    () => {},
    { rowKey: (row) => row, pageSize: 3 },
  );
  const shown = () => `${list.state} ${list.rows.join("")} ${list.refresher.footer}`;
  return { backend, list, shown, more: () => list.refresher.loadMore() };
}

const settled = () => new Promise((resolve) => setTimeout(resolve));

test("the list grows to its end, and comes back whole or from the start", async () => {
  const { backend, list, shown, more } = numbers();
  expect(shown()).toBe("loading  idle");
  await list.load();
  expect(shown()).toBe("success 123 idle");
  await more();
  await more();
  await more();
  expect(shown()).toBe("success 12345678 noMore");
  await list.reload();
  expect(shown()).toBe("success 12345678 noMore");
  expect(backend.asked).toEqual([1, 2, 3, 1, 2, 3]);
  await list.refresher.refresh();
  expect(shown()).toBe("success 123 idle");
  backend.rows = Array.from({ length: 99 }, (_, index) => index % 3); // always the same page
  await list.load();
  await more();
  expect(shown()).toBe("success 012 noMore");
  backend.rows = [];
  await list.load();
  expect(shown()).toBe("empty  noMore");
});

test("rows that new ones have pushed to the next page aren't repeated", async () => {
  const { backend, list, shown, more } = numbers();
  await list.load();
  backend.rows = [-2, -1, 0, ...backend.rows];
  await more();
  expect(shown()).toBe("success 123456 idle");
});

test("rows without an id are all there, but for those that another page repeats", async () => {
  const list = new LoadedPages(
    async (page) => ApiResponse.of([...(page === 1 ? "abc" : "cde")].map((text) => ({ id: 0, text }))),
    () => {},
    { rowKey: ({ id }) => id },
  );
  await list.load();
  await list.refresher.loadMore();
  await list.refresher.loadMore();
  expect(list.rows.map(({ text }) => text).join("")).toBe("abcde");
  expect(list.refresher.footer).toBe("noMore");
});

test("a failure keeps what is shown, and the lost page is asked for again", async () => {
  const { backend, list, shown, more } = numbers();
  backend.fails = true;
  await list.load();
  expect(shown()).toBe("failure  idle");
  backend.fails = false;
  await list.load();
  backend.fails = true;
  await more();
  expect(shown()).toBe("success 123 failed");
  await list.refresher.refresh();
  expect(shown()).toBe("success 123 idle");
  backend.fails = false;
  await more();
  expect(shown()).toBe("success 123456 idle");
  expect(backend.asked).toEqual([1, 1, 2, 1, 2]);
});

test("what the network has lost is asked for when it is back, and nothing else", async () => {
  const { backend, list, shown, more } = numbers();
  const loseNetworkFor = async (load: () => Promise<void>) => {
    backend.fails = true;
    await load();
    backend.fails = false;
    Connectivity.changes.emit(true);
    await settled();
  };
  await loseNetworkFor(() => list.load());
  expect(shown()).toBe("success 123 idle");
  await loseNetworkFor(more);
  expect(shown()).toBe("success 123456 idle");
  Connectivity.changes.emit(true);
  await settled();
  expect(backend.asked).toEqual([1, 1, 2, 2]);
  backend.code = 400;
  await loseNetworkFor(more);
  expect([shown(), backend.asked.length], "a refusal is an answer").toEqual(["success 123456 failed", 5]);
});

test("rows that could not be renewed still are after the next page has come", async () => {
  vi.useFakeTimers();
  const { backend, list, shown, more } = numbers();
  await list.load();
  backend.rows = [11, 12, 13, 4, 5, 6];
  backend.fails = true;
  await list.reload();
  backend.fails = false;
  await more();
  expect([shown(), list.isCurrent]).toEqual(["success 123456 idle", false]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect([shown(), list.isCurrent]).toEqual(["success 111213456 idle", true]);
});

test("of overlapping loads the newest counts, and a page waits for the reload that it continues", async () => {
  const { backend, list, shown, more } = numbers({ inOrder: false });
  const answer = async (index: number) => {
    backend.answer[index]!();
    await settled();
  };
  void list.load();
  backend.rows = [11, 12, 13, 14, 15];
  list.startOver(); // another filter
  await answer(1);
  await answer(0);
  expect(shown()).toBe("success 111213 idle");

  void more();
  await settled();
  void list.load();
  await answer(3);
  expect(shown()).toBe("success 111213 idle");
  void more();
  await answer(2); // the page from before the reload
  expect(shown()).toBe("success 111213 loading");
  void list.load();
  await answer(4);
  expect(backend.asked).toEqual([1, 1, 2, 1, 2, 1]);
  await answer(5);
  expect(shown()).toBe("success 111213 idle");
});

test("a list from which every row is taken asks for those behind them, or says that it is empty", async () => {
  const { backend, list, shown } = numbers();
  await list.load();
  backend.rows = [4, 5];
  list.change((rows) => rows.filter((row) => row > 3));
  expect(shown()).toBe("loading  idle");
  await settled();
  expect(shown()).toBe("success 45 noMore");
  list.change(() => []);
  expect(shown()).toBe("empty  noMore");
});
