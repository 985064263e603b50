/*
 * Starts the app under bad conditions, such as no backend, a slow line, lost files or foreign
 * answers in their place, and checks that it still gets to its matches or offers a way on. Most
 * tests open the app once in good order, then put routes or init scripts in place and reload, so
 * that only the second start is disturbed. Where a test holds a file back, a promise keeps the
 * request waiting until `arrive` is called. The backend is reset before each test and switched on
 * again after it, also when the test has failed halfway.
 */
import type { ServerResponse } from "node:http";
import { gzipSync } from "node:zlib";
import type { Page } from "playwright-core";
import { afterEach, beforeEach, expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { serveFiles } from "./file_server.ts";
import { see, seePage } from "./steps.ts";

beforeEach(() => demo("reset"));
afterEach(() => demo("backend", { down: false }));

const tabs = (page: Page) => page.locator("nav").getByRole("button");
const openMatches = (page: Page) => tabs(page).filter({ hasText: "比赛" }).tap();
/** Not that of another tab. */
const failure = (page: Page) => page.getByText("加载失败").filter({ visible: true });
const seeMatches = (page: Page) => page.locator("[data-match]").first().waitFor();
/** One on the screen: the first may lie above it, and the list would still move after it had been scrolled there. */
async function tapMatch(page: Page) {
  await seeMatches(page);
  // Takes the first row that starts more than 110 points down: of rows at -20, 70 and 160 it is
  // the third. The tap then goes by the row's id, so it hits the same match if the order changes
  // in between.
  const id = await page
    .locator("[data-match]")
    .evaluateAll((rows) =>
      rows.find((row) => row.getBoundingClientRect().top > 110)!.getAttribute("data-match"),
    );
  await page.locator(`[data-match="${id}"]`).tap();
}

test("without the backend the tabs are there, and pages say what is wrong until it is back", async () => {
  await demo("backend", { down: true });
  const page = await openApp();
  await openMatches(page);
  await failure(page).waitFor();
  await demo("backend", { down: false });
  await failure(page).tap();
  await seeMatches(page);

  // The same once more for an app that has already shown matches: a reload must not leave the tabs
  // out.
  await demo("backend", { down: true });
  await page.reload();
  await openMatches(page);
  await failure(page).waitFor();
  expect(await tabs(page).allTextContents()).toEqual(["首页", "比赛", "发现", "消息", "我的"]);
});

test.skipIf(process.env.APP_URL).each([
  ["/match", "[data-match]"],
  ["/home", "section button b"],
])("the first matches of %s wait for less than 131 KB of scripts", async (path, matches) => {
  await demo("start_tab", { path });
  const page = await openApp();
  await page.locator(matches).first().waitFor();
  await page.waitForFunction(() => localStorage.getItem("preference:app_start_data")); // the first start is over
  await page.addInitScript(() => {
    // On a busy machine what waits for the first screen would come before it, and the screen before its matches.
    const start = window.setTimeout;
    // Timers under 100 ms run as usual, and longer ones are dropped: one of 50 ms fires, one of
    // 3000 ms never does. Scripts that are fetched only after such a delay thus stay out of the
    // sum.
    window.setTimeout = ((run: () => void, ms = 0) => (ms < 100 ? start(run, ms) : 0)) as typeof start;
  });
  // Goes on as soon as the new document has begun, so that the observer below is there before the
  // matches are.
  await page.reload({ waitUntil: "commit" });
  const scripts = await page.evaluate(
    (drawn) =>
      new Promise<string[]>((resolve) => {
        const look = () => {
          if (!document.querySelector(drawn)) return;
          // Read at the moment the matches are first seen. What loads later isn't counted, as a
          // promise keeps its first result.
          const files = performance.getEntriesByType("resource").map(({ name }) => name);
          resolve(files.filter((name) => name.endsWith(".js")));
        };
        new MutationObserver(look).observe(document, { childList: true, subtree: true });
        // The matches may have been drawn before the observer was set up, and then no further
        // change need come.
        look();
      }),
    matches,
  );
  // `fetch` unpacks what the server has packed, so the files are packed here to get comparable
  // sizes. The set keeps a script that was requested twice from counting double.
  const sizes = await Promise.all(
    [...new Set(scripts)].map(async (address) => gzipSync(await (await fetch(address)).arrayBuffer()).length),
  );
  expect(sizes.reduce((sum, size) => sum + size, 0)).toBeLessThan(131_000);
});

test("on a slow line a tap in the first seconds shows that it counts, and then opens its page", async () => {
  const page = await openApp();
  let arrive = () => {};
  // The function given to a promise runs at once, so `arrive` is already the real one when the
  // route is set.
  const arriving = new Promise<void>((resolve) => (arrive = resolve));
  await page.route(/route_table/, (route) => arriving.then(() => route.continue()));
  await page.reload();
  await openMatches(page);
  await tapMatch(page);
  await see(page, "加载中");
  arrive();
  await seePage(page, "/competition/competitiondetail");
});

test("the first tap on a match opens it, though each style sheet that comes late gets lost once", async () => {
  const page = await openApp();
  const lost = new Set<string>();
  // Spares the style sheet whose name begins with `app-`. Any other is refused at its first
  // request and let through from the second on, which `lost` remembers by address.
  await page.route(/assets\/(?!app-).*css$/, (route, request) => {
    if (lost.has(request.url())) return route.continue();
    lost.add(request.url());
    return route.abort();
  });
  await page.reload();
  await openMatches(page);
  await tapMatch(page);
  await seePage(page, "/competition/competitiondetail");
});

test("a phone whose keychain is broken and that gets no keys for the backend shows the matches", async () => {
  const page = await openApp();
  await page.addInitScript(() => {
    // Throws at the call itself, where a caller may expect only an error event on the request.
    indexedDB.open = () => {
      throw new Error("The disk is full");
    };
  });
  await page.route(/certificate/, (route) => route.abort());
  await page.reload();
  await openMatches(page);
  await seeMatches(page);
});

/**
 * Fits an address that ends in a question mark and digits, such as `/?123`, but not `/?a=1`.
 */
const startedAnew = /\?\d+$/; // of "/" the browser may have kept the last release

test.each([/head_start-.*js$/, /react-.*js$/, /app-.*css$/])(
  "a start whose file %s gets lost once gets over it by itself",
  async (lost) => {
    const page = await openApp();
    await page.route(lost, (route) => route.abort(), { times: 1 });
    await page.reload();
    await seeMatches(page);
    expect(new URL(page.url()).search).toBe(""); // or the next one wouldn't
  },
);

test("a start that has no line to begin anew does so when there is one again", async () => {
  const page = await openApp();
  let hasLine = false;
  await page.route(startedAnew, (route) => (hasLine ? route.continue() : route.abort()));
  await page.route(/app-.*css$/, (route) => (hasLine ? route.continue() : route.abort()));
  // Listens before the reload, or the failed request could be over before anybody waits for it.
  const attempt = page.waitForEvent("requestfailed", (request) => startedAnew.test(request.url()));
  await page.reload();
  await attempt;
  // Must come before the event, since the app may ask for its files as soon as it hears of the
  // line. The event is sent by hand because aborted routes don't make the browser go offline.
  hasLine = true;
  await page.evaluate(() => dispatchEvent(new Event("online")));
  await seeMatches(page);
});

test("a start isn't broken off because of a lost script for which the browser may ask again", async () => {
  const page = await openApp();
  let arrive = () => {};
  const arriving = new Promise<void>((resolve) => (arrive = resolve));
  // Holds this script back, so the document is still loading when the other one gets lost.
  await page.route(/index-.*js$/, (route) => arriving.then(() => route.continue()));
  await page.route(/react-.*js$/, (route) => route.abort(), { times: 1 });
  const pages: string[] = [];
  page.on("request", (request) => startedAnew.test(request.url()) && pages.push(request.url()));
  const loss = page.waitForEvent("requestfailed", (request) => /react-/.test(request.url()));
  await page.clock.install();
  await page.reload({ waitUntil: "commit" });
  await loss;
  // Runs the page's timers for two seconds at once, so that one which would start the app anew has
  // had its turn. The fetch after it gives such a request time to show up in `pages`.
  await page.clock.runFor(2_000);
  await page.evaluate(() => fetch("/icon_32.png").then(() => {}));
  expect(pages).toEqual([]);
  arrive();
  await seeMatches(page);
});

test.each([/react-.*js$/, /app-.*css$/])(
  "a start whose file %s doesn't come can be tried again",
  async (lost) => {
    const page = await openApp();
    await page.route(lost, (route) => route.abort());
    await page.reload();
    await page.waitForURL(startedAnew); // by itself
    const retry = page.getByText("轻触重新加载");
    await retry.waitFor({ state: "attached" });
    // The text is in the document before it can be seen. Ending the animations spares the test the
    // wait for it.
    await page.evaluate(() => {
      for (const waiting of document.getAnimations()) waiting.finish();
    });
    await page.unrouteAll();
    await retry.tap();
    await seeMatches(page);
  },
);

/**
 * Returns true like a handler that has answered, but leaves the response open, so the browser
 * waits on.
 */
const hang = () => true;
/**
 * An old `last-modified` without any cache rule lets a browser treat the answer as fresh for long,
 * so it may serve this page again from its cache.
 */
const answerAsCafe = (response: ServerResponse) =>
  response
    .writeHead(200, { "content-type": "text/html", "last-modified": "Wed, 01 Jan 2025 00:00:00 GMT" })
    .end("<h1>Wi-Fi</h1>");

test.each([
  ["that hang", hang, /^.assets/],
  ["for which the browser keeps a café's login page", answerAsCafe, /./],
])(
  "a start with files %s can be tried again, also by who has tapped too early",
  async (_, answer, lostLater) => {
    // The test goes through three stages by changing this: first scripts and styles get lost, then
    // what the row of the table names, and at last nothing, as `/^$/` fits no path.
    let lost = /^.assets.*(js|css)$/;
    let hasTapped = false;
    let lostByTap = 0;
    const address = await serveFiles((url, response) => {
      // Stays true from the first address with `/?` on, so `lostByTap` counts only what is lost
      // after the app has been started anew.
      hasTapped ||= url.startsWith("/?");
      if (!lost.test(url)) return false;
      if (hasTapped) lostByTap++;
      return answer(response);
    });
    const page = await openApp();
    await page.goto(address, { waitUntil: "commit" });
    const retry = page.getByText("轻触重新加载");
    await retry.waitFor({ state: "attached" });
    lost = lostLater;
    // A dispatched click doesn't wait until the text is visible, as `tap` would. That makes it the
    // tap that comes too early.
    await retry.dispatchEvent("click");
    await expect.poll(() => lostByTap).toBeGreaterThan(0);
    lost = /^$/;
    await retry.dispatchEvent("click");
    await see(page, "使用须知");
    // Opens the plain address again, for which the browser could still hold the wrong answer.
    await page.goto(address);
    await see(page, "使用须知");
  },
);

test("a page for which a café's login page has answered stands there whole when the line is well again", async () => {
  const page = await openApp();
  await page.route(/short_video_tab_page.*(css|js)$/, (route) =>
    route.fulfill({ contentType: "text/html", body: "<h1>Wi-Fi</h1>" }),
  );
  await tabs(page).filter({ hasText: "发现" }).tap();
  await page.getByRole("tab", { name: "视频" }).tap();
  await failure(page).waitFor();
  await page.unrouteAll();
  await page.evaluate(() => dispatchEvent(new Event("online")));
  const caption = page.getByText(/^@/).filter({ visible: true }).first();
  // The caption's text needs only the script. Its white colour shows that the style sheet has come
  // as well.
  await expect
    .poll(() => caption.evaluate((text) => getComputedStyle(text).color))
    .toBe("rgb(255, 255, 255)");
});
