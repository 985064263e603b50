/*
 * Follows the app through its starts: the agreement, the guide, adverts, pop-ups, a tapped
 * notification and an update. The demo backend is told what to offer before the app opens, and a
 * reload stands for the next start. What a start brings can depend on what an earlier one fetched,
 * so startUntil repeats starts, while seeMatches tells that the main page lies on top with its
 * matches.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { appUrl, demo, firstStart, openApp } from "./app.ts";
import { onTop, see, seeOnTop, seePage, tap, tapRow } from "./steps.ts";

beforeEach(() => demo("reset"));

const seeMatches = (page: Page) => onTop(page).locator("[data-match]").first().waitFor();

/**
 * Starts the app anew until its button shows: what a start brings is there from the next one on, and a phone that is too
 * slow with its pictures leaves them for another time.
 */
async function startUntil(page: Page, button: string) {
  const shown = onTop(page).getByRole("button", { name: button, exact: true });
  const matches = onTop(page).locator("[data-match]");
  for (let start = 0; start < 10; start++) {
    // Whichever comes first decides: the button is tapped, or the matches show that this start
    // brought nothing, and another one follows after five seconds. After ten starts it gives up.
    await shown.or(matches).first().waitFor();
    if (await shown.isVisible()) return shown.tap();
    await page.waitForTimeout(5_000); // the pictures for the next start are on their way
    await page.reload();
  }
  throw new Error(`No start shows "${button}"`);
}

test("a new user agrees first, is shown around at the second start, and then left alone", async () => {
  const page = await openApp("/my/about", firstStart);
  await see(page, "使用须知");
  await tap(page, "《服务协议》");
  await seePage(page, "/customModel");
  await page.goBack();
  await seeOnTop(page, "使用须知");
  // Going back here must not get round the agreement: the button to agree is still tapped
  // afterwards.
  await page.goBack();
  await tap(page, "同意");
  await seePage(page, "/my/about"); // only now the link counts

  await page.reload();
  await startUntil(page, "跳过");
  await seeMatches(page);
  await page.reload();
  await seeMatches(page);
});

test("a new guide and an advert come from the phone at the next start, and an advert leads somewhere", async () => {
  await demo("greetings", { guide: 2, advert: true });
  const page = await openApp();
  await startUntil(page, "跳过");
  await seeMatches(page);
  await startUntil(page, "看看会员权益");
  await seePage(page, "/customModel");
  await page.goBack();
  await seeMatches(page);
});

test("a storm of pop-ups comes one at a time by its priorities, and not again the same day", async () => {
  await demo("greetings", { popUps: true });
  const page = await openApp("/my/about"); // they wait until the user is back
  await page.waitForResponse(/app-do\/version$/);
  await tap(page, "返回");
  const picture = onTop(page).getByRole("button", { name: "查看活动" });
  await picture.first().waitFor();
  await expect.poll(() => page.locator("[data-route]").count()).toBe(2); // the main page and one dialog
  await tap(page, "关闭");
  await tap(page, "7天内不再显示");
  await tap(page, "关闭");
  await seeMatches(page);
  await tap(page, "我的");
  await picture.tap();
  await see(page, "关于我们");

  // Listening begins before the reload, or the response could pass unnoticed.
  const checked = page.waitForResponse(/app-do\/version$/); // comes before the first pop-up
  await page.reload();
  await checked;
  await tap(page, "我的");
  await seeOnTop(page, "登录/注册");
  // Counting looks only once and would also give 0 too early, so the version check and the page of
  // the user are awaited before it.
  expect(await picture.count()).toBe(0);
});

test("a tapped notification opens its room over a pop-up that was faster, and that is there afterwards", async () => {
  await demo("greetings", { popUps: true });
  const { liveId } = await demo<{ liveId: number }>("room", { status: 1 });
  const page = await openApp();
  let arrive = () => {};
  // A promise runs its function at once, so arrive already holds the real resolver when the route
  // is set up. The request to enter the room hangs until arrive is called.
  const arriving = new Promise<void>((resolve) => (arrive = resolve));
  await page.route(/enter_live_room/, (route) => arriving.then(() => route.continue()));
  // Going to the same address with another hash would not load the document again; the blank page
  // in between makes it a real start.
  await page.goto("about:blank");
  const jump = JSON.stringify({ path: "/expertLive/expertLivePage", arguments: { liveId } });
  await page.goto(`${appUrl}/#push?payload=${encodeURIComponent(`{"extraMap":${jump}}`)}`);
  const picture = onTop(page).getByRole("button", { name: "查看活动" }).first();
  // The pop-up must be there before the room may answer, which fixes the order that the test is
  // about.
  await picture.waitFor();
  arrive();
  await seePage(page, "/expertLive/expertLivePage");
  await tap(page, "返回");
  await picture.tap();
  await seePage(page, "/my/about");
});

test("a new version is downloaded and installed, and then runs", async () => {
  await demo("release", { version: "1.9.0" });
  const page = await openApp("/my/about");
  await tapRow(page, "发现新版本1.9.0"); // what the start does by itself is over
  // Aborts a single download, so the second tap on the update gets through.
  await page.route(/app\.apk$/, (route) => route.abort(), { times: 1 });
  await tap(page, "立即更新");
  await see(page, "下载失败");
  await tap(page, "立即更新");
  await tap(page, "取消"); // the installer
  await tap(page, "立即安装");
  await tap(page, "安装");
  await see(page, "当前版本 V1.9.0");
});
