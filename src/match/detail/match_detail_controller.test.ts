/*
 * Drives the controller of a match page against a backend that answers only when told to, on a
 * clock that stands still until it is moved. Each test opens a page, answers its requests by path
 * and reads the public state. The order of the answers matters: it stands for slow, failed and
 * late replies. Covered are the tabs, the count-down, the rooms, the ways to watch and the title.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { MatchHeadModel } from "../../live/room/match_head.ts";
import type { MatchArguments } from "../../pages/match_pages.ts";
import { MatchFollowService } from "../list/match_follow_service.ts";
import { MatchSummaryModel } from "../list/match_models.ts";
import { MatchDetailController } from "./match_detail_controller.ts";

let { calls, answer } = slowBackend();

beforeEach(() => {
  // Ten seconds before the `matchTime` that `head` gives, so a match still to come begins its
  // count-down at 00:00:10.
  vi.useFakeTimers({ now: new Date("2026-03-07T12:00:00+08:00") });
  ({ calls, answer } = slowBackend());
  // Opening a page looks this service up in the container to load the followed matches, so it has
  // to be there first.
  Container.put(MatchFollowService, new MatchFollowService());
});

const open = (values: Partial<MatchArguments> = {}) =>
  openController(new MatchDetailController({ id: 5, sportsId: 1, ...values }));

const head = (status: number, tabs: object = {}) =>
  MatchHeadModel.fromJson({
    baseInfo: { id: 5, status, matchTime: "2026-03-07 12:00:10", dhUrl: "/animation" },
    statusId: status,
    live: true,
    data: true,
    ...tabs,
  });

const tabsOf = ({ tabs, tabController }: MatchDetailController) =>
  tabs.map(({ title }, index) => (index === tabController.index ? `[${title}]` : title)).join(" ");

test("the tabs are those that the head grants, in their order", async () => {
  const all = { lineup: true, injure: true, plan: true, planCnt: 3, ai: true, info: true };
  const football = open();
  // The two sports ask for their head under different paths: football under `info`, basketball
  // under `head`.
  await answer("info", head(2, all));
  expect(tabsOf(football)).toBe("[直播] 阵容 伤禁 方案 模型 数据 情报");
  const basketball = open({ sportsId: 2 });
  await answer("head", head(2, { ...all, planCnt: 0 }));
  expect(tabsOf(basketball)).toBe("[直播] 统计 伤禁 模型 情报");
});

// A `channelId` goes before everything else; without one a match to come opens on its data. An id
// that no tab has is not found, and the index of -1 is raised to 0, the first tab.
test.each([
  ["a match to come on its data", 1, undefined, "直播 [数据]"],
  ["a running one on the first tab", 2, undefined, "[直播] 数据"],
  ["each on the tab that was asked for", 2, 104, "直播 [数据]"],
  ["or on the first if there is no such tab", 1, 106, "[直播] 数据"],
])("a page opens %s", async (_, status, channelId, tabs) => {
  const match = open({ channelId });
  await answer("info", head(status));
  expect(tabsOf(match)).toBe(tabs);
});

test("a first load that failed is made good by any later one, and a failed reload changes nothing", async () => {
  const match = open();
  await answer("info", null);
  expect(match.loadState).toBe("failure");
  // A refresh normally leaves the tabs alone, but no head has been shown yet, so `needsTabs` is
  // still set and this one brings them.
  void match.load({ refreshOnly: true });
  await answer("info", head(2));
  expect([match.loadState, tabsOf(match)]).toEqual(["success", "[直播] 数据"]);
  void match.load({ refreshOnly: true });
  // After a success a failed load only counts up `failures`; the last head stays.
  await answer("info", null);
  expect([match.loadState, match.facts?.stateText]).toEqual(["success", "上半场"]);
});

test("a count-down ends with new tabs; the chosen one stays chosen", async () => {
  const match = open();
  await answer("info", head(1));
  const ends = vi.fn();
  const listening = match.countdownEnds.on(ends);
  expect(match.countdownText).toBe("00:00:10");
  // The tenth tick finds nothing left to count. It stops the timer, emits `countdownEnds` and
  // starts a full load, whose answer may replace the tabs.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(ends).toHaveBeenCalledOnce();
  await answer("info", head(2, { lineup: true }));
  // The choice is kept by id, not by place: the data tab moves from index 1 to 2.
  expect(tabsOf(match)).toBe("直播 阵容 [数据]");
  expect(match.countdownText).toBe("00:00:00");
  listening.dispose();
});

test("the tabs that a match gets with its start come however late the whistle is", async () => {
  const match = open();
  await answer("info", head(1));
  await vi.advanceTimersByTimeAsync(10_000);
  // The count-down is over, yet the reply still says 1, so the tabs remain those of a match ahead.
  // That is remembered, and lets a mere refresh replace them once the status is 2.
  await answer("info", head(1));
  void match.load({ refreshOnly: true });
  await answer("info", head(2, { lineup: true }));
  expect(tabsOf(match)).toBe("直播 阵容 [数据]");
});

test("a match that is called off counts down no longer", async () => {
  const match = open();
  await answer("info", head(1));
  void match.load({ refreshOnly: true });
  await answer("info", head(11));
  expect(match.countdownText).toBe("00:00:00");
  expect(vi.getTimerCount()).toBe(0);
});

test("what the list knows stands there at once, and a link can't break it", () => {
  // The constructor makes a head of the row, so the facts are there before any answer.
  const row = MatchSummaryModel.create({ id: 5, homeName: "皇马", status: "2", homeScore90: 1 });
  expect(open({ row }).facts?.sides[0]).toMatchObject({ name: "皇马", score: "1" });
  expect(open({ row: { homeName: 7 } }).facts).toBeNull();
  const quarters = { awayOne: "23", awayTwo: "23", homeOne: "27", homeTwo: "27" };
  // The home team has 27 + 27 = 54 and the away team 23 + 23 = 46, written with the away team
  // first. Statuses 5 and 10 show it, 4 and 13 don't.
  const halfScoreAt = (statusId: number) =>
    open({ sportsId: 2, row: { id: 5, statusId, appMatchScore: quarters } }).facts?.halfScore;
  expect([4, 5, 10, 13].map(halfScoreAt)).toEqual(["", "(46 - 54)", "(46 - 54)", ""]);
});

test("the way to the live room comes and goes with the room", async () => {
  const match = open();
  // The first room has the right match id but the other sport, so it is passed over; of the two
  // that fit, the earlier one leads.
  const rooms = [
    { liveId: 1, matchId: 5, sportsId: 2 },
    { liveId: 2, matchId: 5, sportsId: 1 },
    { liveId: 3, matchId: 5, sportsId: 1 },
  ];
  await answer("roomList", rooms);
  expect(match.liveId).toBe(2);
  void match.load();
  // A failed load keeps the rooms that are known; only an answer without any takes the way to them
  // away.
  await answer("roomList", null);
  expect(match.liveId).toBe(2);
  void match.load();
  await answer("roomList", []);
  expect(match.liveId).toBe(0);
});

test("the ways to watch say why they lead nowhere", async () => {
  const say = vi.spyOn(Toasts, "show").mockImplementation(() => {});
  const match = open();
  const answerNewest = async (path: string, data: unknown) => {
    // Each refresh asks for the videos and rooms again, so older requests pile up. All before the
    // newest one for this path are dropped, so that the answer reaches that one.
    calls.splice(
      0,
      calls.findLastIndex((call) => call.path.endsWith(`/${path}`)),
    );
    await answer(path, data);
  };
  const tapVideoIn = async (status: number) => {
    void match.load({ refreshOnly: true });
    // The head must be answered before the tap, as the player judges by the facts it finds at that
    // moment.
    await answerNewest("info", head(status));
    void match.openVideoPlayer();
  };
  const reasons = { 1: "比赛未开始", 8: "比赛未开始", 7: "比赛已结束" };
  for (const [status, reason] of Object.entries(reasons)) {
    await tapVideoIn(Number(status));
    expect(say.mock.lastCall?.[0]).toBe(reason);
  }
  await tapVideoIn(2);
  await answerNewest("list", null);
  expect(say.mock.lastCall?.[0]).toBe("加载失败");
  await tapVideoIn(2);
  await answerNewest("list", []);
  expect([say.mock.lastCall?.[0], match.headerMode]).toEqual(["暂无视频源", "score"]);
  match.openAnimation();
  expect(match.headerMode).toBe("animation");
});

test("the title changes once on the way up and a little later on the way back", () => {
  const match = open();
  // The title gives way at 165 and comes back only below 160. So 161 and 160 still show the score,
  // while 164 shows whichever stood there before.
  const titles = [164, 165, 161, 160, 159, 164].map((gone) => {
    match.onHeadScrolled(gone);
    return match.showLeagueTitle ? "league" : "score";
  });
  expect(titles).toEqual(["league", "score", "score", "score", "league", "league"]);
});
