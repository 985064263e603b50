/*
 * Tests the demo backend from within, without a server. Most tests open it at a fixed time and
 * call its endpoints as the regular user, or its controls directly. As `ask` bypasses
 * `Backend.answer`, a refusal throws in the test instead of becoming a reply.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { booksOf } from "./books.ts";
import { createBackend } from "./demo.ts";
import { RoomMessageType } from "./room_chats.ts";
import { timeText } from "./world/days.ts";

test("what the list of controls gives as examples can be ordered", () => {
  const backend = createBackend();
  for (const [request, { use, run }] of backend.controls) {
    // The example is what stands before the first "}:", brace included. Without one, `indexOf`
    // gives -1, the slice is empty and the control gets {}.
    const example = use.slice(0, use.indexOf("}:") + 1);
    expect(() => run(JSON.parse(example || "{}")), `${request} ${example}`).not.toThrow();
  }
  backend.close();
});

const zhou = "1000001";

/** As it was on a day on which some experts had hit more than ten times in a row. */
function openDemo() {
  // Comes before the backend, whose planned timers must be fake ones and whose books count from
  // the present.
  vi.useFakeTimers({ now: new Date("2027-01-03T12:00+08:00") });
  const backend = createBackend();
  onTestFinished(() => backend.close());
  // biome-ignore lint/suspicious/noExplicitAny: each reply has its own shape
  const ask = (path: string, data: object = {}): any =>
    backend.endpoints.get(path)!(data, { userId: zhou, headers: {} });
  return { backend, ask };
}

test("an expert has hit as often in a row at home as in the ranking, and a league ranks who has written enough", () => {
  const { ask } = openDemo();
  const rank = (name: string, data: object) => ask(`/plan/app-rank-do/${name}`, { sportsId: 1, ...data });
  for (const { expertId, show1 } of rank("redRank", { red: 1 }))
    expect(ask("/user/app-user-home/userInfo", { id: expertId }).tagList).toContain(`${show1}连红`);
  const ranked: { value: string }[] = rank("leagueRank", { type: 1, typeKey: 1 });
  expect(ranked.length).toBeGreaterThan(10);
  // The number after 近 is how many plans were counted: 近12中9 gives 12.
  const counts = ranked.map(({ value }) => Number(/^近(\d+)中/.exec(value)![1]));
  expect(Math.min(...counts)).toBeGreaterThanOrEqual(5);
  expect(Math.max(...counts), "all that he has written counts").toBeGreaterThan(10);
});

test("the regular user has spent nothing before he had it, and is told of a pack while he holds it", () => {
  const { backend, ask } = openDemo();
  const { diamonds, points, orders } = booksOf(backend.users.find(zhou)!);
  // `after` is the running balance of each entry, so one below 0 would mean spending what wasn't
  // there yet.
  expect([...diamonds, ...points].filter(({ after }) => after < 0)).toEqual([]);
  const messages: { type2: number; createTime: string }[] = ask("/info/app-user-msg/list", {
    maxId: 0,
    type1: 2,
  });
  const packs = orders.filter(({ type }) => type === 2);
  // The times are compared as text; a message stamped exactly at a pack's end is already too late.
  const isHeldAt = (at: string) => packs.some(({ time, end }) => timeText(time) <= at && at < timeText(end!));
  const aboutPack = messages.filter(({ type2 }) => type2 === 201 || type2 === 202);
  // Without this, the next check would also pass on an empty list.
  expect(aboutPack.length).toBeGreaterThan(1);
  expect(aboutPack.filter(({ createTime }) => !isHeldAt(createTime))).toEqual([]);
});

test("a lucky bag is drawn when its draw is announced, though a timer may ring early", () => {
  const { backend } = openDemo();
  const say = vi.spyOn(backend.roomChats, "say");
  backend.controls.get("POST /demo/bag")!.run({ roomId: 901, seconds: 30 });
  // Moves the clock back but not the timers, so each rings with the clock 1 ms behind. The extra
  // millisecond in `Backend.after` makes up for it: 30,000 ms planned ring after 30,001, when the
  // clock shows 30,000 passed.
  vi.setSystemTime(Date.now() - 1);
  vi.advanceTimersByTime(100_000);
  const told = say.mock.calls.filter(([, { type }]) => type === RoomMessageType.luckyBag);
  expect(told.map(([, { message }]) => JSON.parse(message!).status)).toEqual([1, 2, 3]);
});

test.each([
  ["homepage_foot", 1],
  ["homepage_bas", 2],
])("what stands under %s leads to that sport", (list, sportsId) => {
  const { backend } = openDemo();
  // Entries without `href` lead nowhere and are skipped; a plain address would fail in
  // `JSON.parse`.
  for (const { href } of backend.configList(list, "http://demo"))
    if (href) expect(JSON.parse(href).arguments).toEqual({ sportsId });
});
