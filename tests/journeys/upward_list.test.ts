/*
 * Opens a demo chat in a browser and checks where its list stands: at the newest message to begin
 * with, and unmoved under the reader while messages arrive at both ends. The helpers measure rows
 * against the screen and the input field, and the test polls them because layout and loading
 * finish late. One finger drags towards the older messages, one row is remembered, and its place
 * is compared after both ends have grown.
 */
import { expect, test } from "vitest";
import { openApp } from "./app.ts";
import { onTop } from "./steps.ts";
import { fingerOn } from "./touch.ts";

test("a chat rests at its newest message; nothing moves while one reads older ones", async () => {
  const page = await openApp("/test");
  await page.getByText("向上加载更早的消息").click();
  const finger = await fingerOn(page);
  const place = async (message: string) => {
    const box = await onTop(page).locator(`[data-message="${message}"]`).boundingBox();
    return Math.round(box!.y);
  };
  const input = onTop(page).getByRole("textbox");
  // Until the left edge of the input is at 0 the page isn't in its place, and what is measured
  // would shift.
  await expect.poll(async () => (await input.boundingBox())?.x).toBe(0);

  const newest = onTop(page).locator("[data-message]").last();
  const spaceBelowNewest = async () => {
    const { y, height } = (await newest.boundingBox())!;
    return (await input.boundingBox())!.y - Math.round(y + height);
  };
  await expect.poll(spaceBelowNewest).toBe(6);

  const oldest = async () =>
    Number(await onTop(page).locator("[data-message]").first().getAttribute("data-message"));
  /** 71 is the oldest until the list gets near it and loads more. */
  const isNearOldest = () =>
    onTop(page)
      .locator("[data-message]")
      .first()
      .evaluate((row) => {
        const message = Number(row.dataset.message);
        return message < 71 || (message === 71 && row.getBoundingClientRect().top > 0);
      });
  // One drag moves the list by up to 500 pixels; the loop ends when an older message than 71 is
  // there or row 71 shows its top.
  while (!(await isNearOldest())) await finger.drag({ from: [180, 200], to: [180, 700], rests: true });
  const read = await onTop(page)
    .locator("[data-message]")
    .evaluateAll((rows) => rows.find((row) => row.getBoundingClientRect().top > 200)!.dataset.message!);
  // Taken before the waits for new and older messages, so that the comparison below spans them;
  // one pixel is left for rounding.
  const before = await place(read);
  await page.getByText("2条新消息").waitFor();
  await expect.poll(oldest).toBeLessThan(71);
  expect(Math.abs((await place(read)) - before)).toBeLessThanOrEqual(1);

  await page.getByText("条新消息").tap();
  await expect.poll(() => page.getByText("条新消息").count()).toBe(0);
  await expect.poll(spaceBelowNewest).toBe(6);
});
