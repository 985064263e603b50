/*
 * Tests how the list of matches is narrowed down: by picked leagues, by the letters beside them
 * and by 一级. Before each test the app is opened at 比赛 and kept in `page`, which the helpers share.
 * The result is judged by `leagues`, which reads the names of the leagues from the rows on the
 * screen, and `expectLeagues` repeats that until it fits.
 */
import type { Locator, Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { askBackend, openApp } from "./app.ts";
import { fingerOn } from "./touch.ts";

let page: Page;

beforeEach(async () => {
  page = await openApp();
  await page.getByRole("button", { name: "比赛", exact: true }).click();
});

/** Shows a channel and gives its part of the page: the others stay alive beside it. */
async function openChannel(name: string): Promise<Locator> {
  await page.getByRole("tab", { name, exact: true }).click();
  return page.getByRole("tabpanel", { name, exact: true });
}

/** The leagues of the list that is shown; those beside it are inert. */
const leagues = () =>
  page.locator("[data-match]").evaluateAll((rows) => {
    // Other channels remain in the document, so without this their rows would be counted too.
    const shown = rows.filter((row) => !row.closest("[inert]"));
    // A row's text begins with the league, followed by the time: "德甲19:30" and whatever comes
    // after gives "德甲". The set leaves one of each.
    return [...new Set(shown.map((row) => row.textContent!.split(/\d\d:\d\d/)[0]!))];
  });
const expectLeagues = () => expect.poll(leagues);

test("the picked leagues are shown once they are confirmed, until the user resets the list", async () => {
  const channel = await openChannel("全部");
  const openFilter = () => page.getByRole("button", { name: "赛事筛选" }).click();
  const filter = page.locator("[data-route='/match/filter'][data-state=top]");
  const press = (name: string) => filter.getByRole("button", { name, exact: true }).click();
  await expectLeagues().not.toHaveLength(0);

  await openFilter();
  await press("全选");
  await filter.getByText("隐藏0场").waitFor();
  // Inverting a full choice leaves nothing picked, so the one tap that follows picks a single
  // league.
  await press("反选");
  const league = filter.getByRole("button", { name: /\d+场$/ }).last();
  const name = (await league.textContent())!.replace(/\d+场$/, "");
  await league.click();
  // Read before confirming, as the list has to repeat it: "隐藏35场" here becomes "筛选隐藏35场比赛" there.
  const hidden = await filter.getByText(/^隐藏/).textContent();
  await press("确认");
  await expectLeagues().toEqual([name]);
  await channel.getByText(`筛选${hidden}比赛`).waitFor();

  // This choice is left by going back, without 确认, so it mustn't take effect.
  await openFilter();
  await press("全选");
  await page.goBack();
  // A poll would pass at once, as the old list is still right; the pause gives a wrong change time
  // to show.
  await page.waitForTimeout(500);
  expect(await leagues()).toEqual([name]);

  await channel.getByRole("button", { name: "恢复默认比赛" }).click();
  await expectLeagues().not.toEqual([name]);
  await expect.poll(() => channel.getByText(/^筛选隐藏/).count()).toBe(0);
});

test("a finger on the letters moves the leagues to the one below it", async () => {
  await openChannel("全部");
  await page.getByRole("button", { name: "赛事筛选" }).click();
  const filter = page.locator("[data-route='/match/filter'][data-state=top]");
  const title = filter.getByRole("heading", { name: "D", exact: true });
  await title.waitFor();
  await expect.poll(async () => (await filter.boundingBox())?.x).toBe(0); // the page has slid in
  // "D" stands both as a heading in the list and among the letters, and the last one in the
  // document is the letter.
  const places = [filter.getByText("#", { exact: true }), filter.getByText("D", { exact: true }).last()];
  const [from, to] = await Promise.all(
    places.map(async (place) => {
      const { x, y, width, height } = (await place.boundingBox())!;
      return [x + width / 2, y + height / 2] as [number, number];
    }),
  );
  // Before the drag the first heading stands at the top of the list, so its place is where "D" has
  // to arrive, to within half a pixel.
  const list = (await filter.getByRole("heading", { level: 2 }).first().boundingBox())!;
  await (await fingerOn(page)).drag({ from: from!, to: to! });
  await expect.poll(async () => (await title.boundingBox())!.y).toBeCloseTo(list.y, 0);
});

test("一级 holds for every day", async () => {
  type Leagues = { level1List: { leagueName: string }[] };
  const { level1List } = await askBackend<Leagues>("/data/app-do/leagues");
  const level1 = level1List.map(({ leagueName }) => leagueName);

  const channel = await openChannel("赛程");
  const day = (index: number) => channel.getByRole("tab").nth(index);
  await day(1).click();
  await channel.getByRole("button", { name: "筛选：方案" }).click();
  await channel.getByRole("button", { name: "一级" }).click();
  // The filter was set once, on day 1. The other days have to follow it without being told.
  for (const index of [1, 2, 3]) {
    await day(index).click();
    // An empty list would pass the next check without proving anything, so there must be rows
    // first.
    await expectLeagues().not.toHaveLength(0);
    await expect.poll(async () => (await leagues()).filter((name) => !level1.includes(name))).toEqual([]);
    await channel.getByRole("button", { name: "筛选：一级" }).waitFor();
  }
});
