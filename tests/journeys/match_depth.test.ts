/*
 * Looks into the tabs of a finished match: wide tables, filters and line-ups. `findMatch` searches
 * the demo backend for a match whose data suits the tests, and `openTabOfMatch` opens its page at
 * the wanted tab. The tests then work within that tab, by finger or by its buttons.
 */
import { format, subDays } from "date-fns";
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { ChinaDate } from "../../src/core/date_time.ts";
import { askBackend, demo, openApp } from "./app.ts";
import { onTop, shownTabs } from "./steps.ts";
import { fingerOn } from "./touch.ts";

beforeEach(() => demo("reset"));

/** A match that is over, of two teams that have met on both grounds before. */
async function findMatch(): Promise<number> {
  const day = format(subDays(new ChinaDate(), 2), "yyyy-MM-dd"); // yesterday's may still be in play
  const rows = await askBackend<{ id: number; lineup: number }[]>("/match/app-fb-do/matchResult", {
    id: day,
  });
  // The matches are asked about one after the other, and the first that fits ends the search.
  for (const { id } of rows.filter(({ lineup }) => lineup === 1)) {
    type Form = { vsList: { homeId: number }[] };
    const { vsList } = await askBackend<Form>("/match/app-match-do/analyseData", id);
    // Home ids such as 7, 9, 7 make a set of two, so each team has been the host. With a single id
    // the filter 同主客 might have nothing to take away.
    if (new Set(vsList.map(({ homeId }) => homeId)).size === 2) return id;
  }
  // Failing here names the day, rather than leaving a test to break on a page without the data it
  // needs.
  throw new Error(`No such match on ${day}`);
}

async function openTabOfMatch(tab: string): Promise<Page> {
  const page = await openApp(`/competition/competitiondetail?id=${await findMatch()}`);
  await onTop(page).getByRole("tab", { name: tab, exact: true }).tap();
  return page;
}

const isSelected = (page: Page, tab: string) =>
  onTop(page).getByRole("tab", { name: tab, exact: true }).getAttribute("aria-selected");

test("a wide table moves under the finger, and its tab stays", async () => {
  const page = await openTabOfMatch("数据");
  const table = onTop(page).getByRole("table").filter({ hasText: "红牌" }).first();
  await table.scrollIntoViewIfNeeded();
  const left = () => table.evaluate(({ parentElement }) => parentElement!.scrollLeft);
  const finger = await fingerOn(page);
  const { y } = (await table.boundingBox())!;
  // One swipe may already bring the table to its end. The further ones make sure that a swipe
  // there isn't taken for a change of tab.
  for (let swipe = 0; swipe < 3; swipe++) {
    await finger.drag({ from: [320, y + 60], to: [60, y + 60] });
    await expect.poll(left).toBeGreaterThan(150);
  }
  expect(await isSelected(page, "数据")).toBe("true");
});

test("filters answer without a request", async () => {
  const page = await openTabOfMatch("数据");
  const section = onTop(page).locator("section").filter({ hasText: "两队交锋" }).first();
  const rows = section.locator("tbody tr");
  await rows.first().waitFor();
  // The full count is taken once rows are there and before the network goes, as the measure for
  // both taps: fewer rows with the filter, the same number without it.
  const all = await rows.count();
  // Without a network, the filter can work only with the rows the page already holds.
  await page.context().setOffline(true);
  await section.getByRole("button", { name: "同主客" }).tap();
  await expect.poll(() => rows.count()).toBeLessThan(all);
  await section.getByRole("button", { name: "同主客" }).tap();
  await expect.poll(() => rows.count()).toBe(all);
});

test("the line-up of the last match is one tap away", async () => {
  const page = await openTabOfMatch("阵容");
  const tab = shownTabs(page);
  const coach = tab.getByText("主队教练");
  await coach.waitFor();
  const changes = tab.getByRole("img", { name: "下场" });
  // The legend explains the sign with one image of its own, so a count of 1 means that no player
  // carries it.
  const legendAlone = 1;
  await expect.poll(() => changes.count()).toBeGreaterThan(legendAlone);
  await tab.getByRole("tab", { name: "上场" }).tap();
  await expect.poll(() => changes.count()).toBe(legendAlone);
  // The coach has to be there still after the switch to 上场.
  await coach.waitFor();
});
