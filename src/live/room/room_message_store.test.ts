/*
 * Checks how the chat store joins what it hears live with the history it loads, without losing or
 * doubling a line. Each test fills the `history` array, which stands for the server's memory, and
 * calls `load` to fetch it, while `hear` plays messages as they come in. What is expected follows
 * from the places that the store gives its lines, and from its limits on how many it keeps.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { RoomMessage } from "./room_message.ts";
import { LiveRoomMessageStore } from "./room_message_store.ts";

beforeEach(() => {
  // The store gathers lines on a timer before it shows them, so the tests move the clock
  // themselves.
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

function openChat() {
  // Read anew at each load: pushing to it without `hear` is what happens while the app is away.
  const history: object[] = [];
  const store = openController(
    new LiveRoomMessageStore(
      async () => ApiResponse.of(history.map((line) => RoomMessage.fromJson(line))),
      async () => ApiResponse.of([RoomMessage.fromJson(line(1))]),
      () => true,
    ),
  );
  const hear = (...messages: object[]) => {
    for (const message of messages) store.add(RoomMessage.fromJson(message));
    // As long as the longer of the two gathering times, so the lines are out whether the chat is
    // crowded or not.
    vi.advanceTimersByTime(300);
  };
  return { store, history, hear, shown: () => store.lines.rows.map(({ message }) => message).join(" ") };
}

const line = (id: number) => ({ id, type: 1, message: `m${id}` });
/**
 * The id names the gift and is the same for each, so only their places tell two gifts apart.
 */
const gift = (message: number) => ({ id: 3, type: 31, message });
const lines = (from: number, count: number) =>
  Array.from({ length: count }, (_, index) => line(from + index));
const bag = (status: number) => ({ type: 30, message: { id: 4, status } });

test("each line is there once, and every gift, and only what somebody writes is news", async () => {
  const { store, history, hear, shown } = openChat();
  history.push(line(1), gift(1), line(2));
  await store.lines.load();
  // The second line is known by its number. The two gifts land at 2.001 and 2.002, where the
  // longer history below finds them again. Types 4 and 32 are no lines of the chat.
  hear(line(2), gift(1), gift(1), { type: 99, message: "soon" }, { type: 4 }, { type: 32, message: "tip" });
  expect(shown()).toBe("m1 1 m2 1 1 soon");
  // The phone was away for a while.
  history.push(gift(1), gift(1), line(3), gift(9));
  await store.lines.load();
  expect(shown()).toBe("m1 1 m2 1 1 soon m3 9");
  store.removeById(1);
  expect(shown()).toBe("1 m2 1 1 soon m3 9");
  store.lines.seeNewest(false);
  // Only the last of the three has a number from the server, so it alone counts as unseen.
  hear(gift(1), { type: 88, message: "welcome" }, line(4));
  expect(store.lines.unseen).toBe(1);
});

test("what the user has written without a websocket is there once, however the server repeats it later", async () => {
  const { store, history, hear, shown } = openChat();
  const own = (id: number, message: string) => ({ id, type: 1, userId: "7", message });
  history.push(own(1, "666"));
  await store.lines.load();
  for (const message of ["666", "goal", "hello"]) store.addOwn(RoomMessage.fromJson(own(0, message)));
  vi.advanceTimersByTime(300);
  expect(shown()).toBe("666 666 goal hello");
  // Number 1 is known already and uses up nothing. Number 2 is new, so it replaces the user's own
  // "666" and comes in at the end, behind "goal" and "hello".
  hear(own(1, "666"), own(2, "666"), line(3));
  expect(shown()).toBe("666 goal hello 666 m3");
  history.push(own(2, "666"), line(3), own(4, "goal"), own(5, "hello"));
  await store.lines.load();
  hear(own(4, "goal"));
  expect(shown()).toBe("666 666 m3 goal hello");
  // The host has taken the first back, unheard.
  for (const message of ["bad", "fine"]) store.addOwn(RoomMessage.fromJson(own(0, message)));
  vi.advanceTimersByTime(300);
  // The same text is looked for before the oldest waiting line is taken, so "fine" replaces "fine"
  // and "bad" stays.
  history.push(own(7, "fine"));
  await store.lines.load();
  expect(shown()).toBe("666 666 m3 goal hello bad fine");
});

test("what was taken back while the app heard nothing goes, and what the history doesn't reach stays", async () => {
  const { store, history, hear, shown } = openChat();
  hear(line(1), gift(7), line(2), line(3), gift(8), { type: 99, message: "soon" }, line(4), line(5));
  store.removeById(4);
  history.push(gift(7), line(2), gift(8), line(5), line(6));
  await store.lines.load();
  expect(shown()).toBe("m1 7 m2 8 m5 soon m6");
  hear(gift(9));
  history.push(gift(9));
  await store.lines.load();
  expect(shown()).toBe("m1 7 m2 8 m5 soon m6 9");
});

test("what is said to the user while the earlier answers are on their way stays", async () => {
  const { store } = openChat();
  // Not awaited yet, so that the mention arrives before the answer does.
  const loading = store.mentioned.load();
  store.addMention(RoomMessage.fromJson(line(2)));
  await loading;
  expect(store.mentions.map(({ id }) => id)).toEqual([1, 2]);
});

test("a lucky bag is announced once, also to who was away", async () => {
  const { store, history, hear } = openChat();
  history.push(line(1));
  await store.lines.load();
  // Only status 1 makes a line. It stands at 1.001, and the history puts it there again.
  hear(bag(1), bag(2));
  history.push(bag(1), bag(2), line(2));
  await store.lines.load();
  expect(store.lines.rows.map(({ type }) => type)).toEqual([1, 30, 1]);
});

test("a long evening leaves only the newest lines, and those that the user reads", () => {
  const { store, hear } = openChat();
  // Of 2,000 lines the newest 600 stay, 1,401 to 2,000.
  hear(...lines(1, 2_000));
  expect([store.lines.rows[0]!.id, store.lines.rows.length]).toEqual([1_401, 600]);
  store.lines.seeNewest(false);
  // Twenty rounds of 100 bring the lines up to 4,000. The 600 being read stay, and of the new ones
  // the last 300, from 3,701 on.
  for (let from = 2_001; from < 4_000; from += 100) hear(...lines(from, 100));
  const ids = store.lines.rows.map(({ id }) => id);
  expect([ids[0], ids[599], ids[600], ids.at(-1), ids.length]).toEqual([1_401, 2_000, 3_701, 4_000, 900]);
});

test("a gift takes no line from under a user who reads older ones, and none off the number of the new ones", () => {
  const { store, hear } = openChat();
  hear(...lines(1, 600));
  store.lines.seeNewest(false);
  hear(gift(1));
  expect(store.lines.rows[0]!.id).toBe(1);
  hear(...lines(601, 400));
  // The number goes on counting beyond the 300 unseen lines that are kept, and a gift neither adds
  // to it nor takes from it.
  hear(gift(1));
  expect(store.lines.unseen).toBe(400);
  store.lines.seeNewest(true);
  store.lines.seeNewest(false);
  expect(store.lines.unseen).toBe(0);
});
