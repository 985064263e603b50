/*
 * Checks on sample pages how one finger's drag is shared between a head that folds away, the list
 * below it and the pull to refresh. All places are tops in whole pixels from the upper edge of the
 * view, and the tab bar's top tells how far the head is folded. The steps of a test build on each
 * other, since each drag starts from where the last one left the page.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { openApp } from "./app.ts";
import { onTop } from "./steps.ts";
import { fingerOn } from "./touch.ts";

/**
 * Tops of the tab bar with the head fully open and fully folded; the head can thus give way by 211
 * - 44 = 167 pixels.
 */
const unfolded = 211;
const folded = 44;

async function openSample(name: string) {
  const page = await openApp("/test");
  await page.getByText(name).click();
  // The page counts as open once its left edge has reached 0; places measured earlier could belong
  // to a page still on its way in.
  await expect.poll(async () => (await onTop(page).getByRole("tablist").boundingBox())?.x).toBe(0);
  return { page, finger: await fingerOn(page) };
}

const row = (page: Page, name: string) => onTop(page).getByText(name, { exact: true });
const topOf = async (page: Page, name: string) => Math.round((await row(page, name).boundingBox())!.y);
const tabsTop = async (page: Page) => Math.round((await onTop(page).getByRole("tablist").boundingBox())!.y);
const choose = (page: Page, name: string) => onTop(page).getByRole("tab", { name }).tap();

/** Notes in every frame where the bar stands, and tells all places. */
async function followBar(page: Page) {
  const title = onTop(page).getByRole("heading", { name: "沿海杯" });
  // The set stays in the browser and goes on filling with each frame; the returned function copies
  // out what has gathered so far. Equal heights fall together, so a single entry means that the
  // title has not moved by a whole pixel.
  const places = await title.evaluateHandle((element) => {
    const seen = new Set<number>();
    const look = () => {
      seen.add(Math.round(element.getBoundingClientRect().top));
      requestAnimationFrame(look);
    };
    look();
    return seen;
  });
  return () => places.evaluate((seen) => [...seen]);
}

test("a finger moves the head away, then the list; each tab keeps its place", async () => {
  const { page, finger } = await openSample("每个列表各自刷新");
  expect(await tabsTop(page)).toBe(unfolded);
  // One touch that begins on the head goes on into the list.
  await finger.drag({ from: [180, 700], to: [180, 300], rests: true });
  // The finger went up by 400 pixels, of which the head can take 167; the rest is left for the
  // list.
  await expect.poll(() => tabsTop(page)).toBe(folded);
  await onTop(page).getByRole("heading", { name: "沿海杯 今天 20:00" }).waitFor();
  const place = await topOf(page, "数据 8");

  await choose(page, "短");
  await row(page, "短 0").waitFor();
  expect(await tabsTop(page)).toBe(folded);
  // Unfolds the head from the short tab, so that going back to the scrolled one has to fold it
  // again.
  await finger.drag({ from: [180, 300], to: [180, 700] });
  await expect.poll(() => tabsTop(page)).toBe(unfolded);
  const placesOfBar = await followBar(page);
  await choose(page, "数据");
  await expect.poll(() => tabsTop(page)).toBe(folded);
  // The tab bar went from 211 to 44, yet the title was seen at one height only. The watch had to
  // begin before the tab was chosen.
  expect(await placesOfBar()).toHaveLength(1);
  await expect.poll(() => topOf(page, "数据 8")).toBe(place);
  await onTop(page).getByRole("button", { name: "回到顶部" }).first().tap();
  await expect.poll(() => tabsTop(page)).toBe(unfolded);
  await expect.poll(() => topOf(page, "数据 0")).toBeGreaterThan(unfolded);

  // The list is at its top and the head open, so a pull down has nothing left to unfold and
  // refreshes.
  await finger.drag({ from: [180, 300], to: [180, 600] });
  await page.getByText("刷新 1 次").waitFor();
  expect(await tabsTop(page)).toBe(unfolded);
});

test("a page that is refreshed as a whole is pulled above its head", async () => {
  const { page, finger } = await openSample("整页一起刷新");
  await finger.drag({ from: [180, 400], to: [180, 700] });
  // While refreshing, the whole page rests 60 pixels lower, with the tab bar at 271, and then
  // returns to 211.
  await expect.poll(() => tabsTop(page)).toBe(unfolded + 60);
  await expect.poll(() => tabsTop(page)).toBe(unfolded);
  expect(await page.getByText("刷新 1 次").count()).toBe(0);
});
