/*
 * Builds the image cache as a module of its own, serves it with Vite's preview server and uses it
 * in Chromium pages that share one profile. The build and the profile lie in the same temporary
 * folder, so the browser and the server are closed before it is deleted. The test switches
 * requests for the wasm and the pictures off and on, to tell what comes from the store and what
 * from the server.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { type BrowserContext, chromium, type Page } from "playwright-core";
import { build, type PreviewServer, preview } from "vite";
import { afterAll, beforeAll, expect, test } from "vitest";
import { chromiumPath } from "../../scripts/chromium.mjs";
import type { ImageCache } from "../../src/core/image_cache/image_cache.ts";

/** No page of the app hands out the cache itself, so it is built and served on its own here. */
const folder = mkdtempSync(join(tmpdir(), "image_cache_"));
const html = `<!doctype html><script type="module">
  import { ImageCache } from "/image_cache.js";
  window.cache = new ImageCache("launch_pictures");
</script>`;
let server: PreviewServer;
let context: BrowserContext;
let address: string;

beforeAll(async () => {
  const options = { configFile: false, logLevel: "error", build: { outDir: join(folder, "app") } } as const;
  // Without the strict signatures the bundler may drop the exports of an entry, and the fixed file
  // name is the one that the html imports.
  await build({
    ...options,
    build: {
      ...options.build,
      rollupOptions: {
        input: "src/core/image_cache/image_cache.ts",
        preserveEntrySignatures: "strict",
        output: { entryFileNames: "image_cache.js" },
      },
    },
  });
  // Port 0 lets the system pick a free one, so the address is known only after the start.
  server = await preview({ ...options, preview: { port: 0 } });
  address = server.resolvedUrls!.local[0]!;
  context = await chromium.launchPersistentContext(join(folder, "profile"), {
    executablePath: chromiumPath(),
  });
  // Only the address itself gets the html; the script, the wasm and the pictures still come from
  // the preview server.
  await context.route(address, (route) => route.fulfill({ contentType: "text/html", body: html }));
});

afterAll(async () => {
  // The question marks matter when beforeAll failed halfway and left some of these unset.
  await context?.close();
  await server?.close();
  rmSync(folder, { recursive: true, force: true });
});

test("a picture stays after a restart without its server, in two windows, until it is cleared", async () => {
  const first = await openPage();
  await context.route("**/*.wasm", (route) => route.abort());
  expect(await widthOf(first, "/icon_192.png")).toBe(192); // it shows, though nothing can be stored
  await context.unroute("**/*.wasm");
  expect(await widthOf(first, "/icon_192.png")).toBe(192);
  // From here on a width of 192 can only come from the store. The 512 icon was never asked for
  // before, so it gives null.
  await context.route("**/*.png", (route) => route.abort());
  await first.reload();
  const second = await openPage();
  expect(await Promise.all([first, second].map((page) => widthOf(page, "/icon_192.png")))).toEqual([
    192, 192,
  ]);
  expect(await widthOf(first, "/icon_512.png")).toBeNull();
  await first.evaluate(() => cache.clear());
  // Cleared in the first window, the picture must be gone for the second one too.
  expect(await widthOf(second, "/icon_192.png")).toBeNull();
});

async function openPage() {
  const page = await context.newPage();
  await page.goto(address);
  return page;
}

/** The width of the picture that the cache gives, or null when it gives none. */
const widthOf = (page: Page, picture: string) =>
  page.evaluate(async (picture) => {
    const file = await cache.fileOf(picture);
    if (!file) return null;
    const image = new Image();
    image.src = file;
    // The natural width is 0 until the picture has loaded, so decoding is awaited first.
    await image.decode();
    return image.naturalWidth;
  }, picture);

declare const cache: ImageCache;
