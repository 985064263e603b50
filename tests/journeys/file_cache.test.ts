/*
 * Tests a cache of pictures in a browser with a profile on disk, on a page built for it. Routes on
 * the shared context cut off the network for all windows at once, so a picture that still shows
 * must have come from the store. `widthOf` asks the cache inside the page and waits until storing
 * has ended. The context outlives each test, so a test must lift its routes and let go of what it
 * holds.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type BrowserContext, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { chromiumOptions } from "../../scripts/browsers.mjs";
import type { FileCache } from "../../src/core/file_cache/file_cache.ts";
import { buildPage } from "./built_page.ts";

const built = await buildPage("file_cache");
/**
 * A fresh folder for the profile, so that the store starts empty.
 */
const profile = mkdtempSync(join(tmpdir(), "file_cache_"));
let context: BrowserContext;
let address: URL;

beforeAll(async () => {
  address = await built.serve();
  context = await chromium.launchPersistentContext(profile, chromiumOptions());
  // As on phones whose pages can write to files only through a worker.
  await context.addInitScript(() => {
    const { prototype } = FileSystemFileHandle;
    // Kept under another name before it is deleted, because `holdDatabase` still needs it.
    Object.assign(window, { createWritable: prototype.createWritable });
    Reflect.deleteProperty(prototype, "createWritable");
  });
});

afterAll(async () => {
  await context?.close();
  rmSync(profile, { recursive: true, force: true });
});

test("a picture stays after a restart without its server, in two windows, until it is cleared", async () => {
  const first = await openPage();
  // Without its WebAssembly the page can't store; the picture then comes from the network only.
  await context.route("**/*.wasm", (route) => route.abort());
  expect(await widthOf(first, "/icon_192.png")).toBe(192); // it shows, though nothing can be stored
  await context.unroute("**/*.wasm");
  // The same page asks again without a reload, so an earlier failure must not keep it from
  // storing.
  expect(await widthOf(first, "/icon_192.png")).toBe(192);
  // From here on only stored pictures can show. The reload also drops what the page held in
  // memory.
  await context.route("**/*.png", (route) => route.abort());
  await first.reload();
  const second = await openPage();
  expect(await Promise.all([first, second].map((page) => widthOf(page, "/icon_192.png")))).toEqual([
    192, 192,
  ]);
  // This one was never asked for while the network was there, so there is nothing to give.
  expect(await widthOf(first, "/icon_512.png")).toBeNull();
  await first.evaluate(() => cache.clear());
  // Clearing in one window must count in the other as well.
  expect(await widthOf(second, "/icon_192.png")).toBeNull();
  await context.unroute("**/*.png");
});

test("pictures are stored again when something has held the database's files for a moment", async () => {
  const page = await openPage();
  await page.evaluate(holdDatabase);
  // The files are still held, so this shows a picture that can't be counted on to be stored. The
  // request after the release is the one that must store it, which the last one proves without a
  // network.
  expect(await widthOf(page, "/icon_192.png")).toBe(192);
  await page.evaluate(() => held.abort());
  expect(await widthOf(page, "/icon_192.png")).toBe(192);
  await context.route("**/*.png", (route) => route.abort());
  expect(await widthOf(page, "/icon_192.png")).toBe(192);
  await context.unroute("**/*.png");
});

test("pictures show although a page that the phone has frozen keeps the database", async () => {
  const frozen = await openPage();
  await frozen.evaluate(() => {
    // The promise never settles, so the lock stays taken until the page is closed. It isn't
    // awaited, as the test would then hang.
    void navigator.locks.request("database", () => new Promise(() => {}));
  });
  expect(await widthOf(await openPage(), "/icon_32.png")).toBe(32);
  await frozen.close();
});

async function openPage() {
  const page = await context.newPage();
  await page.goto(address.href);
  return page;
}

/** As a page does that is about to end. */
async function holdDatabase() {
  const root = await navigator.storage.getDirectory();
  const folder = await (await root.getDirectoryHandle("database")).getDirectoryHandle(".opaque");
  const file = (await folder.values().next()).value as FileSystemFileHandle;
  // The open stream is what holds the file. It is kept on the window so that the test can abort it
  // later, which discards the stream and leaves the file's content as it was.
  Object.assign(window, { held: await createWritable.call(file, { keepExistingData: true }) });
}

/** The width of the picture that the cache gives, or null when it gives none. Afterwards it is stored, if it can be. */
const widthOf = (page: Page, picture: string) =>
  page.evaluate(async (picture) => {
    const file = await cache.contentOf(picture);
    // Awaited even when there is no file, so that the caller may reload or cut the network right
    // afterwards.
    await cache.stored;
    if (!file) return null;
    const image = new Image();
    image.src = URL.createObjectURL(file);
    // Fails if the content isn't a whole picture, so a width also tells that the stored bytes are
    // good.
    await image.decode();
    return image.naturalWidth;
  }, picture);

/**
 * Only types for the code that runs inside the page: the first is the page's own, the others are
 * put on its window above.
 */
declare const cache: FileCache;
declare const createWritable: FileSystemFileHandle["createWritable"];
declare const held: FileSystemWritableFileStream;
