/*
 * Drives a front page controller against a fake backend and checks what it shows, what it asks for
 * and how it recovers. The replies are kept by path in one map, which is set up afresh before each
 * test and looked up at the moment of a call, so a test can change an answer halfway. Pages are
 * opened either with open(), which waits in real time for the first answers, or by hand under fake
 * timers where the moment of an answer matters.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { StorageService } from "../../core/storage/storage_service.ts";
import { accept, fakeBackend, slowBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { HomeFeedChannelController } from "./home_feed_channel_controller.ts";

const channel = { id: "news", rid: "homepage_news", title: "资讯", icon: "", classId: 7 };
/**
 * The settings of an entry travel as JSON text inside it, hence the second encoding.
 */
const entry = (button: string, content: object) => ({ button, content: JSON.stringify(content) });
const feed = entry("feed", { tabs: [{ type: "news" }, { type: "plan", leagueId: 9 }], pageSize: 2 });
const matches = entry("match", { leagueIds: [12, 7], show_status: [1, 3], limit: 2 });

const news = (...ids: number[]) => accept(ids.map((id) => ({ id })));
const plan = (planId: number, expertId: string) => ({ planId, expertId });
/**
 * A timer without delay runs after the promise callbacks that are already waiting. Under fake
 * timers it wouldn't fire by itself, so those tests advance the clock instead.
 */
const tick = () => new Promise((resolve) => setTimeout(resolve));
/**
 * The first tick lets the editors' list arrive and start the parts, whose endpoints are imported
 * late; the last one lets the answers of the parts in.
 */
const settle = async () => {
  await tick();
  await vi.dynamicImportSettled(); // of what the first screen can do without
  await tick();
};

let replies: Record<string, (data: never) => unknown>;
let calls: ReturnType<typeof fakeBackend>;
const open = async (items: object[]) => {
  replies["/resource/app-do/list"] = () => accept(items);
  const page = openController(new HomeFeedChannelController(channel));
  page.onDrawn();
  await settle();
  return page;
};
const asked = (path: string) => calls.filter(([called]) => called.endsWith(path)).map(([, data]) => data);

beforeEach(async () => {
  // A list kept by an earlier test would otherwise be what the page starts with.
  await StorageService.remove("resource_list_news");
  replies = {
    "/match/app-fb-do/matchCustom": () =>
      accept(["1", "2", "x", "3", "1"].map((status, index) => ({ id: index + 1, status }))),
    "/info/app-do/listByClass": () => news(105, 103, 104),
    "/plan/app-plan-do/lastPlanHot": () => accept([plan(1, "a")]),
    "/plan/app-live/roomList": () => accept([{ id: 1 }]),
  };
  // Handlers are made for the paths known at this point. A test may replace one of these replies
  // later, but a path added later has no handler.
  const paths = ["/resource/app-do/list", ...Object.keys(replies)];
  calls = fakeBackend(
    Object.fromEntries(paths.map((path) => [path, (data) => replies[path]!(data as never) as never])),
  );
});

test("the page shows the matches that the editors want, and news that go on where they ended", async () => {
  replies["/info/app-do/listByClass"] = () => news(105, 103, 0, 104); // an advert has no id
  const page = await open([matches, feed]);
  expect(asked("matchCustom")).toEqual([{ id: "12,7" }]);
  // Statuses 1 and 3 are wanted, which leaves the ids 1, 4 and 5; the limit of 2 then cuts off 5.
  // The status x is no number and drops out.
  expect(page.matches.data?.map(({ id }) => id)).toEqual([1, 4]);
  replies["/info/app-do/listByClass"] = () => news();
  await page.refresher.loadMore();
  // The second request goes on from 103, the smallest id of the first page, and not from 104,
  // which came last.
  expect(asked("listByClass")).toEqual([
    { classId: 7, preMinId: null, pageSize: 2 },
    { classId: 7, preMinId: 103, pageSize: 2 },
  ]);
  expect(page.refresher.footer).toBe("noMore");
  page.selectFeedTab("plan");
  // The news are at their end but the plans aren't, so the footer changes with the tab.
  expect(page.refresher.footer).toBe("idle");
});

test("a pull without network keeps everything", async () => {
  const page = await open([matches, feed]);
  for (const path of Object.keys(replies)) replies[path] = () => unreachable;
  await page.refresher.refresh();
  expect([page.matches.data?.length, page.news.rows.length, page.feedTabs]).toEqual([2, 3, ["news", "plan"]]);
});

test("a list without anything in it has no tab; when none has come, the page says so", async () => {
  replies["/info/app-do/listByClass"] = () => news();
  const page = await open([feed]);
  // The chosen tab is still news; as an empty list gives no tab, the first one left is shown.
  expect([page.feedTabs, page.feedTab]).toEqual([["plan"], "plan"]);

  replies["/info/app-do/listByClass"] = () => unreachable;
  replies["/plan/app-plan-do/lastPlanHot"] = () => unreachable;
  const lost = await open([feed]);
  expect([lost.feedTab, lost.news.state]).toEqual(["news", "failure"]);
  expect((await open([matches])).feedTab).toBeUndefined();
});

test.each([
  ["right after the plans are what the page opens with", true, 300, "news"],
  ["while the plans are read leave them where they are", true, 5_000, "plan"],
  ["before anybody has come to the plans take their place", false, 5_000, "news"],
])("news that got lost and come %s", async (_, isFeedSeen, laterMs, shown) => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  const page = openController(new HomeFeedChannelController(channel));
  page.onDrawn();
  page.setFeedSeen(isFeedSeen);
  await answer("list", [feed]);
  await vi.dynamicImportSettled();
  for (const list of ["listByClass", "lastPlanHot"]) await answer(list, null);
  // Both lists are lost by now. Going on makes them ask again, and the plans are let in first.
  Connectivity.goOn();
  await answer("lastPlanHot", [plan(1, "a")]);
  expect(page.feedTab).toBe("plan");
  // After 300 ms the choice is still news, so the page returns to them; after 5,000 ms the plans
  // have become the choice, provided that the feed was seen.
  await vi.advanceTimersByTimeAsync(laterMs);
  await answer("listByClass", [{ id: 1 }]);
  expect([page.feedTabs, page.feedTab]).toEqual([["news", "plan"], shown]);
});

test("a page on which nothing has come says so", async () => {
  expect((await open([])).state).toBe("empty");
  replies["/info/app-do/listByClass"] = () => news();
  replies["/plan/app-plan-do/lastPlanHot"] = () => accept([]);
  replies["/match/app-fb-do/matchCustom"] = () => accept([]);
  expect((await open([matches, feed])).state).toBe("empty");
  // A banner needs no request of its own, so it fills the page even without a match.
  expect((await open([matches, { button: "banner", imgUrl: "/a.png" }])).state).toBe("success");
  replies["/match/app-fb-do/matchCustom"] = () => unreachable;
  expect((await open([matches, feed])).state).toBe("failure");
});

test("matches that got lost come as soon as the backend is back", async () => {
  vi.useFakeTimers();
  const reply = replies["/match/app-fb-do/matchCustom"]!;
  replies["/match/app-fb-do/matchCustom"] = () => unreachable;
  replies["/resource/app-do/list"] = () => accept([matches]);
  // Nothing calls onDrawn here: the matches load without it.
  const page = openController(new HomeFeedChannelController(channel));
  await vi.advanceTimersByTimeAsync(0);
  expect(page.state).toBe("failure");
  replies["/match/app-fb-do/matchCustom"] = reply;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(page.state).toBe("success");
});

test("what the editors have taken off the page isn't asked for any more", async () => {
  const page = await open([entry("live", { limit: 2 }), matches]);
  expect(page.liveRooms.state).toBe("success");
  replies["/resource/app-do/list"] = () => accept([feed]);
  await page.items.load();
  // Reloading the parts directly still sends nothing, as their entries are gone from the layout;
  // the counts stay at the one request of the opening.
  await Promise.all([page.liveRooms.reload(), page.matches.reload()]);
  expect([asked("roomList").length, asked("matchCustom").length]).toEqual([1, 1]);
});

test("plans are loaded on until there is another card", async () => {
  const pages = [[plan(1, "a")], [plan(2, "a")], [plan(3, "a"), plan(4, "b")]];
  replies["/plan/app-plan-do/lastPlanHot"] = ({ page }: { page: number }) => accept(pages[page - 1] ?? []);
  const page = await open([entry("feed", { tabs: [{ type: "plan", searchType: 3 }], defaultTab: "plan" })]);
  // One call reads two pages: page 2 has another plan of expert a and adds no card, so page 3 is
  // read as well and brings b.
  await page.refresher.loadMore();
  expect(page.plans.cards.map(({ expertId, morePlan }) => [expertId, morePlan.length])).toEqual([
    ["a", 2],
    ["b", 0],
  ]);
  expect(asked("lastPlanHot")[0]).toEqual({ data: { searchType: 3, sportsId: 1 }, page: 1, pageSize: 20 });
});
