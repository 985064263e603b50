/*
 * Walks through the news feed in a real page: opening an article and coming back, reading on while
 * requests recover from faults, moving by keyboard, and leaving a playing video. Each test begins
 * with a reset backend, and those that need an article look up a fitting one through newsOf, so no
 * id is fixed. Places are measured before and after an event and must be equal, which is why the
 * tests first wait until a page has come to rest.
 */
import { beforeEach, expect, test } from "vitest";
import { askBackend, demo, openApp } from "./app.ts";
import { follow, onTop, openWithClock, see, seeOnTop, seePage, tap } from "./steps.ts";
import { fingerOn } from "./touch.ts";

beforeEach(() => demo("reset"));

interface NewsItem {
  id: number;
  title: string;
  type: number;
}

const newsOf = (pageSize: number) =>
  askBackend<NewsItem[]>("/info/app-do/listByClass", { classId: 1, preMinId: null, pageSize });

test("the front page leads to an article far down its feed, and back to the same place", async () => {
  const page = await openApp();
  await tap(page, "首页");
  await see(page, "更多热门赛事");
  const finger = await fingerOn(page);
  // Skipping the first ten items makes sure that the row lies far down and has to be scrolled to.
  // Type 3 is left out because the video test below opens those on another page.
  const article = (await newsOf(20)).slice(10).find(({ type }) => type !== 3)!;
  const rows = onTop(page).getByRole("button").filter({ hasText: article.title });
  /** 0 while the row isn't drawn. */
  const place = () => rows.evaluateAll((found) => found.at(-1)?.getBoundingClientRect().top ?? 0);
  await expect
    .poll(async () => {
      // The result rests on the place measured before the drag, so a round that drags gives false
      // and the next one measures anew. A row at 750 is dragged up by 300 and passes a round later
      // at about 450.
      const y = await place();
      if (y === 0 || y > 600) await finger.drag({ from: [180, 600], to: [180, 300], rests: true });
      return y > 0 && y <= 600;
    })
    .toBe(true);
  const before = await place();
  await rows.last().tap();
  await seeOnTop(page, "最近五场");
  await page.goBack();
  await seePage(page, "/main");
  // The place reads 0 until the row is drawn again, so it is polled; then it must match to the
  // pixel.
  await expect.poll(place).toBe(before);
});

test("who reads plans far down the feed stays with them when the news that got lost come", async () => {
  await demo("fault", { kind: "status", path: "/info/app-do/listByClass", times: 100 });
  const page = await openWithClock("/home?rid=homepage_news");
  const plans = onTop(page).getByRole("button", { name: /的主页$/ });
  await plans.first().waitFor();
  const finger = await fingerOn(page);
  for (const _ of [1, 2, 3]) await finger.drag({ from: [180, 600], to: [180, 100], rests: true });
  await page.clock.runFor(1_000);
  // The fault has to end before the clock jumps, or what the page asks for again within that
  // minute would fail as well.
  await demo("reset");
  await page.clock.fastForward(60_000);
  await onTop(page).getByRole("tab", { name: "方案", selected: true }).waitFor();
});

test("the text of an article stays where it is when its picture got lost and comes by itself", async () => {
  const page = await openApp();
  // Blocked before the article opens, otherwise the picture could load at once.
  await page.route("**/cover.svg*", (route) => route.abort());
  const { id } = (await newsOf(20)).find(({ type }) => type !== 3)!;
  await follow(page, `/news/detail?id=${id}&classId=1`);
  await seeOnTop(page, "图片加载失败，点击重试");
  await expect.poll(async () => (await onTop(page).boundingBox())?.x).toBe(0); // the page has slid in
  const text = onTop(page).getByRole("heading", { name: "最近五场" });
  const before = await text.boundingBox();
  await page.unroute("**/cover.svg*");
  const pictures = onTop(page).locator("img[role=button]");
  await expect
    .poll(() =>
      pictures.evaluateAll((found) => found.map((picture) => (picture as HTMLImageElement).complete)),
    )
    .toEqual([true]);
  // Compares x, y, width and height, so the heading may neither move nor change its size when the
  // picture fills its place.
  expect(await text.boundingBox()).toEqual(before);
});

test("a keyboard passes by the banners out of sight, and goes on where it was when a page closes", async () => {
  const page = await openApp();
  await tap(page, "首页");
  await see(page, "更多热门赛事");
  const expectFocus = (name: string) => expect.poll(() => page.locator(":focus").textContent()).toBe(name);
  // Either of the two banners may be the one in sight; from it, one Tab has to reach the button
  // after the banners.
  await onTop(page)
    .getByRole("button", { name: /^(昨天谁看得最准？|今日免费方案)$/ })
    .focus();
  await page.keyboard.press("Tab");
  await expectFocus("英超积分");
  await page.keyboard.press("Enter");
  await seePage(page, "/data");
  await page.goBack();
  await expectFocus("英超积分");
});

test("a news video plays, and pauses while something covers it", async () => {
  const page = await openApp();
  const { id } = (await newsOf(20)).find(({ type }) => type === 3)!;
  await follow(page, `/news/detail/video?id=${id}&classId=1`);
  const second = () => page.locator("video").evaluate((video: HTMLVideoElement) => video.currentTime);
  // Time that has moved on shows that the video really plays, not only that it has loaded.
  await expect.poll(second).toBeGreaterThan(0.5);
  await onTop(page)
    .getByRole("button", { name: /的主页$/ })
    .tap();
  await seePage(page, "/expert/detail");
  expect(await page.locator("video").evaluate((video: HTMLVideoElement) => video.paused)).toBe(true);
});
