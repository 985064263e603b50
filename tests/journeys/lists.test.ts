/*
 * Checks that a list keeps what one reads in its place while its rows change or fold. Chromium
 * opens a page built for this, whose hash picks the kind of list and which hands out a scroll
 * controller and a way to set the rows. Each case scrolls to a row, notes upper edges, makes the
 * change and compares the edges again.
 */
import { type Browser, chromium } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { chromiumOptions } from "../../scripts/browsers.mjs";
import type { ScrollController } from "../../src/ui/lists/scroll_controller.ts";
import { buildPage } from "./built_page.ts";

/** What the page hands out. */
declare const list: ScrollController;
/**
 * Both exist only inside the page, so they can be used only in functions passed to evaluate.
 */
declare const setRows: (rows: number[]) => void;

const built = await buildPage("lists");
let address: URL;
let browser: Browser;

beforeAll(async () => {
  address = await built.serve();
  browser = await chromium.launch(chromiumOptions());
});

afterAll(() => browser?.close());

const rows = Array.from({ length: 100 }, (_, index) => index + 1);
/**
 * Moves the given rows to the front without doubling them: withAtTop(6) gives 6, 1, 2, 3, 4, 5, 7
 * and so on.
 */
const withAtTop = (...first: number[]) => [...first, ...rows.filter((row) => !first.includes(row))];
/**
 * Numbers from 1000 to 1029 can't clash with the rows 1 to 100.
 */
const others = Array.from({ length: 30 }, (_, index) => index + 1_000);

// After the name come the hash, the row to scroll to, the row that must not move, and the new
// rows. When row 6 is at the upper edge and goes to the top, row 7 is the one to hold still. The
// last function gets the numbers of the drawn rows, since the middle one is known only then.
test.each([
  ["the first row on the screen goes to the top", "", 6, 7, () => withAtTop(6)],
  ["the first two on the screen go to the top", "", 6, 8, () => withAtTop(6, 7)],
  ["the first row on the screen goes to the top with the one above it", "", 6, 7, () => withAtTop(5, 6)],
  [
    "the middle row of those on the page goes to the top",
    "",
    50,
    51,
    (drawn: number[]) => withAtTop(drawn[drawn.length >> 1]!),
  ],
  [
    "the last row of a day, alone on the screen, goes to the top of its day",
    "#tens",
    50,
    51,
    () => withAtTop(50),
  ],
  [
    "many rows come right above the screen",
    "",
    50,
    51,
    () => [...rows.slice(0, 49), ...others, ...rows.slice(49)],
  ],
  ["a row leaves while one reads the last, below a head", "#head", 100, 100, () => rows.slice(1)],
  [
    "half of them leave while one reads the last, below a head",
    "#head",
    100,
    100,
    () => rows.filter((row) => row % 2 === 0),
  ],
])("what one reads stays in its place when %s", async (_, path, read, stays, change) => {
  const page = await browser.newPage({ viewport: { width: 375, height: 814 } });
  await page.goto(new URL(path, address).href);
  /** The rows on the page, with their upper edges. */
  const places = async () =>
    new Map(
      await page
        .locator("[data-row]")
        .evaluateAll((all) =>
          all.map((row) => [Number(row.getAttribute("data-row")), row.getBoundingClientRect().top] as const),
        ),
    );
  await page.locator("[data-row]").first().waitFor();
  await page.evaluate((row) => list.toRow(row), read);
  await expect.poll(async () => (await places()).size).toBeGreaterThan(12); // also some beyond the screen

  const before = await places();
  await page.evaluate((rows) => setRows(rows), change([...before.keys()]));
  // Polling would be content with the first look, before a leap has happened, so a fixed time
  // passes first.
  await page.waitForTimeout(300); // a list that leaps does so a few frames later
  const after = await places();
  expect(after.get(stays)).toBe(before.get(stays));
});

// The numbers are the row and the gap handed to toRow. Row 50 with gap 0 is expected at 300, row 1
// with gap -100 at 200.
test.each([
  ["in a list", "#folding", 50, 0],
  ["below a head that comes back for it", "#folding_below_head", 1, -100],
])("%s a button that folds away what stands above it stays under the finger", async (_, hash, row, gap) => {
  const page = await browser.newPage({ viewport: { width: 375, height: 814 }, hasTouch: true });
  await page.goto(new URL(hash, address).href);
  await page.locator("[data-row]").first().waitFor();
  await page.evaluate(([row, gap]) => list.toRow(row, gap), [row, gap] as const);
  const button = page.getByRole("button", { name: String(row), exact: true });
  const place = async () => (await button.boundingBox())?.y;
  const before = 300 + gap;
  await expect.poll(place).toBe(before);
  await page.touchscreen.tap(10, before + 10); // a locator's tap may scroll first
  // Folding has to be over before measuring, as the button is in the right place before the tap
  // too.
  await page.locator("[data-row] [aria-expanded=false]").waitFor();
  await expect.poll(place).toBe(before); // with the next frame
});
