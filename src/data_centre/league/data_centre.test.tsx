/*
 * Runs the controllers and views of the data centre against a faked backend, from the choice of
 * sport and league to schedules, standings and the play-off tree. Many cases are about timing:
 * slowBackend holds requests until answer is called, so a test sets the order in which replies
 * arrive. The others answer at once through fakeBackend. What they mostly guard is that a reload,
 * a late reply or a failure does not move the reader away from what is in view.
 */
import { act, fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { accept, fakeBackend, slowBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { openController } from "../../kit/testing/open_controller.ts";
import { openDataCentre } from "../../pages/data_pages.ts";
import { KnockoutBracketModel } from "../bracket/bracket_model.ts";
import type { ScheduleRoundModel } from "../schedule_models.ts";
import { DataCentreController } from "./data_centre_controller.ts";
import { LeagueModel } from "./league_channels.ts";
import { fetchLeagueSchedule } from "./league_data_api.ts";
import { LeagueScheduleTabView } from "./schedule/football_schedule_tab.tsx";
import { ScheduleController } from "./schedule/schedule_controller.ts";
import { seasonLabel } from "./season_label.ts";
import { BasketballStandingsController } from "./standings/basketball_standings_controller.ts";
import { BasketballStandingTabView } from "./standings/basketball_standings_tab.tsx";
import { CupStageView } from "./standings/cup_stage_view.tsx";
import { Standings } from "./standings/football_standings_tab.tsx";
import { fetchTeamRanking } from "./statistics/statistics_api.ts";

/**
 * The index matters as much as the id: 7 sits at 0 and 39 at 1, which is what the jumps below
 * expect.
 */
const leagues = [7, 39].map((leagueId) => ({ leagueId, leagueName: `联赛${leagueId}` }));

// Text such as "39" is read as a number and "abc" falls back to football. League 5 is not in the
// list, so the first one opens. For basketball the wanted league is ignored, hence index 0 in the
// last case although 39 exists.
test.each([
  [{}, 1, 0],
  [{ sportsId: "2" }, 2, 0],
  [{ sportsId: "abc", leagueId: "39" }, 1, 1],
  [{ sportsId: 1, leagueId: 5 }, 1, 0],
  [{ sportsId: 2, leagueId: 39 }, 2, 0],
])("a jump with %j opens the data centre at a sport and a league", async (jump, sport, league) => {
  fakeBackend({
    "/data/app-do/leagueChannel": () => accept(leagues),
    "/basketball/app-basketball-data-do/data_basketball": () => accept(leagues),
  });
  const controller = openController(new DataCentreController(openDataCentre.read(jump)));
  await vi.waitFor(() => expect(controller.leagueTabs.length).toBe(2));
  expect([controller.sport, controller.leagueTabs.index]).toEqual([sport, league]);
});

// Football is requested on opening and basketball after the switch, and the replies come in the
// opposite order. The lists differ in length, so one league at the end proves that the late
// football reply was dropped.
test("the sport that was selected last has the word", async () => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  const controller = openController(new DataCentreController({}));
  controller.sportTabs.select(1);
  await answer("data_basketball", leagues.slice(1));
  await answer("leagueChannel", leagues);
  expect(controller.leagues.data).toHaveLength(1);
});

test.each([
  ["2024-2025", "24-25"],
  ["2024", "2024"],
  ["", "请选择"],
])("the season %j reads %j", (season, label) => expect(seasonLabel(season)).toBe(label));

// The reply has a list where an object with rows is expected; it must read as no rows under "all"
// instead of failing the request.
test("a ranking with an empty list in place of its rows is no failure", async () => {
  fakeBackend({ "/data/app-channel-do/team": () => accept({ header: ["进球"], data: [] }) });
  const scope = { sport: MatchSportsType.football, leagueId: 7, season: "2026", seasonId: "" };
  expect((await fetchTeamRanking(scope, 1)).data).toEqual({ header: ["进球"], data: { all: [] } });
});

test("a schedule that could not be loaded says so and tries again", async () => {
  let isDown = true;
  fakeBackend({ "/data/app-do/schedule": () => (isDown ? unreachable : accept([])) });
  render(<LeagueScheduleTabView league={LeagueModel.create({ leagueId: 7 })} season="2026" />);
  // The backend is back before the click, so the load that the click starts gets an empty list and
  // the view says there is no data.
  isDown = false;
  fireEvent.click(await screen.findByText("加载失败"));
  expect(await screen.findByText("暂无数据")).toBeTruthy();
});

test("a schedule that has been loaded before its view appears shows its matches", async () => {
  fakeBackend({ "/data/app-do/schedule": () => accept([{ round: "决赛", list: [{ homeName: "红星" }] }]) });
  const tab = <LeagueScheduleTabView league={LeagueModel.create({ leagueId: 7 })} season="2026" />;
  const { unmount } = render(tab);
  await screen.findByText("红星");
  unmount();
  render(tab); // with what the first has loaded
  // getByText does not wait, so the matches have to be there in the very first render of the
  // second view.
  expect(screen.getByText("红星")).toBeTruthy();
});

// Names repeat on purpose: 附加赛 occurs twice, so a round cannot be found again by its name alone.
test("a round stays in view, and what is chosen is a round, wherever a newer schedule has them", async () => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  const schedule = openController(
    new ScheduleController(() => fetchLeagueSchedule(7, "2026"), {
      nameOf: ({ round }) => round,
      matchesOf: () => [],
      headerHeight: 30,
    }),
  );
  const rounds = (...names: string[]) => names.map((round) => ({ round }));
  const inView = () => schedule.names[schedule.selected];
  await answer("schedule", rounds("附加赛", "第1轮", "附加赛"));
  let choose: (index: number) => void = () => {};
  // The picker's promise stays open while the schedule is reloaded, and choose later settles it
  // with an index from the old list.
  const picking = schedule.pickRound(() => new Promise((resolve) => (choose = resolve)));
  schedule.goToRound(1);
  void schedule.loaded.load();
  await answer("schedule", rounds("附加赛", "资格赛", "第1轮", "附加赛"));
  // 第1轮 moved from index 1 to 2 because a round was put in before it, and the selection moved
  // along.
  expect(inView()).toBe("第1轮");
  choose(2);
  await picking;
  // Index 2 of the old list was the second 附加赛. In the new list that is index 3; index 0 has the
  // same name but is the first of the two.
  expect(schedule.selected).toBe(3);
});

test.each([
  ["is that of the matches at the top", 1950, "常规赛"],
  ["is the last one where the list can go no further", 1999.8, "总决赛"],
])("the part of a season that a schedule names %s", async (_, scrollTop, named) => {
  const parts = [
    { round: "常规赛", list: Array(40).fill({}) },
    { round: "总决赛", list: [{}] },
  ];
  fakeBackend({ "/data/app-do/schedule": () => accept(parts) });
  const nameOf = ({ round }: ScheduleRoundModel) => round;
  const matchesOf = ({ list }: ScheduleRoundModel) =>
    list.map(() => ({ matchTime: "", state: "over" as const }));
  const fetch = () => fetchLeagueSchedule(7, "2026");
  const schedule = openController(new ScheduleController(fetch, { nameOf, matchesOf, headerHeight: 0 }));
  await vi.waitFor(() => expect(schedule.names).toHaveLength(2));
  const list = document.createElement("div");
  // The furthest scrollTop is 2600 - 600 = 2000. 1950 is short of it, while 1999.8 has to pass as
  // the end although it is a fraction of a pixel away.
  const sizes = { clientHeight: 600, scrollHeight: 2_600, scrollTop };
  // Own properties cover the element's getters, as a detached div has no layout to take sizes
  // from. Given only a value, they are also read-only.
  for (const [name, value] of Object.entries(sizes)) Object.defineProperty(list, name, { value });
  schedule.scroll.attach(list);
  // Setting the sizes fires no event, so the scroll is reported by hand before the selection is
  // read.
  schedule.scroll.userScrolls.emit(1);
  expect(schedule.names[schedule.selected]).toBe(named);
});

// The selection has to follow the stage and not its index: 八强 goes from 0 to 1 when a stage is
// added, and 决赛 from 2 to 1 when that stage goes.
test("a stage of a cup stays in view when another comes before it", () => {
  const standings = (...names: string[]) => {
    const stages = names.map((name) => ({ name, road: null, matches: [], groups: [] }));
    return <Standings stages={stages} sections={[]} introduction="" />;
  };
  const view = render(standings("八强", "决赛"));
  const shown = () => screen.getByRole("tab", { selected: true }).textContent;
  view.rerender(standings("十六强", "八强", "决赛"));
  expect(shown()).toBe("八强");
  fireEvent.click(screen.getByText("决赛"));
  view.rerender(standings("八强", "决赛"));
  expect(shown()).toBe("决赛");
});

test("the tables of a basketball season show without its tree", async () => {
  // Only the tables have an answer here, so each request for the tree fails, the retry included.
  fakeBackend({
    "/basketball/app-basketball-data-do/rank": () =>
      accept({ list: [{ rankGroupList: [{ name: "东部", rankList: [{ teamName: "波士顿" }] }] }] }),
  });
  const view = render(<BasketballStandingTabView leagueId={1} seasonId="3" />);
  expect(await screen.findByText("波士顿")).toBeTruthy();
  fireEvent.click(screen.getByText("晋级图加载失败，点击重试"));
  // The tables must stay while the tree is asked for again, and the retry text has to come back
  // after the second failure.
  expect(screen.getByText("波士顿")).toBeTruthy();
  expect(await screen.findByText("晋级图加载失败，点击重试")).toBeTruthy();
  await act(async () => view.unmount());
});

test.each([
  ["stays there when the tree comes late", "附加赛", () => vi.advanceTimersByTimeAsync(15_000)],
  [
    "is led to the tree when he has asked for it",
    "季后赛",
    async () => void fireEvent.click(screen.getByText("晋级图加载失败，点击重试")),
  ],
])("who reads a part of the play-offs %s", async (_, stage, askAgain) => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  render(<BasketballStandingTabView leagueId={1} seasonId="3" />);
  await act(() => answer("rank", { list: [{ name: "附加赛", scheduleList: [{ id: 1 }] }] }));
  // A null tree leaves the retry text on the page, which the second case needs for its click.
  await act(() => answer("bracketTree", null));
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  await act(askAgain);
  // This answers a second request for the tree, which was set off by the time that passed in the
  // first case and by the click in the other.
  await act(() => answer("bracketTree", [{ vsId: 1, bracketName: "季后赛" }]));
  expect(screen.getByText("季后赛")).toBeTruthy();
  const selected = screen.getAllByRole("tab", { selected: true });
  // Tabs come in document order, so the stage is first. The other selected tab, 常规赛, is the same
  // in both cases.
  expect(selected.map(({ textContent }) => textContent)).toEqual([stage, "常规赛"]);
});

test("the matches of a series come anew with the tree", async () => {
  const schedule = vi.fn(() => accept([]));
  const data = "/basketball/app-basketball-data-do";
  fakeBackend({
    [`${data}/rank`]: () => accept({}),
    [`${data}/bracketTree`]: () => accept([]),
    [`${data}/schedule`]: schedule,
  });
  const standings = openController(new BasketballStandingsController(1, "3"));
  // The text "12" only serves to run the loop twice; two loads in a row must share one request.
  for (const _ of "12") await standings.loadSchedule();
  expect(schedule).toHaveBeenCalledTimes(1);
  // Loading the tree makes the kept schedule stale, so the next loadSchedule asks again and the
  // count goes from 1 to 2.
  await standings.bracket.load();
  await standings.loadSchedule();
  expect(schedule).toHaveBeenCalledTimes(2);
});

test("a tie that is open goes on with the tree below it", async () => {
  // The tree is drawn to the width of its element, which would be 0 without a layout.
  vi.spyOn(HTMLElement.prototype, "clientWidth", "get").mockReturnValue(375);
  const match = { homeId: 1, homeName: "红星", guestId: 2, guestName: "蓝月", status: 4, guestScore90: 0 };
  const stageAt = (homeScore90: number) => {
    // Both matches have the same home team, so the goals add up to 1+1 at first and 2+2 after the
    // update.
    const matches = [1, 2].map((matchId) => ({ ...match, matchId, homeScore90 }));
    const road = KnockoutBracketModel.fromJson({ roadVs: [{ scheduleList: matches }] });
    return <CupStageView stage={{ name: "", road, matches: [], groups: [] }} />;
  };
  renderPage();
  const tree = render(stageAt(1));
  fireEvent.click(screen.getByRole("button", { name: /红星/ }));
  const dialog = await screen.findByRole("dialog");
  expect(dialog.textContent).toContain("2 - 0");
  tree.rerender(stageAt(2));
  // The dialog element is the one found before the update, so this shows that it was refreshed in
  // place and not opened anew.
  expect(dialog.textContent).toContain("4 - 0");
  // AppRouter outlives the test, so the open dialog is cleared from it at the end.
  act(() => AppRouter.resetToMainPage());
});
