/*
 * Checks who gets a finger's movement when a sheet, something that scrolls inside it and the page
 * beneath could all take it. `page` and `finger` are shared by the helpers and opened anew before
 * each test, so no sheet or scroll position carries over. Drags go through `drag`, which waits
 * until things have settled, so that a sheet which should stay open can be checked at once.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { openApp } from "./app.ts";
import { fingerOn } from "./touch.ts";

let page: Page;
let finger: Awaited<ReturnType<typeof fingerOn>>;

beforeEach(async () => {
  page = await openApp("/test");
  finger = await fingerOn(page);
});

const openSheets = () => page.getByRole("dialog").count();

async function drag(fromY: number, toY: number) {
  await finger.drag({ from: [180, fromY], to: [180, toY], rests: true });
  // Gives a sheet the time to close. Without it, a count of 1 right after the drag could come from
  // a sheet that is just leaving.
  await page.waitForTimeout(600);
}

test("a finger turns the wheel, and drags the sheet around it shut", async () => {
  await page.getByRole("button", { name: "很多选项" }).tap();
  await expect.poll(openSheets).toBe(1);
  const chosen = () => page.getByRole("radio", { checked: true }).locator("..").textContent();
  await expect.poll(chosen).toBe("第38轮");
  // 120 pixels up turn the wheel from 38 to 41, which is 40 for each option.
  await drag(690, 570);
  await expect.poll(chosen).toBe("第41轮");
  // 50 pixels down are too few to shut the sheet; the 200 of the next drag are enough.
  await drag(550, 600);
  expect(await openSheets()).toBe(1);
  await drag(550, 750);
  await expect.poll(openSheets).toBe(0);
});

test("a list in a sheet scrolls back to its top before the sheet follows", async () => {
  await page.getByRole("button", { name: "可以拖下去" }).tap();
  await expect.poll(openSheets).toBe(1);
  await drag(600, 300);
  // Goes down by 500 after only 300 up. What is left over once the list is at its top must not
  // move the sheet; only a new drag that begins at the top shuts it.
  await drag(200, 700);
  expect(await openSheets()).toBe(1);
  await drag(200, 700);
  await expect.poll(openSheets).toBe(0);
});

test("while a payment is under way the page takes no touch", async () => {
  const button = page.getByRole("button", { name: "不能触摸" });
  await button.tap();
  await page.getByText("支付中").waitFor();
  const { x, y } = (await button.boundingBox())!;
  // The same drag is made twice: during the payment it must leave the button where it is, and
  // afterwards it must move it, which proves that the drag itself works.
  await finger.drag({ from: [x + 10, y + 10], to: [x + 10, y - 200] });
  expect((await button.boundingBox())!.y).toBe(y);
  await expect.poll(() => page.getByText("支付中").count()).toBe(0);
  await finger.drag({ from: [x + 10, y + 10], to: [x + 10, y - 200] });
  await expect.poll(async () => (await button.boundingBox())!.y).toBeLessThan(y);
});

test("a form that is higher than the room above the keyboard scrolls to its button and back", async () => {
  await page.getByRole("button", { name: "拖得动的表单" }).tap();
  await expect.poll(openSheets).toBe(1);
  // A lower view stands for the room that a keyboard leaves; the button's end then lies below its
  // edge at 400.
  await page.setViewportSize({ width: 375, height: 400 });
  const button = page.getByRole("dialog").getByRole("button", { name: "提交" });
  const buttonEnd = async () => {
    const { y, height } = (await button.boundingBox())!;
    return y + height;
  };
  await expect.poll(buttonEnd).toBeGreaterThan(400);
  await drag(350, 100);
  await expect.poll(buttonEnd).toBeLessThan(400);
  // The form is scrolled, so the pull down brings it back and does not shut the sheet.
  await drag(100, 350);
  expect(await openSheets()).toBe(1);
  await expect.poll(buttonEnd).toBeGreaterThan(400);
});

test("a finger can move the page at once where a tap has closed something", async () => {
  const place = () =>
    page.getByRole("button", { name: "不能触摸" }).evaluate((row) => row.getBoundingClientRect().y);
  const before = await place();
  // The button removes itself in its own click handler. The event still bubbles on to the
  // document, with a target that is no longer in the page, and names the very point where the
  // finger then sets down.
  await page.evaluate(() => {
    const cross = document.createElement("button");
    cross.onclick = () => cross.remove();
    document.body.append(cross);
    cross.dispatchEvent(new MouseEvent("click", { clientX: 180, clientY: 500, bubbles: true }));
  });
  await finger.drag({ from: [180, 500], to: [180, 300] });
  await expect.poll(place).toBeLessThan(before);
});
