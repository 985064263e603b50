import type { Locator, Page } from "playwright-core";
import { beforeEach, test } from "vitest";
import { demo, firstStart, openApp } from "./app.ts";
import { onTop, see, tap } from "./steps.ts";

beforeEach(() => demo("reset"));

const seeMatches = (page: Page) => onTop(page).locator("[data-match]").first().waitFor();

/**
 * Starts the app anew until its button shows: what a start brings is there from the next one on, and a phone that is too
 * slow with its pictures leaves them for another time.
 */
async function startUntil(page: Page, button: string) {
  const shown = onTop(page).getByRole("button", { name: button, exact: true });
  for (let start = 0; !(await appears(shown)); start++) {
    if (start === 10) throw new Error(`No start shows "${button}"`);
    await page.reload();
  }
  await shown.tap();
}

const appears = (place: Locator) =>
  place.waitFor({ timeout: 5_000 }).then(
    () => true,
    () => false,
  );

test("a new user agrees first, is shown around at the second start, and then left alone", async () => {
  const page = await openApp("/my/about", firstStart);
  await see(page, "使用须知");
  await tap(page, "《服务协议》");
  await onTop(page).and(page.locator('[data-route="/customModel"]')).waitFor();
  await page.goBack();
  await onTop(page).getByText("使用须知").waitFor();
  await page.goBack();
  await tap(page, "同意");
  await onTop(page).and(page.locator('[data-route="/my/about"]')).waitFor(); // only now the link counts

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
  await onTop(page).and(page.locator('[data-route="/customModel"]')).waitFor();
  await page.goBack();
  await seeMatches(page);
});
