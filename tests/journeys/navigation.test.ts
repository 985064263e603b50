import { type Browser, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";

const appUrl = process.env.APP_URL ?? "http://localhost:5173";
const tenPages = [
  "/my/about",
  "/my/contact",
  "/my/credits",
  "/search",
  "/expert/doc",
  "/expert/detail",
  "/data",
  "/match/filter",
  "/my/order",
  "/my/about",
];

let browser: Browser;
let page: Page;

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: "/usr/bin/chromium" });
});
afterAll(() => browser.close());
beforeEach(async () => {
  page = await browser.newPage({ viewport: { width: 375, height: 814 } });
  await page.goto(appUrl);
  await page.waitForSelector('[data-route="/main"][data-state="top"]');
  return () => page.close();
});

/** Opens a page as a link from outside does. */
const link = (path: string) =>
  page.evaluate((hash) => {
    location.hash = hash;
  }, path);

const openRoutes = () =>
  page
    .locator("[data-route]:not([data-state=leaving])")
    .evaluateAll((layers) => layers.map((layer) => layer.getAttribute("data-route")));

const expectRoutes = (...routes: string[]) => expect.poll(openRoutes).toEqual(["/main", ...routes]);

test("ten pages deep and back, one at a time, each as it was left", async () => {
  for (const [index, path] of tenPages.entries()) {
    await link(path);
    await expectRoutes(...tenPages.slice(0, index + 1));
    await page.evaluate((top) => {
      const list = document.createElement("div");
      list.className = "list";
      list.style.cssText = "height: 300px; overflow: auto";
      list.innerHTML = '<div style="height: 3000px"></div>';
      document.querySelector("[data-state=top]")!.append(list);
      list.scrollTop = top;
    }, 100 * index);
  }
  await page.waitForTimeout(400);
  for (let left = tenPages.length; left > 0; left--) {
    const scrolled = await page.evaluate(() => document.querySelector("[data-state=top] .list")!.scrollTop);
    expect(scrolled).toBe(100 * (left - 1));
    await page.goBack();
    await expectRoutes(...tenPages.slice(0, left - 1));
  }
});
