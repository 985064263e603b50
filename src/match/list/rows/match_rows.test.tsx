/*
 * Renders whole football and basketball rows and compares the text on them with one expected line
 * per state of the match. The later tests keep a row mounted, change a rule or a switch and expect
 * it to redraw, or tap its parts and watch the router. Everything goes through the real row
 * components, so a change in the header, the counts, the odds or the foot shows up here.
 */
import { act, fireEvent, render, screen } from "@testing-library/react";
import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../../../core/config/config_store.ts";
import { ShowRuleService } from "../../../core/config/show_rules.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { StorageService } from "../../../core/storage/storage_service.ts";
import { startWithEmptyPages } from "../../../core/testing/empty_pages.ts";
import { Container } from "../../../kit/container.ts";
import { MatchFollowService } from "../match_follow_service.ts";
import {
  BasketballListScoreModel,
  BasketballMatchSummaryModel,
  MatchMajorEventModel,
  MatchSummaryModel,
} from "../match_models.ts";
import { BasketballMatchRow } from "./basketball_match_row.tsx";
import { FootballMatchRow } from "./football_match_row.tsx";

// The rows look these services up while drawing, so they must be in place before. New ones for
// each test keep a switch turned on in one from showing in the next.
beforeEach(() => {
  Container.put(ShowRuleService, new ShowRuleService());
  Container.put(AppConfigStore, new AppConfigStore());
  Container.find(MatchFollowService);
});

/**
 * The given values come last and win over the defaults. What neither names is left to the model.
 */
const football = (values: Partial<MatchSummaryModel>) =>
  MatchSummaryModel.create({
    id: 7,
    leagueName: "英超",
    matchTime: "2026-03-08 19:30:00",
    homeName: "红星",
    guestName: "蓝月",
    ...values,
  });

const drawFootball = (values: Partial<MatchSummaryModel>) =>
  render(<FootballMatchRow match={football(values)} />);

/** What stands on the row, its parts apart. */
function textsOf({ container }: { container: HTMLElement }): string {
  // Text nodes are joined with a space, so "半2-0", built as one string, stays whole, while a score
  // of 2 and 1 reads "2 1". The dash between them has just an aria-label and doesn't appear.
  const walker = document.createTreeWalker(container, NodeFilter.SHOW_TEXT);
  const texts: string[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode.textContent ?? "");
  return texts.join(" ");
}

// Each case has a name, the values of the match and the text expected. In the second half the last
// 3 is the guests' yellow cards: the red count of 0 draws no badge, and corners known for one side
// are left out. In the second leg 2-0 is outvoted by the shoot-out, 2-4, so the guests win.
test.each<[string, Partial<MatchSummaryModel>, string]>([
  ["before the start", { status: "1", show: "未" }, "英超 19:30 未 红星 vs 蓝月"],
  ["postponed", { status: "11", show: "延期", dcMatchNo: "单场5" }, "英超 19:30 单场5 延期 红星 vs 蓝月"],
  [
    "in the second half",
    { status: "4", show: "67", homeScore90: 2, guestScore90: 1, homeRed: 0, guestYellow: 3, homeCorner: 4 },
    "英超 19:30 67 ′ 红星 2 1 蓝月 3",
  ],
  [
    "at half-time",
    { status: "3", show: "中场", homeScore90: 2, guestScore90: 0, homeScoreHalf: 2, guestScoreHalf: 0 },
    "英超 19:30 中场 红星 2 0 蓝月 半2-0",
  ],
  [
    "decided on penalties",
    {
      status: "7",
      show: "完",
      ...{
        homeScore90: 1,
        guestScore90: 1,
        homeScoreOt: 0,
        guestScoreOt: 0,
        homeScorePk: 4,
        guestScorePk: 3,
      },
      locationCn: "伦敦",
    },
    "英超 19:30 完 红星 1 1 蓝月 伦敦 90分钟[1-1] 120分钟[0-0] 点球[4-3] 红星胜出",
  ],
  [
    "won in a second leg that its loser wins on penalties",
    { status: "7", show: "完", homeScore90: 2, guestScore90: 0, homeScorePk: 2, guestScorePk: 4 },
    "英超 19:30 完 红星 2 0 蓝月 90分钟[2-0] 点球[2-4] 蓝月胜出",
  ],
  [
    "drawn on neutral ground",
    { status: "7", show: "完", homeScore90: 1, guestScore90: 1, neutrality: 1, locationCn: "伦敦" },
    "英超 19:30 完 红星 1 1 蓝月 中立场:伦敦 90分钟[1-1] 平局",
  ],
])("a football match %s", (_, values, texts) => {
  expect(textsOf(drawFootball(values))).toBe(texts);
});

/**
 * The away parts add up to the 110 that the cases below give as the away score: 30 + 21 + 22 + 25
 * + 12.
 */
const quarters = BasketballListScoreModel.create({
  ...{ awayOne: "30", awayTwo: "21", awayThree: "22", awayFour: "25", awayOt: "12" },
  ...{ homeOne: "28", homeTwo: "18", homeThree: "33", homeFour: "19", homeOt: "9" },
});
/**
 * With "0" the overtime counts as not played.
 */
const noOvertime = { ...quarters, awayOt: "0" };

// Scores read in pairs, away before home. Status 4 shows two quarters although the model holds
// four, and the home total, which is not given, reads "-". Put off, the row has records and
// figures at once.
test.each<[string, Partial<BasketballMatchSummaryModel>, string]>([
  ["before the start", { statusId: 1 }, "6胜4负 7胜3负"],
  ["before the start, in the lottery", { statusId: 1, jcNo: "周三301" }, "6胜4负 7胜3负 周三301"],
  ["in a quarter", { statusId: 4, appMatchScore: noOvertime }, "′ 30 28 21 18 110 - 分差 -5.5 总分 222"],
  [
    "in overtime",
    { statusId: 9, appMatchScore: quarters },
    "30 28 21 18 22 33 25 19 12 9 110 - 分差 -5.5 总分 222",
  ],
  ["put off", { statusId: 13 }, "6胜4负 7胜3负 分差 -5.5 总分 222"],
])("a basketball match %s", (_, values, texts) => {
  const match = BasketballMatchSummaryModel.create({
    awayInfoRecentRecord: "6胜4负",
    homeInfoRecentRecord: "7胜3负",
    awayScore: "110",
    matchPursueScore: "-5.5",
    matchScore: "222",
    ...values,
  });
  const row = textsOf(render(<BasketballMatchRow match={match} />));
  // The home mark is the same in every case and is taken out. The pattern also matches the wide
  // space between the two figures, so one plain space is left everywhere.
  expect(row.replace("[主]", "").replace(/\s+/g, " ").trim()).toBe(texts);
});

test("the number of plans shows while its rule is on", async () => {
  const row = drawFootball({ planCnt: 3, planCntShow: "3方案" });
  // The rule is off at first, though the match has plans; the same mounted row must show them
  // later.
  expect(screen.queryByText("3方案")).toBeNull();
  // Must be written before restore, which takes the rules from storage.
  await StorageService.write("showRuleConfig", ["show_rule_3"]);
  act(() => Container.find(ShowRuleService).restore());
  expect(textsOf(row)).toContain("3方案");
});

test("odds show before the match while they are switched on", () => {
  // The number of letters is built into the price: six letters give 1.6 and four give 1.4, which
  // tells the result from the other two markets in the expected text.
  const prices = (...letters: string[]) =>
    JSON.stringify(letters.map((i) => ({ i, o: `1.${letters.length}` })));
  // In the order readFootballOdds relies on: result, goals, handicap. The row draws the handicap
  // before the goals.
  const oddsList = [
    prices("s", "p", "f", "s", "p", "f"),
    prices("d", "x", "d", "x"),
    prices("s", "f", "s", "f"),
  ];
  const values = { status: "1", oddsList: oddsList.map((o2) => ({ c: 1, l: "2.5", o1: "", o2, p: 0 })) };
  const row = drawFootball(values);
  expect(textsOf(row)).not.toContain("2.5");
  const config = Container.find(AppConfigStore);
  config.showsOdds = true;
  // The row listens for "odds", so the notice follows the change of the switch; act lets the
  // redraw finish before the text is read.
  act(() => config.notify("odds"));
  expect(textsOf(row)).toContain("1.6 1.6 1.6 1.4 2.5 1.4 1.4 2.5 1.4");
});

test("a tap opens the match once, the star and the events leave the list open", () => {
  startWithEmptyPages();
  // Replaced, so that the taps are counted and nothing is really followed.
  const toggle = vi.spyOn(Container.find(MatchFollowService), "toggleMatchFollow").mockResolvedValue();
  const event = (name: string) => MatchMajorEventModel.create({ isHome: 1, kind: 1, time: "12", name });
  // Three events on one side are one more than the foot shows at first, so the third is hidden and
  // the foot is a button.
  drawFootball({ status: "4", show: "67", majorEventList: ["甲", "乙", "丙"].map(event) });

  for (let tap = 0; tap < 2; tap++) fireEvent.click(screen.getByRole("button", { name: "关注红星的比赛" }));
  // Two taps in a row make one call, with sport 1 and match 7.
  expect(toggle.mock.calls).toEqual([[1, 7]]);
  expect(screen.queryByText("丙")).toBeNull();
  // The foot is found by its expanded state, which the other buttons of the row don't have.
  fireEvent.click(screen.getByRole("button", { expanded: false }));
  expect(screen.getByText("丙")).toBeTruthy();
  fireEvent.click(screen.getByRole("button", { expanded: true }));
  expect(screen.queryByText("丙")).toBeNull();
  // Still the start page: neither the star nor the foot has passed its tap on to the button that
  // opens the match.
  expect(AppRouter.currentRoute).toBe("/main");

  // That button takes its name from its content, so the state text 67 finds it. The second tap
  // must not push the page again.
  for (let tap = 0; tap < 2; tap++) fireEvent.click(screen.getByRole("button", { name: /67/ }));
  expect(AppRouter.stack.routes.map(({ name }) => name)).toEqual(["/main", "/competition/competitiondetail"]);
  expect(AppRouter.stack.topPage?.arguments).toMatchObject({ id: 7, sportsId: 1 });
});
