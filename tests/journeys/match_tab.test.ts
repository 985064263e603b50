/*
 * Walks through the match lists on a screen 375 points wide against the demo backend: where a list
 * opens, when it reloads, how it keeps its place, and what stars, days and failures do to it. The
 * tests read the screen through `rows`, which gives id, text and upper edge of the matches in
 * view, and `expectFocus` builds on that. Two clocks are at work: `demo("clock")` moves the
 * backend's time and `page.clock` the page's timers, so a test moves the first and then the second
 * to see a reload bring news. The backend keeps its state between tests, hence the reset before
 * each.
 */
import type { Page } from "playwright-core";
import { afterAll, beforeEach, expect, test } from "vitest";
import { demo, openApp, skipToHour } from "./app.ts";
import { passLogin, see, tap } from "./steps.ts";
import { fingerOn } from "./touch.ts";

/**
 * Set anew before each test. The calendar test gives it to the page's clock, so that page and
 * backend agree on the time.
 */
let noon: number;

/** At noon some matches are over, some in play and some to come. */
beforeEach(async () => {
  // The order counts: the crowd is made for a backend that is already reset and stands at noon.
  await demo("reset");
  noon = await skipToHour(12);
  await demo("crowd", { count: 300 });
});

afterAll(() => demo("reset"));

/** The matches that the user sees, from top to bottom. */
const rows = (page: Page) =>
  page.locator("article:not([inert] *)").evaluateAll((all) =>
    all
      .map((row) => ({
        id: row.dataset.match!,
        text: row.textContent ?? "",
        box: row.getBoundingClientRect(),
      }))
      .filter(({ box }) => box.left >= 0 && box.right <= 375 && box.top > 60 && box.bottom < 760)
      .map(({ id, text, box }) => ({ id, text, top: Math.round(box.top) })),
  );

/**
 * Looks at the whole text of the row. A match that was called off lacks the mark and so counts as
 * not over.
 */
const isOver = ({ text }: { text: string }) => text.includes("完");

const openTab = (page: Page, name: string) => page.getByRole("tab", { name }).tap();

/** Opens the match tab from the main page. */
const tapMatches = (page: Page) => page.getByRole("button", { name: "比赛", exact: true }).tap();

/**
 * The tests expect 0 while the header is away and 44 when it is fully out.
 */
const headerHeight = async (page: Page) => (await page.locator("header[data-shown]").boundingBox())!.height;

/** The first match that is not over stands 200 points below the upper edge of the screen. */
const expectFocus = (page: Page) =>
  expect.poll(async () => (await rows(page)).find((row) => !isOver(row))?.top).toBe(200);

test("a list opens at what is going on, keeps itself current and comes back at a double tap and over night", async () => {
  const page = await openApp();
  // From here on the page's timers can be moved by hand; without a jump they go on at the usual
  // pace.
  await page.clock.install();
  await tapMatches(page);
  await openTab(page, "全部");
  await expectFocus(page);

  // After `expectFocus` this is the match at 200 points. Its id and text are kept to tell later
  // whether it has changed or gone.
  const [running] = (await rows(page)).filter((row) => !isOver(row));
  const text = () => page.locator(`[data-match="${running!.id}"]`).last().textContent();
  // The backend gets three minutes ahead first. The jump of 30 seconds then makes the page's next
  // reload due, which finds a changed text.
  await demo("clock", { minutes: 3 });
  await page.clock.fastForward(30_000);
  await expect.poll(text).not.toBe(running!.text);

  const finger = await fingerOn(page);
  // Up to four times 530 points, enough to take the running match out of the range that `rows`
  // looks at.
  for (let swipe = 0; swipe < 4; swipe++) await finger.drag({ from: [180, 650], to: [180, 120] });
  await expect.poll(async () => (await rows(page)).some(({ id }) => id === running!.id)).toBe(false);
  // On a busy machine two clicks from here may come too far apart.
  await page.getByRole("button", { name: "比赛", exact: true }).evaluate((tab: HTMLElement) => {
    // Both clicks fall into one call inside the page, so no round trip to the browser can come
    // between them.
    tab.click();
    tab.click();
  });
  await expectFocus(page);

  await finger.drag({ from: [180, 600], to: [180, 300], rests: true });
  // From 12:03 it goes to 08:03 on the next day, so the list has to drop yesterday's match and
  // find its place anew.
  await demo("clock", { minutes: 20 * 60 }); // the rows that one saw go with their day
  await page.clock.fastForward(30_000);
  await expect.poll(async () => (await rows(page)).some(({ id }) => id === running!.id)).toBe(false);
  await expectFocus(page);
});

test("the place under the finger stays while the list reloads", async () => {
  const page = await openApp();
  await page.clock.install();
  await tapMatches(page);
  await openTab(page, "全部");
  await expectFocus(page);
  const finger = await fingerOn(page);
  // The finger stays down until `lift` at the end, so the reload happens in the middle of a touch.
  await finger.drag({ from: [180, 600], to: [180, 200], holds: true });
  // Positions are measured after the header has gone, or its folding would count as a move of the
  // rows.
  await expect.poll(() => headerHeight(page)).toBe(0);
  const before = await rows(page);
  // Unlike `rows` this takes in a row that is cut off at the top, whose upper edge may be
  // negative. Id and edge go into one string, so another row and a shifted one both show as a
  // difference.
  const topRow = () =>
    page.locator("article").evaluateAll((all) =>
      all
        .map((row) => ({ id: row.dataset.match, box: row.getBoundingClientRect() }))
        .filter(({ box }) => box.left >= 0 && box.right <= 375 && box.bottom > 50)
        .map(({ id, box }) => `${id} at ${Math.round(box.top)}`)
        .at(0),
    );
  const held = await topRow();
  await demo("clock", { minutes: 20 }); // events come to the rows above, which grow
  // Listens before the clock jumps; a quick response could otherwise come before anybody waits for
  // it.
  const reload = page.waitForResponse((response) => response.url().endsWith("/matchAll"));
  await page.clock.fastForward(30_000);
  await reload;
  // Changed texts prove that the new data is on the screen. Comparing the place earlier would pass
  // without having tested anything.
  await expect
    .poll(async () => (await rows(page)).map(({ text }) => text))
    .not.toEqual(before.map(({ text }) => text));
  await page.waitForTimeout(500); // a header that came back would move it
  expect(await topRow()).toBe(held);
  await finger.lift();
});

test("a match leads back to the list where one has left it", async () => {
  const page = await openApp("/match");
  await expectFocus(page);
  const finger = await fingerOn(page);
  await finger.drag({ from: [180, 600], to: [180, 200], rests: true });
  await expect.poll(() => headerHeight(page)).toBe(0);
  const places = async () => (await rows(page)).map(({ id, top }) => `${id} ${top}`);
  // The third match in view is tapped, so at least three have to be there. The id is the part
  // before the space.
  const before = await places();
  await page
    .locator(`[data-match="${before[2]!.split(" ")[0]}"]`)
    .last()
    .tap({ position: { x: 180, y: 40 } });
  // A covered page needn't be visible, which `waitFor` would ask for by default; being in the
  // document is enough.
  await page.locator("[data-route='/main'][data-state=covered]").waitFor({ state: "attached" });
  await page.goBack();
  await page.locator("[data-route='/main'][data-state=top]").waitFor();
  await page.waitForTimeout(500); // a header that came back would move them
  expect(await places()).toEqual(before);
});

test("only the list that the user sees is loaded again", async () => {
  const page = await openApp();
  await page.clock.install();
  await tapMatches(page);
  // Visits a second list first, so that there is one which could wrongly be loaded along with 全部.
  await openTab(page, "进行中");
  await openTab(page, "全部");
  await expectFocus(page);
  const loaded = new Set<string>();
  page.on("request", (request) => {
    const list = request.url().split("/").at(-1)!;
    if (request.method() === "POST" && list.startsWith("match")) loaded.add(list); // and no script of that name
  });
  // Goes just past the half minute and gives the requests 500 ms of real time to start. Under
  // `poll` each try moves the clock by another 31 seconds, while `loaded` keeps what it has: a
  // second list in it can't go away again and fails the test.
  const halfAMinuteLater = async () => {
    await page.clock.fastForward(31_000);
    await page.waitForTimeout(500);
    return [...loaded];
  };
  await expect.poll(halfAMinuteLater).toEqual(["matchAll"]);
  await page.getByRole("button", { name: "数据库" }).tap();
  await page.locator("[data-route='/main'][data-state=covered]").waitFor({ state: "attached" });
  // Emptied after the main page is covered, so that what is loaded from here on was asked for
  // behind another page.
  loaded.clear();
  expect(await halfAMinuteLater()).toEqual([]);
  await page.goBack();
  await expect.poll(() => [...loaded]).toContain("matchAll");
});

test("each day has its matches, and a day can be picked from the calendar", async () => {
  await demo("crowd", { count: 0 });
  const page = await openApp("", { timezoneId: "America/Los_Angeles" }); // there it is still yesterday
  await page.clock.install({ time: noon });
  await tapMatches(page);
  // One entry for each kind in view: [false] means that no match is over. An empty list gives [],
  // so the poll also waits for rows.
  const areOver = async () => [...new Set((await rows(page)).map(isOver))];
  await openTab(page, "赛程");
  await expect.poll(areOver).toEqual([false]);
  await openTab(page, "赛果");
  await expect.poll(areOver).toContain(true); // one that was called off has no end
  const today = await rows(page);
  // Wants more than two rows, because `every` is true for an empty list and one that is still
  // loading would pass.
  const showsOtherDay = async () => {
    const shown = await rows(page);
    return shown.length > 2 && shown.every(({ id }) => today.every((match) => match.id !== id));
  };
  await page.getByRole("button", { name: "选择日期" }).last().tap();
  const picker = page.locator("[data-state=top]");
  const day = picker.getByRole("radio").nth(2);
  // The tap goes to the element around the radio button; the checked state then tells that it has
  // arrived.
  await day.locator("..").tap();
  await expect.poll(() => day.isChecked()).toBe(true);
  await picker.getByRole("button", { name: "确定" }).tap();
  await expect.poll(showsOtherDay).toBe(true);
});

test("a star that is set on one list is set on all, and fills 关注", async () => {
  const page = await openApp("/match");
  await openTab(page, "关注");
  await tap(page, "登录");
  await passLogin(page, "13800000002");
  await see(page, "暂无比赛");
  await openTab(page, "全部");
  await expectFocus(page);
  const { id } = (await rows(page))[1]!;
  // Matches the star of this match on each list that holds it. Below, `first` is the one on 关注 and
  // `last` the one on 全部.
  const star = page.locator(`[data-match="${id}"]`).getByRole("button", { name: "关注" });
  await star.tap();
  await see(page, "关注成功");
  await openTab(page, "关注");
  await tap(page, "我知道了"); // the invitation to follow teams
  await expect.poll(async () => (await rows(page)).map((row) => row.id)).toEqual([id]);
  await star.first().tap();
  await openTab(page, "全部");
  await expect.poll(() => star.last().getAttribute("aria-pressed")).toBe("false");
});

test("what can't be loaded can be tried again; what is shown stays", async () => {
  await demo("fault", { kind: "status", path: "/match/", times: 20 }); // before the app asks
  const page = await openApp();
  await page.clock.install();
  await tapMatches(page);
  await see(page, "加载失败");
  // Lifts the fault, so that the next try gets its matches.
  await demo("reset");
  await page.getByText("轻触屏幕 重新加载").tap();
  await expect.poll(async () => (await rows(page)).length).toBeGreaterThan(0);
  const before = await rows(page);
  await demo("fault", { kind: "status", path: "/match/", times: 20 });
  const reload = page.waitForResponse((response) => response.url().includes("/match/"));
  await page.clock.fastForward(30_000);
  await reload;
  // The page needs a moment to deal with the failed response. Right after it the old rows would
  // stand there in any case.
  await page.waitForTimeout(300);
  expect((await rows(page)).map(({ id }) => id)).toEqual(before.map(({ id }) => id));
});

test("at the end of a list the header stays away; another channel brings it back", async () => {
  await demo("crowd", { count: 0 });
  const page = await openApp();
  await tapMatches(page);
  await openTab(page, "全部");
  await expectFocus(page);
  const finger = await fingerOn(page);
  const isAtEnd = () =>
    page.evaluate(() => {
      // Starts at a match on the list in use and climbs to the element that scrolls. Two points of
      // tolerance allow for a fractional `scrollTop`: 1499.5 + 700 counts as the end of 2200.
      let list = document.querySelector("[data-match]:not([inert] *)")!;
      while (getComputedStyle(list).overflowY !== "auto") list = list.parentElement!;
      return list.scrollTop + list.clientHeight > list.scrollHeight - 2;
    });
  while (!(await isAtEnd())) await finger.drag({ from: [180, 650], to: [180, 120] });
  await expect.poll(() => headerHeight(page)).toBe(0);
  const changes = await page.locator("header[data-shown]").evaluate(
    (element) =>
      new Promise<number>((resolve) => {
        // Counts attribute changes for a second. A header that flickers in and out would be caught
        // here, though its height is 0 at the moment one looks.
        let count = 0;
        new MutationObserver((records) => (count += records.length)).observe(element, { attributes: true });
        setTimeout(() => resolve(count), 1_000);
      }),
  );
  expect(changes).toBe(0);
  await openTab(page, "进行中");
  await expect.poll(() => headerHeight(page)).toBe(44);
});
