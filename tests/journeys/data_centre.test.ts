/*
 * Walks through the data pages of a league and a cup: where a schedule opens, how it moves between
 * rounds and seasons, and how matches and ties lead on. Lookups go through the tab in view, so
 * that other tabs' contents don't match. Most places are compared as the distance between two
 * tops, which makes them independent of what stands above the list.
 */
import type { Locator, Page } from "playwright-core";
import { expect, test } from "vitest";
import { openApp } from "./app.ts";
import { onTop, shownTabs, tap } from "./steps.ts";

const openTab = (page: Page, name: string) => onTop(page).getByRole("tab", { name, exact: true }).tap();
/** What stands in view of the open page. */
const shown = (page: Page) => shownTabs(page).last();

const topOf = async (view: Locator) => (await view.boundingBox())!.y;

/**
 * Matches a whole text such as "2025", "25-26" or "2025-26", but not a match's line such as "05-12
 * 20:00".
 */
const seasonName = /^\d{4}$|^\d\d-\d\d$|^\d{4}-\d\d$/;

async function pickEarlierSeason(page: Page) {
  await onTop(page).getByRole("button", { name: seasonName }).filter({ visible: true }).last().tap();
  await onTop(page).getByText(seasonName).nth(1).tap();
  // The choice must have moved to the second season before it is confirmed, or the former one
  // would be taken.
  await expect.poll(() => onTop(page).getByRole("radio").nth(1).isChecked()).toBe(true);
  await tap(page, "确定");
}

test("a league's schedule opens on the current round, leads from round to round, and to a match", async () => {
  const page = await openApp("/data?tab=schedule");
  const list = shown(page);
  // Every div around the buttons matches; the last in document order is the innermost.
  const header = list.locator("div", { has: page.getByRole("button", { name: /^[上下]一轮$/ }) }).last();
  const current = Number(/第(\d+)轮/.exec((await header.textContent())!)![1]);
  // Round 1 has none before it, so the way goes to round 2 and back; from round 12 it goes to 11
  // and back.
  const isFirst = current === 1; // in some weeks of the year
  // A part of the text is enough to tell rounds apart, as "第1轮" is not contained in "第11轮".
  const round = (number: number) => list.locator("section", { hasText: `第${number}轮` });
  const gapAbove = async (number: number) => (await topOf(round(number))) - (await topOf(list));
  // While the list still glides, a tap meets what passes by.
  await tap(page, isFirst ? "下一轮" : "上一轮");
  await expect.poll(() => gapAbove(isFirst ? 2 : current - 1)).toBeCloseTo(0, 0);
  await tap(page, isFirst ? "上一轮" : "下一轮");
  await expect.poll(() => gapAbove(current)).toBeCloseTo(0, 0);

  const match = round(current)
    .getByRole("button", { name: /^\d\d-\d\d/ })
    .first();
  // Read before the tap, while the match is still in view. Its third line must then show up on the
  // page that opens.
  const text = await match.innerText();
  await match.tap();
  await expect.poll(() => onTop(page).getByText(text.split("\n")[2]!).count()).toBeGreaterThan(0);
});

test("a cup's schedule opens on what comes next, or ends with the final; its tree shows who won, and a tap on a tie its two matches", async () => {
  const page = await openApp("/data?leagueId=34");
  await onTop(page).getByText("赛事介绍").waitFor();
  await openTab(page, "赛程");
  const stages = shown(page).getByRole("button", { name: /^[上下]一轮$/ });
  const seeStageAtTop = () =>
    expect.poll(async () => (await topOf(stages.first())) - (await topOf(shown(page)))).toBeLessThan(34);
  await seeStageAtTop();
  // Turning the screen on its side and back changes the layout twice; the list must find its place
  // again.
  await page.setViewportSize({ width: 814, height: 375 });
  await page.setViewportSize({ width: 375, height: 814 });
  await seeStageAtTop();
  await pickEarlierSeason(page);
  const final = shown(page)
    .getByRole("button", { name: /^\d\d-\d\d/ })
    .last();
  // The earlier season opens at its end: the last match stands below 700 in a view 814 high, while
  // the stage's header stays at the top.
  await expect.poll(() => topOf(final)).toBeGreaterThan(700);
  await seeStageAtTop();
  await openTab(page, "积分");
  await openTab(page, "淘汰赛");
  // Fits "甲 2-1 乙" as well as a tie with a second score, "甲 2-1 0-0 乙". The seven ties are those
  // of eight teams: 4 + 2 + 1.
  const ties = shown(page).getByRole("button", { name: /^\S+ \d-\d( \d-\d)? \S+$/ });
  await expect.poll(() => ties.count()).toBe(7);
  await ties.first().tap();
  const dialog = page.getByRole("dialog", { name: "对阵详情" });
  // Each of the tie's two matches marks its home team once.
  await expect.poll(() => dialog.getByRole("button", { name: /（主）/ }).count()).toBe(2);
  await dialog
    .getByRole("button", { name: /（主）/ })
    .first()
    .tap();
  await expect.poll(() => onTop(page).getByText("亚冠精英").count()).toBeGreaterThan(0);
});
