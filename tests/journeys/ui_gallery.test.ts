/*
 * Tries out the touch behaviour and the layout of the components on the gallery page: lists, tabs,
 * a feed and a carousel. A new page and a finger bound to it are made before each test and shared
 * through `page` and `finger`. Tests move the finger, then poll positions or texts until they
 * settle, because scrolling and animations go on after the finger has left. Distances are in CSS
 * pixels of the viewport, so the fixed coordinates depend on the phone size that `openApp` gives.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { openApp } from "./app.ts";
import { onTop, shownTabs } from "./steps.ts";
import { fingerOn } from "./touch.ts";

let page: Page;
let finger: Awaited<ReturnType<typeof fingerOn>>;

beforeEach(async () => {
  page = await openApp("/test");
  finger = await fingerOn(page);
});

async function openMatches() {
  await page.getByText("2,000 场比赛").click();
  await matches().first().waitFor();
}

/** The main page below has matches too. */
const matches = () => onTop(page).locator("[data-match]");

/**
 * The distance from the top of the viewport, not of the list, so it changes as the list scrolls.
 */
const top = async (selector: string) => (await onTop(page).locator(selector).first().boundingBox())!.y;

test("a pull refreshes the list when it goes far enough, and the header closes again", async () => {
  await openMatches();
  const atRest = await top("h2:has-text('今天')");
  const listTop = () => top("h2:has-text('今天')");
  const pull = (distance: number) =>
    finger.drag({ from: [180, 200], to: [180, 200 + distance], holds: true });

  // Too short a pull: the list follows the finger, but goes straight back to its place when let
  // go.
  await pull(60);
  await expect.poll(listTop).toBeGreaterThan(atRest + 10);
  await finger.lift();
  await expect.poll(listTop).toBe(atRest);

  await pull(250);
  await finger.lift();
  // After a long pull the list first stops 60 points lower while it refreshes, then closes: from
  // 120 it would go to 180 and back to 120. The order of the two polls matters, as the second
  // value is also the one before the pull.
  await expect.poll(listTop).toBe(atRest + 60);
  await expect.poll(listTop).toBe(atRest);
});

test("a long list draws the rows near the screen and keeps its place when rows above it leave", async () => {
  await openMatches();
  for (let swipe = 0; swipe < 3; swipe++) await finger.drag({ from: [180, 700], to: [180, 200] });
  await finger.drag({ from: [180, 500], to: [180, 450], rests: true }); // stops the list
  // A row well inside the screen, more than 200 points down, so that it stays in view while rows
  // above it go.
  const seen = await matches().evaluateAll((rows) =>
    rows.find((row) => row.getBoundingClientRect().top > 200)!.getAttribute("data-match"),
  );
  const row = `[data-match="${seen}"]`;
  const before = await top(row);
  const score = () => onTop(page).locator(`${row} b`).textContent();
  const scoreBefore = await score();
  // A changed score is the sign that the list has been updated since `before` was measured.
  // Without this wait the position would be compared with itself.
  await expect.poll(score).not.toBe(scoreBefore);
  expect(Math.abs((await top(row)) - before)).toBeLessThan(1);
  // Of the 2,000 matches fewer than 60 may have elements in the document.
  expect(await matches().count()).toBeLessThan(60);

  await page.getByText("第 1001 场").click();
  await expect.poll(() => top('[data-match="1001"]')).toBeCloseTo(80, 0);
  await page.getByRole("button", { name: "返回" }).last().click();
  await expect.poll(() => matches().count()).toBe(0);
});

test("the end of a list loads more, offers to try again and says when there is no more", async () => {
  await page.getByText("失败重试").click();
  await onTop(page).locator("article").first().waitFor();
  const scrollUntil = async (isReached: () => Promise<boolean>) => {
    // Looks before each swipe, so it does nothing if the goal is already in sight. Only the time
    // limit of the test ends it if the goal is never reached.
    while (!(await isReached())) await finger.drag({ from: [180, 700], to: [180, 100] });
  };
  const retry = onTop(page).getByText("点击重试");
  await scrollUntil(() => retry.isVisible());
  await retry.click();
  await scrollUntil(() => page.getByText("没有更多内容了").isVisible());
  await scrollUntil(async () =>
    (await onTop(page).locator("article").last().textContent())!.startsWith("59"),
  );
});

test("a swipe moves to the next tab, and a tap right after it back", async () => {
  const tabs = page.locator("figure", { hasText: "TabPages" });
  await tabs.scrollIntoViewIfNeeded();
  await page.waitForTimeout(500);
  const { x, y, width, height } = (await tabs.boundingBox())!;
  const line = y + height - 40;
  const swipe = () => finger.drag({ from: [x + width - 40, line], to: [x + 40, line] });
  const expectShown = async (name: string) => {
    await expect.poll(() => tabs.getByRole("tab", { selected: true }).textContent()).toBe(name);
    // Joins the text of all panels, so it equals the name only when the chosen panel alone has
    // content. Two filled ones would give both names in a row.
    await expect.poll(async () => (await tabs.getByRole("tabpanel").allTextContents()).join("")).toBe(name);
  };
  await swipe();
  await expectShown("进行中");
  await swipe();
  await tabs.getByRole("tab", { name: "进行中" }).tap();
  // Leaves time for what remains of the swipe. Without the pause the check could pass just before
  // the pages slid on.
  await page.waitForTimeout(500);
  await expectShown("进行中");
});

test("pages that a browser lets rest some points beside their place go there", async () => {
  const pages = page.locator("figure", { hasText: "TabPages" }).locator("[data-vertical=false]");
  // Without snapping the browser leaves the pages 14 points off. With pages 343 wide the remainder
  // below is 14 at first, and 0 once the app itself has put them right.
  await pages.evaluate((element) => {
    element.style.scrollSnapType = "none";
    element.scrollLeft += 14;
  });
  await expect.poll(() => pages.evaluate((element) => element.scrollLeft % element.clientWidth)).toBe(0);
});

test("a feed goes on below its last page", async () => {
  await page.getByText("上下滑动").click();
  const shown = shownTabs(page);
  for (const video of [1, 2, 3, 4]) {
    await expect.poll(() => shown.textContent()).toBe(`视频 ${video}`);
    await expect.poll(() => shown.boundingBox()).toMatchObject({ x: 0, y: 0 }); // it takes no finger before
    await finger.drag({ from: [180, 750], to: [180, 100] });
  }
});

test("a carousel turns by itself and follows a finger, also back from its first slide", async () => {
  const carousel = page.locator("figure", { hasText: "两张, 五张" });
  await carousel.scrollIntoViewIfNeeded();
  await page.waitForTimeout(500);
  // The slide in view of the second carousel in the figure, the one with five slides.
  const second = () => carousel.locator("div:nth-of-type(2) [aria-hidden=false]").first().textContent();
  await expect.poll(second).toBe("横幅 2");
  const { y } = (await carousel.boundingBox())!;
  // A finger that moves to the right brings the slide before: from 2 to 1, and from there round to
  // 5.
  const swipeBack = () => finger.drag({ from: [80, y + 180], to: [300, y + 180] });
  await swipeBack();
  await expect.poll(second).toBe("横幅 1");
  await swipeBack();
  await expect.poll(second).toBe("横幅 5");

  // An app that lies on its side has its right edge at the foot of the screen.
  await page.evaluate(() => document.documentElement.toggleAttribute("data-turned", true));
  const view = carousel.locator("div:nth-of-type(2) [data-vertical=false]").first();
  await view.scrollIntoViewIfNeeded();
  const box = (await view.boundingBox())!;
  const x = box.x + box.width / 2;
  // With the app's right edge at the foot, a drag down the screen is one to the right for the app,
  // so it leads back too.
  await finger.drag({ from: [x, box.y + 40], to: [x, box.y + 640], holds: true });
  const held = Number((await second())!.at(-1)); // it waits for the finger
  await finger.lift();
  // One slide back from the one read while the finger was down: 3 gives 2, and 1 gives 5.
  const before = held === 1 ? 5 : held - 1;
  await expect.poll(second, { timeout: 10_000 }).toBe(`横幅 ${before}`); // by itself it gets there later
});

// Puts a page of its own in `page`. `finger` still belongs to the one opened before, so it can't
// be used here.
test("nothing is wider than its place on a narrow screen, however long its text", async () => {
  // A phone would show the page smaller.
  page = await openApp("/test", { viewport: { width: 320, height: 640 }, isMobile: false });
  await onTop(page).locator("figure").first().waitFor();
  // Room for the finger and the shape behind a tab reach beyond their buttons.
  await page.addStyleTag({ content: "button::after, button > svg { display: none }" });
  // Content that sticks out makes `scrollWidth` exceed `clientWidth`. The texts are collected
  // instead of a count, so that a failure names the places.
  const tooWide = await onTop(page)
    .locator("figure > div, figure button")
    .evaluateAll((places) =>
      places.filter((place) => place.scrollWidth > place.clientWidth).map((place) => place.textContent),
    );
  expect(tooWide).toEqual([]);
});

test("the app reaches the lower edge of a phone that isn't a whole number of points high", async () => {
  const phone = await openApp("/test", { viewport: { width: 390, height: 844 } });
  // `clientHeight` is a whole number, while the viewport's height may have a fraction: 843.6 less
  // 844 is below 0 and passes, 843.6 less 843 leaves a gap of 0.6 and doesn't.
  const missing = () =>
    phone.evaluate(() => visualViewport!.height - document.querySelector(".app_frame")!.clientHeight);
  await expect.poll(missing).toBeLessThanOrEqual(0);
});
