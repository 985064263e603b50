/*
 * Opens the league filter on a small day of football matches and answers its request for hot and
 * first-level leagues by hand, so that a test decides what happens before, between and after the
 * replies. The expected strings name the picked leagues of the current tab and count the hidden
 * matches out of the day's 11. Fake timers and a silenced toast keep retries and messages under
 * control.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { slowBackend } from "../../../core/testing/fake_backend.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { Toasts } from "../../../kit/toast.ts";
import { Connectivity } from "../../../platform/connectivity.ts";
import { BasketballMatchSummaryModel, type ListedMatch, MatchSummaryModel } from "../match_models.ts";
import { matchSports } from "../match_sports.ts";
import { LeagueFilterController } from "./league_filter_controller.ts";
import type { LeagueFilterArguments } from "./open_league_filter.ts";

const [football, basketball] = matchSports;
/**
 * A league's id is its place here plus one: 英超 1, 德甲 2, 巴甲 3, 100城杯 4.
 */
const leagues = ["英超", "德甲", "巴甲", "100城杯"];

/** `count` matches of a league; the first has the given values. */
const matchesOf = (name: string, count: number, first: Partial<MatchSummaryModel> = {}): ListedMatch[] =>
  Array.from({ length: count }, (_, index) =>
    MatchSummaryModel.create({
      leagueId: leagues.indexOf(name) + 1,
      leagueName: name,
      ...(index === 0 && first),
    }),
  );

/**
 * 3 + 1 + 5 + 2 = 11 matches. The order matters: tabs list the leagues as they first appear here,
 * so leagues[0] is 德甲. One match each of 英超 and 巴甲 has a lottery number, and 巴甲's is also the only
 * one with an sfcMatchNo.
 */
const day = [
  ...matchesOf("德甲", 3),
  ...matchesOf("100城杯", 1),
  ...matchesOf("英超", 5, { jcMatchNo: "周六001" }),
  ...matchesOf("巴甲", 2, { jcMatchNo: "周六002", sfcMatchNo: "1" }),
];

/** Answers the requests for the leagues; null fails. */
let answer: (reply: { hotList: number[]; level1List: number[] } | null) => Promise<void>;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Toasts, "show").mockImplementation(() => {});
  const backend = slowBackend();
  const records = (ids: number[]) => ids.map((leagueId) => ({ leagueId }));
  // A null reply passes through unchanged, which makes the request fail.
  answer = (reply) =>
    backend.answer(
      "leagues",
      reply && { hotList: records(reply.hotList), level1List: records(reply.level1List) },
    );
});

const openFilter = (list: Omit<LeagueFilterArguments, "sportsId">, sport = football!) =>
  openController(new LeagueFilterController(sport, list));

/** What stands on the tab: the picked leagues, and how many matches would be hidden. */
function shown(controller: LeagueFilterController) {
  // Leagues that are picked but have no place on the current tab are left out.
  const picked = controller
    .leaguesOn(controller.tabs.index)
    .filter((league) => controller.isSelected(league));
  return `${picked.map(({ name }) => name).join(" ")} -${controller.hiddenCount}`;
}

const index = ({ groups }: LeagueFilterController) =>
  groups.map(({ title, leagues }) => `${title} ${leagues.map(({ name }) => name).join(" ")}`);

test("leagues stand from A to Z between the hot ones and the rest, and each can be picked", async () => {
  const filter = openFilter({ all: day });
  expect(filter.loadState).toBe("loading");
  await answer({ hotList: [1], level1List: [] });
  expect(filter.loadState).toBe("success");
  expect(index(filter)).toEqual(["热门赛事 英超", "B 巴甲", "D 德甲", "其他 100城杯"]);
  expect(shown(filter)).toBe("德甲 100城杯 英超 巴甲 -0");
  // Each group holds one league, so this unpicks all four and hides all 11 matches.
  for (const { leagues } of filter.groups) filter.toggleLeague(leagues[0]!);
  expect(shown(filter)).toBe(" -11");
});

test("each tab picks among its own leagues and answers for them alone", async () => {
  const filter = openFilter({ all: day, selected: new Set([1, 2]), type: "lotteryCustom" });
  await answer({ hotList: [], level1List: [2, 3] });
  expect(filter.kinds[filter.tabs.index]!.title).toBe("竞足");
  expect(shown(filter)).toBe("英超 -10"); // of its five matches the lottery takes one
  // 德甲 (2) is picked too, but has no lottery match and so isn't on this tab.
  expect(filter.answer).toEqual({ mode: "lotteryCustom", leagues: new Set([1]) });

  filter.invertSelection();
  // The inversion touches just the two leagues of this tab. 德甲 stays picked, as the first tab
  // shows next: 3 + 2 matches remain and 6 are hidden.
  expect(shown(filter)).toBe("巴甲 -10");
  filter.tabs.select(0);
  expect(shown(filter)).toBe("德甲 巴甲 -6");
  expect(filter.answer).toEqual({ mode: "custom", leagues: new Set([2, 3]) });

  filter.tabs.select(3);
  // This tab has 巴甲 alone. Picking all here also drops 德甲, unlike the inversion, so 11 - 2 = 9 are
  // hidden on the first tab.
  filter.selectAll();
  filter.tabs.select(0);
  expect(shown(filter)).toBe("巴甲 -9");

  await filter.selectLevelOne();
  expect(filter.isLevelOne).toBe(true);
  expect(shown(filter)).toBe("德甲 巴甲 -6");
  // One change by hand to the first-level leagues is enough to end that state.
  filter.toggleLeague(filter.leagues[0]!);
  expect(filter.isLevelOne).toBe(false);
});

test("whoever picks every league or the first level also sees those whose matches come later", async () => {
  const filter = openFilter({ all: day });
  await answer({ hotList: [], level1List: [1, 9] });
  // No set of leagues means that filterMatches lets every league through, also those that aren't
  // in the list yet.
  expect(filter.answer).toEqual({ mode: "custom" });
  await filter.selectLevelOne();
  // League 9 has no match in this list, yet it belongs to the answer, so that its later matches
  // show.
  expect(filter.answer).toEqual({ mode: "custom", leagues: new Set([1, 9]) });
  filter.tabs.select(1); // 竞足
  expect(filter.answer).toEqual({ mode: "lotteryCustom", leagues: new Set([1, 9]) });
  filter.selectAll();
  expect(filter.answer).toEqual({ mode: "lotteryCustom" });
  filter.tabs.select(3); // 十四场
  // The league is named although it is the only one of the tab: `custom` without leagues would let
  // all matches through.
  expect(filter.answer).toEqual({ mode: "custom", leagues: new Set([3]) });
});

test("without an answer about the leagues all can be picked, and 一级 asks again", async () => {
  const filter = openFilter({ all: day });
  await answer(null);
  expect(index(filter)).toEqual(["B 巴甲", "D 德甲", "Y 英超", "其他 100城杯"]);

  // Not awaited, because the promise waits for the reply that the next line gives.
  void filter.selectLevelOne();
  await answer(null);
  expect(filter.isLevelOne).toBe(false);
  expect(shown(filter)).toBe("德甲 100城杯 英超 巴甲 -0");

  void filter.selectLevelOne();
  // 德甲 is unpicked before the reply comes. The reply must not overwrite that, so just its 3
  // matches are hidden.
  filter.toggleLeague(filter.leagues[0]!);
  await answer({ hotList: [], level1List: [1] });
  expect(shown(filter)).toBe("100城杯 英超 巴甲 -3"); // the user has chosen something else meanwhile
  // The first-level leagues are known by now, so this needs no further answer.
  await filter.selectLevelOne();
  expect(shown(filter)).toBe("英超 -6");
});

test.each([
  ["does nothing yet", () => {}, "热门赛事 巴甲", "德甲 100城杯 英超 巴甲 -0"],
  ["looks for a league", (filter) => filter.keepGroups(), "B 巴甲", "德甲 100城杯 英超 巴甲 -0"],
  ["picks", (filter) => filter.toggleLeague(filter.leagues[0]!), "B 巴甲", "100城杯 英超 巴甲 -3"],
] satisfies [string, (filter: LeagueFilterController) => void, string, string][])(
  "leagues that got lost come later, and move none under the finger: the user %s",
  async (_name, act, first, picked) => {
    const filter = openFilter({ all: day });
    await answer(null);
    // After a failure the leagues are asked for again by themselves; this much time brings that
    // request about.
    await vi.advanceTimersByTimeAsync(10_000);
    act(filter);
    await answer({ hotList: [3], level1List: [1] });
    expect([index(filter)[0], shown(filter)]).toEqual([first, picked]);
    // Even where the groups were kept as they stood, the late reply is remembered for the first
    // level.
    await filter.selectLevelOne();
    expect(shown(filter)).toBe("英超 -6");
  },
);

test.each([
  ["picks the leagues", { hotList: [], level1List: [1] }, "英超 -6", []],
  ["says that it can't", null, "德甲 100城杯 英超 巴甲 -0", ["网络错误，请检查网络连接"]],
])("一级, tapped while the network comes back, %s", async (_name, reply, picked, told) => {
  const filter = openFilter({ all: day });
  await answer(null);
  void filter.selectLevelOne();
  // The return of the network asks for the leagues as well, so two requests are under way, and the
  // tap must not give up when its own fails.
  Connectivity.changes.emit(true);
  await vi.advanceTimersByTimeAsync(0);
  await answer(null); // the tap's own request is lost
  await answer(reply);
  expect(shown(filter)).toBe(picked);
  // In the first case a message after the lost request would be wrong, since the other reply still
  // picks the leagues.
  expect(vi.mocked(Toasts.show).mock.calls.map(([text]) => text)).toEqual(told);
});

test.each([
  ["football", football, " -11"],
  ["basketball", basketball, "NBA -0"],
])("a %s list that shows nothing", async (_name, sport, expected) => {
  const nba = BasketballMatchSummaryModel.create({ leagueId: 1, leagueName: "NBA" });
  const filter = openFilter({ all: sport === football ? day : [nba], selected: new Set() }, sport);
  await answer({ hotList: [], level1List: [] });
  // An empty selection hides all 11 football matches, while the basketball list starts with its
  // league picked.
  expect(shown(filter)).toBe(expected);
});

test("a list without matches has nothing to pick", async () => {
  // With no matches given, the state is "empty" even though the reply names a league.
  const filter = openFilter({});
  await answer({ hotList: [1], level1List: [1] });
  expect(filter.loadState).toBe("empty");
});
