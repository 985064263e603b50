/*
 * Follows a visitor through an expert's home and checks that places in lists survive sign-in,
 * visits and changes of tab, and that purchases and follows show elsewhere. A place is the title
 * and top of the plan in the middle of the screen, read by `middle` and taken by `placeAtRest`
 * once it no longer moves. The backend is reset before each test, as what one test buys or follows
 * would change the next.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { askBackend, demo, openApp } from "./app.ts";
import { confirmPayment, regular } from "./purchases.ts";
import { follow, onTop, passLogin, see, seePage, tap } from "./steps.ts";
import { fingerOn } from "./touch.ts";

beforeEach(() => demo("reset"));

const openTab = (page: Page, name: RegExp | string) => onTop(page).getByRole("tab", { name }).tap();

/** The plan in the middle of the screen. */
const middle = (page: Page) =>
  page.evaluate(async () => {
    // On a busy machine a list that glides may stand still for a while: only new frames tell.
    for (const _ of "12") await new Promise(requestAnimationFrame);
    // The first point may lie between two of them.
    const [card] = [400, 420].flatMap((y) => document.elementFromPoint(187, y)?.closest("article") ?? []);
    // With no plan at either height the title is empty and the top undefined.
    const title = card?.querySelector("button span span")?.textContent;
    return { title: title ?? "", top: card?.getBoundingClientRect().top };
  });

/**
 * Reads the place every 300 ms until two readings in a row have the same top. The title must not
 * be empty, since two readings without a plan would have equal, undefined tops and pass for rest.
 */
async function placeAtRest(page: Page) {
  let before = await middle(page);
  await expect
    .poll(
      async () => {
        const last = before;
        before = await middle(page);
        return before.title !== "" && before.top === last.top;
      },
      { interval: 300 },
    )
    .toBe(true);
  return before;
}

/** What the expert has published last: an article (1) or a video (3). */
async function newestTitle(type: number): Promise<string> {
  // With one entry to a page, the first page holds just the newest.
  const page = { data: { expertId: "1009", type }, page: 1, pageSize: 1 };
  const [newest] = await askBackend<{ title: string }[]>("/info/app-publish-do/listWithUserHome", page);
  return newest!.title;
}

test("a visitor signs in to read a plan far down the list, and finds the list as it was", async () => {
  const page = await openApp("/expert/detail?expertId=1009");
  await seePage(page, "/expert/detail");
  const finger = await fingerOn(page);
  const plans = onTop(page).locator("article");
  await plans.first().waitFor();
  const bar = onTop(page).locator("header");
  // The bar is empty as long as the head is in view, and shows the expert's name once the head has
  // been scrolled away.
  expect(await bar.innerText()).toBe("");
  for (let screen = 0; screen < 6; screen++) await finger.drag({ from: [180, 750], to: [180, 150] });
  await expect.poll(() => bar.innerText()).toContain("南看台");
  await finger.drag({ from: [180, 450], to: [180, 350], rests: true });

  // The place must be final before it is used, both for the tap at its coordinates and for the
  // comparisons after the return.
  const place = await placeAtRest(page);
  await page.touchscreen.tap(187, place.top! + 25); // a locator's tap may scroll first
  await passLogin(page, regular);
  // The plan has to be open before the step back, or that step would not start from it.
  await page.locator("[data-state=top] >> text=人浏览").first().waitFor();
  await page.goBack();
  await expect.poll(() => middle(page)).toEqual(place);

  // Each tab has its own place.
  for (const [tab, text] of [
    [/^计划单/, /^第\d+期/],
    ["视频", await newestTitle(3)],
    ["文章", await newestTitle(1)],
  ] as const) {
    // Waiting for a text of the tab's own makes sure that each one has really been shown before
    // the next is chosen.
    await openTab(page, tab);
    await onTop(page).getByText(text).first().waitFor();
  }
  await openTab(page, "方案");
  await expect.poll(() => middle(page)).toEqual(place);
});

test("on a low screen a home opens on its head, not on its labels", async () => {
  // The label in the address asks for its tab to be selected, which could tempt the page to scroll
  // down to it.
  const page = await openApp("/expert/detail?expertId=1009&labelId=2", {
    viewport: { width: 375, height: 320 },
  });
  const label = onTop(page).getByRole("tab", { name: /^免费/, selected: true });
  await label.waitFor();
  // Undefined at first, so that the first reading of the visible label can't pass for rest; two
  // equal readings are needed.
  let last: number | undefined;
  const isAtRest = async () => {
    const before = last;
    last = (await label.boundingBox())?.y;
    return last === before;
  };
  await expect.poll(isAtRest, { interval: 300 }).toBe(true);
  // The view is 320 high, so the label lies wholly below it and the screen still shows the head.
  expect(last).toBeGreaterThan(320);
});

test("what is bought or followed in a corner of the page shows in the others", async () => {
  const page = await openApp("/login");
  await passLogin(page, regular);
  // The list of followed experts stays beneath the home that is opened from it, and is looked at
  // again at the end.
  await follow(page, "/my/focus");
  await onTop(page).getByText("夜猫读盘").tap();

  await openTab(page, "包月");
  const offer = onTop(page).getByRole("button", { name: "立即订阅" }).first();
  await expect.poll(async () => (await offer.boundingBox())?.x).toBeLessThan(300); // the tab has come to rest
  await offer.tap();
  await tap(page, "红钻解锁");
  await confirmPayment(page);
  // The purchase shows as a date of expiry, such as "2025-08-31到期".
  await onTop(page)
    .getByText(/^\d{4}-\d\d-\d\d到期$/)
    .waitFor();

  await onTop(page).getByRole("button", { name: "已关注" }).first().tap();
  await see(page, "取消关注成功");
  await page.goBack();
  // Needs the exact name, as "已关注夜猫读盘" contains "关注夜猫读盘" and would match before the list has
  // changed.
  await onTop(page).getByRole("button", { name: "关注夜猫读盘", exact: true }).waitFor();
});
