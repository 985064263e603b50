/*
 * Follows an expert from the ranking and comes back to the same row, then searches for experts
 * through an input method. The first test compares a row's box before and after the visit; the
 * second records the word of each search request and compares the whole list at the end. The reset
 * before each test makes sure that the expert on the podium isn't followed yet.
 */
import { beforeEach, expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { onTop, passLogin, see, tap, write } from "./steps.ts";

beforeEach(() => demo("reset"));

test("an expert on the podium is followed, and one far down the ranking leads there and back", async () => {
  const page = await openApp("/expert/expertrank");
  await onTop(page).getByRole("tab", { name: "命中榜" }).tap();
  const shown = page.getByRole("tabpanel", { name: "命中榜" });
  await shown.getByRole("button", { name: "在售", exact: true }).tap();
  const first = shown.getByRole("button", { name: /^关注/ }).nth(1); // in the middle
  // The label is the verb and the name, so "关注范叔" gives "范叔". The test thus works with whoever
  // holds that place.
  const name = (await first.getAttribute("aria-label"))!.slice("关注".length);
  await first.tap();
  await passLogin(page, "13800000003");
  await tap(page, "暂不接收"); // news of the expert
  await shown.getByRole("button", { name: `已关注${name}`, exact: true }).waitFor();

  const row = shown.getByRole("button", { name: /^15/ });
  // Scrolled before it is measured; otherwise the tap itself might scroll, and the place would no
  // longer be the one that was left.
  await row.scrollIntoViewIfNeeded();
  const place = await row.boundingBox();
  await row.tap();
  await page.locator("[data-route='/expert/detail'][data-state=top]").waitFor();
  // The wait is set up before the step back, or a quick answer could be missed. The row is
  // compared only after the ranking has come anew, as that could shift it.
  const isReloaded = page.waitForResponse(/hitRank/);
  await page.goBack();
  await isReloaded;
  await expect.poll(() => row.boundingBox()).toEqual(place);
});

test("a search leaves what an input method composes as it is, and the return key doesn't wait", async () => {
  const page = await openApp("/search");
  await see(page, "专属客服");
  // The browser's own protocol can leave text in composition, which ordinary key presses don't do.
  const keyboard = await page.context().newCDPSession(page);
  const compose = (text: string) =>
    keyboard.send("Input.imeSetComposition", {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
  const words: string[] = [];
  page.on("request", (request) => {
    if (request.url().endsWith("/app-search/query")) words.push(request.postDataJSON().d.word);
  });
  const isAsked = page.waitForRequest("**/app-search/query");
  for (const text of ["q", "qi", "qiu"]) await compose(text);
  // The search for "qiu" must have gone out before the text is committed, or "球" could take its
  // place.
  await isAsked;
  await keyboard.send("Input.insertText", { text: "球" });
  await onTop(page).getByRole("button", { name: "关注老陈看球" }).waitFor();
  await write(page, "搜索专家", "范");
  await page.keyboard.press("Enter");
  await onTop(page).getByRole("button", { name: "关注范叔" }).waitFor();
  // "q" and "qi" are missing, as three quick steps lead to one search, and "范" stands there once
  // although both typing and the return key could ask for it.
  expect(words).toEqual(["qiu", "球", "范"]);

  await tap(page, "清空");
  await see(page, "专属客服");
});
