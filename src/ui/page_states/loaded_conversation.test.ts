import { expect, test } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
import { LoadedConversation } from "./loaded_conversation.ts";

interface Message {
  id: number;
  text?: string;
}

/** A chat on a backend that gives three messages at a time, and answers when the test says so. */
function chat(count: number) {
  const backend = { newest: count, fails: false, answer: [] as (() => void)[] };
  const pageBefore = (id: number) =>
    Array.from({ length: Math.min(3, id - 1) }, (_, index): Message => ({ id: id - 1 - index }));
  const list = new LoadedConversation<Message>(
    (before) => {
      const reply = backend.fails
        ? ApiResponse.failed(500, "down")
        : ApiResponse.of(pageBefore(before?.id ?? backend.newest + 1));
      return new Promise((resolve) => backend.answer.push(() => resolve(reply)));
    },
    () => {},
    { idOf: ({ id }) => id, pageSize: 3 },
  );
  const settled = () => new Promise((resolve) => setTimeout(resolve));
  return {
    backend,
    list,
    shown: () => list.rows.map(({ id, text }) => text ?? id).join(" "),
    /** Lets everything that is asked for be answered. */
    answerAll: async () => {
      for (await settled(); backend.answer.length > 0; await settled()) backend.answer.shift()!();
    },
  };
}

test("history, frames and replies stand in order, each once", async () => {
  const { list, shown, answerAll } = chat(8);
  void list.load();
  list.add({ id: 10 }, { id: 9 });
  list.add({ id: 0, text: "notice" });
  list.add({ id: 8, text: "8 by frame" });
  list.add({ id: 11 }, { id: 10 });
  await answerAll();
  expect(shown()).toBe("6 7 8 9 10 notice 11");
  void list.refresher.loadMore();
  list.add({ id: 12 });
  await answerAll();
  expect(shown()).toBe("3 4 5 6 7 8 9 10 notice 11 12");
  expect(list.refresher.footer).toBe("idle");
  void list.refresher.loadMore();
  await answerAll();
  expect(shown()).toBe("1 2 3 4 5 6 7 8 9 10 notice 11 12");
  expect(list.refresher.footer).toBe("noMore");
});

test("a recall also holds for a page that was on its way", async () => {
  const { list, shown, answerAll } = chat(3);
  void list.load();
  list.change((rows) => rows.map((row) => (row.id === 2 ? { id: 2, text: "recalled" } : row)));
  await answerAll();
  expect(shown()).toBe("1 recalled 3");
  list.add({ id: 2 });
  expect(shown()).toBe("1 recalled 3");
});

test("after an outage nothing is missing, and who reads older messages keeps them", async () => {
  const { backend, list, shown, answerAll } = chat(4);
  void list.load();
  await answerAll();
  list.seeNewest(false);
  backend.newest = 12;
  void list.load();
  await answerAll();
  expect(shown()).toBe("2 3 4 5 6 7 8 9 10 11 12");
  expect(list.unseen).toBe(8);
  list.seeNewest(true);
  expect(list.unseen).toBe(0);

  backend.newest = 20;
  void list.refresher.loadMore(); // continues what is forgotten now
  void list.load();
  await answerAll();
  expect(shown()).toBe("18 19 20");
  void list.refresher.loadMore();
  await answerAll();
  expect(shown()).toBe("15 16 17 18 19 20");
});

test("a failure keeps what is shown, and the lost page is asked for again", async () => {
  const { backend, list, shown, answerAll } = chat(5);
  backend.fails = true;
  void list.load();
  await answerAll();
  expect(list.state).toBe("failure");
  backend.fails = false;
  list.startOver();
  await answerAll();
  backend.fails = true;
  void list.load();
  void list.refresher.loadMore();
  await answerAll();
  expect(`${list.state} ${shown()} ${list.refresher.footer}`).toBe("success 3 4 5 failed");
  backend.fails = false;
  void list.refresher.loadMore();
  await answerAll();
  expect(`${shown()} ${list.refresher.footer}`).toBe("1 2 3 4 5 noMore");
});
