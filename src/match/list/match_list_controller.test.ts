/*
 * Runs the controllers of the list, its sub-channel, its channel and the main page together
 * against a backend that answers only when a test says so. A test can thus change the filter, the
 * user or the day while a request is open, and see which reply counts. The fake clock drives
 * reloads, retries and the change of day. No view is drawn, so the tests read the state of the
 * list and call scrollToUnfinishedIfWanted in the view's place.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import { AppEventBus, EventBusMsgType } from "../../core/event_bus.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { AppState } from "../../platform/app_state.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { endWaits } from "../../ui/overlay/loading_overlay.tsx";
import { MatchFilterMenuType } from "./filter/filter_modes.ts";
import type { LeagueFilterArguments } from "./filter/open_league_filter.ts";
import { MatchChannelController } from "./match_channel_controller.ts";
import { channelsWith } from "./match_channels.ts";
import { MatchFollowService } from "./match_follow_service.ts";
import { MatchListController } from "./match_list_controller.ts";
import { MatchMainController, matchTab } from "./match_main_controller.ts";
import { MatchSummaryModel } from "./match_models.ts";
import { matchSports } from "./match_sports.ts";
import { MatchSubChannelController } from "./match_sub_channel_controller.ts";

const football = matchSports[0]!;

/**
 * Open requests wait in calls until answer takes them out; null as the answer makes a request
 * fail. What a test leaves open still counts in the length of calls.
 */
let calls: ReturnType<typeof slowBackend>["calls"];
let answer: ReturnType<typeof slowBackend>["answer"];

beforeEach(() => {
  // Noon leaves the default match, at 20:00, still to come, and puts midnight exactly 12 hours
  // away.
  vi.useFakeTimers({ now: new Date("2026-03-07T12:00+08:00") });
  vi.spyOn(Toasts, "show").mockImplementation(() => {});
  ({ calls, answer } = slowBackend());
  Container.find(MatchFollowService);
  openController(new MatchMainController(), MatchMainController);
});

/**
 * Unless told otherwise a match has a plan, so the "plan" filter lets it through, and counts as
 * unfinished. Tests name only the values they are about.
 */
const match = (id: number, values: Partial<MatchSummaryModel> = {}) =>
  MatchSummaryModel.create({
    id,
    leagueId: 1,
    planCnt: 1,
    status: "1",
    matchTime: "2026-03-07 20:00:00",
    ...values,
  });

/**
 * The channel decides which request the list sends: 1001 matchFocus, 1003 matchAll, 1004 matchIng,
 * 1005 matchSchedule and 1006 matchResult. Where a channel has days, the list is that of the first
 * one, whichever tab is selected.
 */
function openList(channelId: number) {
  const parent = new MatchChannelController(football);
  const channel = channelsWith([]).find(({ id }) => id === channelId)!;
  const subChannel = openController(new MatchSubChannelController(parent, channel));
  const list = openController(new MatchListController(subChannel, subChannel.days[0]));
  // There are no rows to scroll to, so the spy notes the id of the match that the list wants to go
  // to.
  const goesTo = vi.fn();
  vi.spyOn(list.scroll, "toRow").mockImplementation((id) => goesTo(id));
  /** What the user sees: the state, or the ids of the matches. */
  const shown = () => (list.loadState === "success" ? list.matches.map(({ id }) => id) : list.loadState);
  return { subChannel, list, goesTo, shown };
}

test("the newest reply is shown, and a failed reload changes nothing", async () => {
  const { list, shown } = openList(1004);
  expect(shown()).toBe("loading");
  // Opening the list has sent a request already. This second one makes the first outdated, so the
  // first answer must not end the loading.
  void list.load();
  await answer("matchIng", [match(1)]);
  expect(shown()).toBe("loading"); // overtaken
  await answer("matchIng", [match(2)]);
  expect(shown()).toEqual([2]);
  void list.load();
  await answer("matchIng", null);
  expect(shown()).toEqual([2]);
  void list.load();
  await answer("matchIng", []);
  expect(shown()).toBe("empty");
});

test("with nothing to show a failure can be tried again", async () => {
  const { list, shown } = openList(1004);
  await answer("matchIng", null);
  expect(shown()).toBe("failure");
  list.startOver();
  expect(shown()).toBe("loading");
  await answer("matchIng", [match(1)]);
  expect(shown()).toEqual([1]);
});

test("with nothing to show it tries again by itself, ever less often", async () => {
  const { shown } = openList(1004);
  await answer("matchIng", null);
  await vi.advanceTimersByTimeAsync(8_000);
  await answer("matchIng", null);
  await vi.advanceTimersByTimeAsync(8_000);
  // The first retry came within 8 s of the failure. After the second failure 8 s aren't enough,
  // but 16 s are.
  expect(calls.filter(({ path }) => path.endsWith("matchIng"))).toEqual([]);
  await vi.advanceTimersByTimeAsync(8_000);
  expect(calls.find(({ path }) => path.endsWith("matchIng"))?.isSilent).toBe(true);
  await answer("matchIng", [match(1)]);
  expect(shown()).toEqual([1]);
});

test.each([
  [1004, "matchIng"],
  [1005, "matchSchedule"],
])(
  "list %i keeps itself current while it is seen, and catches up when the user or the network comes back",
  async (id, path) => {
    const { list } = openList(id);
    await answer(path, [match(1)]);
    await vi.advanceTimersByTimeAsync(60_000);
    // A list that nobody sees sends nothing, however old its matches get; being seen makes it load
    // at once.
    expect(calls).toHaveLength(0);
    list.setSeen(true);
    expect(calls).toHaveLength(1);
    await vi.advanceTimersByTimeAsync(60_000);
    // Two more within a minute although the first is still unanswered: an open request doesn't
    // hold up the next reload.
    expect(calls).toHaveLength(3);
    Connectivity.changes.emit(true);
    expect(calls).toHaveLength(4);
    list.setSeen(false);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(calls).toHaveLength(4);
  },
);

test("a match that the user follows on another phone gets its star with the next reload", async () => {
  enterAs("7");
  const { list } = openList(1004);
  list.setSeen(true);
  // Drops the requests made by signing in and opening, so that the ids answered below can only
  // come from the reload that the clock sets off.
  calls.splice(0);
  await vi.advanceTimersByTimeAsync(30_000);
  await answer("matchFocusList", { list: [1] });
  expect(Container.find(MatchFollowService).isFollowed(1, 1)).toBe(true);
});

test("it goes to the first unfinished match when it opens, is refreshed or filtered, and stays put otherwise", async () => {
  const { subChannel, list, goesTo } = openList(1003);
  const ended = { status: "7" };
  /** Where the list has gone since the last time. The view calls the controller when it has drawn new rows. */
  const goals = () => {
    if (list.matches.length > 0) list.scrollToUnfinishedIfWanted();
    return goesTo.mock.calls.splice(0).flat();
  };
  expect(goals()).toEqual([]);
  await answer("matchAll", [match(1, ended), match(2, { status: "3" }), match(3), match(4)]);
  // Match 1 has ended, so 2 is the first unfinished one.
  expect(goals()).toEqual([2]);
  list.setSeen(true);
  void list.load();
  await answer("matchAll", [match(1, ended), match(2, { status: "3" }), match(3), match(4)]);
  expect(goals()).toEqual([]);
  MainTabEvents.tappedTwice.emit(matchTab);
  await answer("matchAll", [match(1, ended), match(2, ended), match(3), match(4)]);
  // The double tap goes at once to 2, the first unfinished match among those shown. The new reply
  // says that 2 has ended, so the list goes on to 3.
  expect(goals()).toEqual([2, 3]);
  subChannel.applyFilter({ mode: MatchFilterMenuType.all });
  expect(goals()).toEqual([3]);
  await answer("matchAll", [match(1, ended)]);
  void list.refresher.refresh();
  await answer("matchAll", [match(1, ended), match(4)]);
  await vi.advanceTimersByTimeAsync(1_000);
  expect(goals()).toEqual([4]);
});

test("who comes back to a list finds it as he left it, loaded anew without a word; another one brings the tabs back", async () => {
  const main = Container.find(MatchMainController);
  const { list, goesTo } = openList(1003);
  const other = openList(1004).list;
  await answer("matchAll", [match(1, { status: "7" }), match(2)]);
  list.scrollToUnfinishedIfWanted();
  list.setSeen(true);
  // Scrolling hides the sport tabs. The check after the return relies on this: they must still be
  // hidden then.
  list.scroll.userScrolls.emit(40);
  goesTo.mockClear();
  calls.splice(0);

  list.setSeen(false); // a match lies above it, or the app is in the background
  await vi.advanceTimersByTimeAsync(90_000);
  AppEventBus.emit(EventBusMsgType.backgroundReconnect);
  list.setSeen(true);
  await vi.advanceTimersByTimeAsync(1_000);
  // A long absence, a reconnect and the return all call for new matches, yet just one request goes
  // out, and it is silent.
  expect(calls.map(({ path, isSilent }) => [path.split("/").at(-1), isSilent])).toEqual([["matchAll", true]]);
  await answer("matchAll", [match(1, { status: "7" }), match(3)]);
  list.scrollToUnfinishedIfWanted();
  // Match 2 has gone and 3 is new, but the place of the list is the user's: no jump, and the tabs
  // stay hidden.
  expect([goesTo.mock.calls, main.sportTabsVisible]).toEqual([[], false]);

  list.setSeen(false);
  other.setSeen(true);
  // The tabs belong to the main page and not to a list. If they stayed hidden, the other list
  // would open without them though nobody has scrolled it.
  expect(main.sportTabsVisible).toBe(true);
});

// Each row holds the channel, its request, the ids on the screen, the ids left after the reload
// and where the list goes. The first and the last row lose the same matches; only the channel
// makes the difference.
test.each([
  ["opens anew when all that one saw has gone", 1003, "matchAll", [1, 2], [3, 4], [3]],
  ["stays when a match that one saw is left", 1003, "matchAll", [1, 2], [2, 3, 4], []],
  ["stays when a match above them is left", 1003, "matchAll", [2, 3], [1, 4], []],
  ["stays when no match has been on the screen yet", 1003, "matchAll", [], [3, 4], []],
  ["stays when the user has taken them out of his own", 1001, "matchFocus", [1, 2], [3, 4], []],
])("a list that has lost matches %s", async (_, channelId, path, seen, left, goals) => {
  enterAs("7");
  const { list, goesTo } = openList(channelId);
  const matches = [match(1), match(2), match(3), match(4, { matchTime: "2026-03-08 10:00:00" })];
  await answer(path, matches);
  list.scrollToUnfinishedIfWanted();
  goesTo.mockClear();
  vi.spyOn(list.scroll, "seenRows").mockReturnValue(seen);
  void list.load();
  // A failed reload keeps the four matches, so the reply after it is still compared with them and
  // not with an empty list.
  await answer(path, null);
  void list.load();
  await answer(
    path,
    matches.filter(({ id }) => left.includes(id)),
  );
  list.scrollToUnfinishedIfWanted();
  expect(goesTo.mock.calls.flat()).toEqual(goals);
});

test("football's 关注 opens at its top", async () => {
  enterAs("7");
  const { list, goesTo } = openList(1001);
  await answer("matchFocus", [match(1, { status: "7" }), match(2)]);
  list.scrollToUnfinishedIfWanted();
  // Match 1 has ended and 2 hasn't; list 1003 would go to 2 here.
  expect(goesTo).toHaveBeenCalledExactlyOnceWith(1);
});

test("a filter applies at once, to what is shown and to what is on its way", async () => {
  const { subChannel, list, shown } = openList(1003);
  await answer("matchAll", [
    match(1, { planCnt: 0 }),
    match(2),
    match(3, { leagueId: 2, jcMatchNo: "周六001" }),
  ]);
  // Match 1 has no plan and is hidden by the filter that is on from the start.
  expect([shown(), list.hiddenCount]).toEqual([[2, 3], 1]);
  list.setSeen(true);
  void list.load();
  await subChannel.applyFilterMode(MatchFilterMenuType.lottery);
  // Only match 3 has a jcMatchNo, so the lottery filter hides the other two without waiting for
  // the open requests.
  expect([shown(), list.hiddenCount]).toEqual([[3], 2]);
  await answer("matchAll", [match(1)]);
  await answer("matchAll", [match(1), match(4, { jcMatchNo: "周六002" })]);
  expect(shown()).toEqual([4]);
  subChannel.applyFilter({ mode: MatchFilterMenuType.custom, leagues: new Set([2]) });
  // Matches 1 and 4 are of league 1. A filter that lets nothing through counts as "empty", just
  // like a reply without matches.
  expect(shown()).toBe("empty");
});

test("一级 asks for its leagues once, and gives way when they don't come or the user chooses again", async () => {
  const { subChannel, shown } = openList(1003);
  await answer("matchAll", [match(1), match(2, { leagueId: 2, planCnt: 0 })]);
  const { one, plan, all } = MatchFilterMenuType;
  void subChannel.applyFilterMode(one);
  expect(subChannel.filterMode).toBe(one);
  await answer("leagues", null);
  // Without leagues the former filter comes back, and match 2, which has no plan, is hidden again.
  expect([subChannel.filterMode, shown()]).toEqual([plan, [1]]);

  void subChannel.applyFilterMode(one);
  await subChannel.applyFilterMode(all);
  // Too late to bring 一级 back, since the user has chosen all meanwhile. The leagues are kept all
  // the same, which is why the last choice of 一级 below finishes with no further answer.
  await answer("leagues", { level1List: [{ leagueId: 2 }] });
  expect([subChannel.filterMode, shown()]).toEqual([all, [1, 2]]);

  await subChannel.applyFilterMode(one);
  expect([subChannel.filterMode, shown()]).toEqual([one, [2]]);
});

test("who goes back while 一级 waits for its leagues has the former filter at once, and keeps it", async () => {
  const { subChannel, shown } = openList(1003);
  await answer("matchAll", [match(1), match(2, { leagueId: 2, planCnt: 0 })]);
  void subChannel.applyFilterMode(MatchFilterMenuType.one);
  // Gives up the wait, as going back does. The filter returns before the leagues have come, and
  // their late arrival must not switch it again.
  endWaits();
  expect(subChannel.filterMode).toBe("plan");
  await answer("leagues", { level1List: [{ leagueId: 2 }] });
  expect([subChannel.filterMode, shown()]).toEqual(["plan", [1]]);
});

test.each([
  [1003, "matchAll", "lotteryCustom"],
  [1005, "matchSchedule", undefined],
])("who comes from list %i to pick leagues finds on what he has picked himself", async (id, path, type) => {
  startWithEmptyPages();
  const { subChannel, list } = openList(id);
  // The page for picking leagues waits while matches are loading. Opened reads the top page right
  // after the call, so the loading has to be over by then.
  await answer(path, []);
  // Closes the page again after reading its arguments, so that the next call starts from the main
  // page. The inner type is the one the page was given; the outer one is what the table expects.
  const opened = () => {
    void list.pickLeagues();
    const { selected, type } = AppRouter.stack.topPage!.arguments as LeagueFilterArguments;
    AppRouter.resetToMainPage();
    return { selected, type };
  };
  await subChannel.applyFilterMode(MatchFilterMenuType.lottery);
  expect(opened().selected).toBeUndefined(); // every league is on
  subChannel.applyFilter({ mode: MatchFilterMenuType.lotteryCustom, leagues: new Set([2]) });
  expect(opened()).toEqual({ selected: new Set([2]), type });
});

test.each([
  ["are there", [match(1)]],
  ["turn out to be lost", null],
])(
  "the page for picking leagues opens once the matches %s, for who still waits for them",
  async (_, matches) => {
    startWithEmptyPages();
    const { list } = openList(1003);
    list.setSeen(true);
    void list.pickLeagues();
    void list.pickLeagues(); // a double tap
    await answer("matchAll", matches);
    // Two taps during the wait open one page, not two, and a failed load opens it as well.
    expect(AppRouter.stack.routes.map(({ name }) => name)).toEqual(["/main", "/match/filter"]);
    AppRouter.resetToMainPage();
  },
);

test("on another day the filter stays, unless it picks leagues of the day before", () => {
  const { subChannel } = openList(1005);
  subChannel.onDayChanged();
  expect(subChannel.filter.mode).toBe("plan");
  subChannel.applyFilter({ mode: MatchFilterMenuType.one, leagues: new Set([2]) });
  subChannel.onDayChanged();
  expect(subChannel.filter).toEqual({ mode: "one", leagues: new Set([2]) });
  subChannel.applyFilter({ mode: MatchFilterMenuType.custom, leagues: new Set([2]) });
  subChannel.onDayChanged(); // at midnight the same day has another place
  expect(subChannel.filter.mode).toBe("custom");
  subChannel.tabs.select(1);
  // Now another day is really on show, so the picked leagues go and the filter falls back to
  // "all". The calls before left the tab where it was, and even "custom" stayed.
  subChannel.onDayChanged();
  expect(subChannel.filter).toEqual({ mode: "all" });
});

test("the days move on over night", async () => {
  const { subChannel, list } = openList(1006);
  await answer("matchResult", []);
  subChannel.tabs.select(2);
  list.setSeen(true);
  expect(subChannel.tabs.index).toBe(2);
  subChannel.applyFilter({ mode: MatchFilterMenuType.custom, leagues: new Set([2]) });
  list.setSeen(false);
  AppState.current = "paused"; // the phone lies locked
  // Noon and 20 hours make 08:00 on 8 March. The list then shows the new today instead of the tab
  // picked the day before, and the leagues picked for that day are given up.
  await vi.advanceTimersByTimeAsync(20 * 3_600_000);
  AppState.current = "resumed";
  list.setSeen(true);
  expect(subChannel.filter.mode).toBe("all");
  expect(subChannel.days[subChannel.tabs.index]).toEqual({
    dateLabel: "03/08",
    weekLabel: "今天",
    dateId: "2026-03-08",
  });
  expect(subChannel.days.map(({ dateLabel }) => dateLabel).slice(0, 2)).toEqual(["03/02", "03/03"]);
});

// Each row is when the user leaves, when he comes back and the day he finds. Five and a half
// minutes across midnight leave the 7th in place, whereas a night away brings the 8th. In the last
// row he reads on past midnight, and the 7th isn't taken from him while he does.
test.each([
  ["2026-03-07 23:59:30", "2026-03-08 00:05:00", "2026-03-07"],
  ["2026-03-07 23:59:30", "2026-03-08 08:00:00", "2026-03-08"],
  ["2026-03-08 00:20:00", "2026-03-08 08:00:00", "2026-03-08"],
])("who reads 赛果 until %s and comes back at %s finds %s", async (leftAt, backAt, found) => {
  const { subChannel, list } = openList(1006);
  const shown = () => subChannel.days[subChannel.tabs.index]!.dateId;
  list.setSeen(true);
  await vi.advanceTimersByTimeAsync(tryParseDateTime(leftAt)!.getTime() - Date.now());
  expect(shown()).toBe("2026-03-07");
  list.setSeen(false); // a match lies above it
  AppState.current = "paused";
  vi.setSystemTime(tryParseDateTime(backAt)!); // timers stand still while the phone is locked
  AppState.current = "resumed";
  await vi.advanceTimersByTimeAsync(60_000);
  list.setSeen(true);
  expect(shown()).toBe(found);
});

test("a day that was offered before midnight is still that day", async () => {
  const { subChannel } = openList(1005);
  const { days } = subChannel;
  const shown = () => subChannel.days[subChannel.tabs.index]!.dateId;
  await vi.advanceTimersByTimeAsync(12 * 3_600_000);
  // These days were read before midnight: the fourth is 10 March, which has since moved one place
  // forward. Going by its place would show the 11th, so showDay has to look for the day itself.
  subChannel.showDay(days[3]!);
  expect(shown()).toBe("2026-03-10");
  subChannel.showDay(days[0]!); // gone
  expect(shown()).toBe("2026-03-10");
});

test("关注 belongs to the user", async () => {
  enterAs("7");
  const { shown } = openList(1001);
  expect(calls.map(({ data }) => data)).toContainEqual({ id: "7" });
  await answer("matchFocus", [match(1)]);
  expect(shown()).toEqual([1]);
  enterAs("8");
  expect(shown()).toBe("loading");
  enterAs("9");
  // Answers the request made for user 8, who has left. User 9 must not see these matches, so the
  // list goes on loading until the reply of his own request.
  await answer("matchFocus", [match(8)]);
  expect(shown()).toBe("loading");
  await answer("matchFocus", [match(9)]);
  expect(shown()).toEqual([9]);
  void Container.find(MatchFollowService).toggleMatchFollow(football.id, 10);
  await answer("matchFocusUpdate", {});
  // Nobody calls load here: the taken change makes the list ask again by itself.
  await answer("matchFocus", [match(9), match(10)]);
  expect(shown()).toEqual([9, 10]);
  enterAs("");
  await vi.advanceTimersByTimeAsync(0);
  // A visitor follows nothing, so the list is empty at once and no request is sent for him.
  expect([shown(), calls.filter(({ path }) => path.endsWith("/matchFocus"))]).toEqual(["empty", []]);
});

test("the channels of the editors are known from the last time, and go on as they are now", async () => {
  // Gives the titles in the order of the tabs, with the selected one in brackets.
  const titles = ({ channels, tabs }: MatchChannelController) =>
    channels.map(({ title }, index) => (index === tabs.index ? `[${title}]` : title)).join(" ");
  const entry = (id: number, title: string, content = title) =>
    ResourceConfigItem.create({ id, title, content });
  const first = openController(new MatchChannelController(football));
  await answer("list", null);
  expect(titles(first)).toBe("关注 [全部] 进行中 赛程 赛果");

  const second = openController(new MatchChannelController(football));
  await answer("list", [entry(1, "英超"), entry(2, "中超"), entry(3, "西甲", "")]);
  // The channels of the editors stand between 关注 and 全部, and the first of them is selected. 西甲 has
  // no content and is left out.
  expect(titles(second)).toBe("关注 [英超] 中超 全部 进行中 赛程 赛果");

  const third = openController(new MatchChannelController(football));
  // No reply has come for this controller yet; it shows what the second one was told.
  expect(titles(third)).toBe("关注 [英超] 中超 全部 进行中 赛程 赛果");
  third.tabs.select(2);
  const opened = new MatchSubChannelController(third, third.channels[2]!);
  await vi.advanceTimersByTimeAsync(1_000); // the matches come first
  await answer("list", [entry(4, "世界杯"), entry(1, "英超"), entry(2, "中超", "中超,中甲")]);
  // 世界杯 pushes 中超 from place 2 to place 3. The selection follows the channel, as the user would
  // otherwise land on 英超.
  expect(titles(third)).toBe("关注 世界杯 英超 [中超] 全部 进行中 赛程 赛果");
  // This sub-channel was opened with the former 中超. Its next request must ask for the new content,
  // though nobody has opened it anew.
  void opened.channel.load(football.lists, "");
  expect(calls.at(-1)!.data).toEqual({ id: "中超,中甲" });
});
