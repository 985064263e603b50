/*
 * Builds the app and a few plain pages for comparison, serves both locally and prints how long a
 * user waits for things. Each measurement brings the demo server into a state with `order`, opens
 * pages, times them and notes a middle value or a count of slow frames. Starts, taps and the busy
 * room run in the bare browser, the rest under Playwright. Functions that run in the page leave
 * their results on `window`, where a later call collects them. The address and both browsers are
 * shared variables that `bench` sets before it measures anything.
 */
import { readdirSync, readFileSync } from "node:fs";
import { gzipSync } from "node:zlib";
import { type Browser, type BrowserContext, chromium, type Page } from "playwright-core";
import { build, preview } from "vite";
import { chromiumOptions } from "../../scripts/browsers.mjs";
import { returningUser } from "../returning_user.ts";
import { type BareBrowser, type BarePhone, type Line, launchBareBrowser } from "./bare_browser.ts";

/** A mid-range phone is about four times slower than this machine. */
const phoneSlowdown = 4;
const phoneLine: Line = { latency: 40, megabits: 20 };
/**
 * Odd, like the rounds of the start, so that one value for each round has a true middle.
 */
const rounds = 7;
/** The start alone is measured in two minutes. */
const roundsOfStart = 3;
const aLotOfMatches = 2_000;

/** The longest name of a figure. */
const nameWidth = 72;
const note = (name: string, value: string) => console.log(`${name.padEnd(nameWidth)}  ${value}`);
/**
 * One decimal below 100: 16.66 becomes "16.7 ms", 1234.5 loses its fraction.
 */
const ms = (value: number) => `${value.toFixed(value < 100 ? 1 : 0)} ms`;
const kb = (bytes: number) => `${(bytes / 1_000).toFixed(0)} KB`;

/**
 * These three are empty until bench() has built the app and started the server and the browsers.
 */
let appUrl = "";
let browser: Browser;
let bareBrowser: BareBrowser;

/** Prints the figures of the built app that a user feels, or those of the start alone. */
export async function bench({ ofStartAlone = false }): Promise<void> {
  // The app goes first: Vite empties its output folder by default, and the second build writes
  // into a folder inside dist.
  await build({ logLevel: "warn" });
  // outDir counts from `root`, so the three steps up lead from tests/bench/pages back to the
  // project.
  await build({
    logLevel: "warn",
    root: "tests/bench/pages",
    base: "/bench/",
    build: {
      outDir: "../../../dist/bench",
      emptyOutDir: true,
      rollupOptions: {
        input: ["plain", "gateway", "stream"].map((name) => `tests/bench/pages/${name}.html`),
      },
    },
  });
  const server = await preview({
    preview: { host: "127.0.0.1", port: 0, strictPort: false },
    logLevel: "error",
  });
  // The port isn't known beforehand, so the origin is read back from the running server.
  appUrl = new URL(server.resolvedUrls!.local[0]!).origin;
  browser = await chromium.launch(chromiumOptions());
  bareBrowser = await launchBareBrowser();
  // The early return for the start alone passes through `finally` as well, so browsers and server
  // are closed on each way out, also after an error.
  try {
    await measureFirstScreen();
    if (ofStartAlone) return;
    await measureLongList();
    await measureTapOnMatch();
    await measureMatchPage();
    await measureStream();
    await measureBusyRoom();
    await measureGateway();
  } finally {
    await browser.close();
    bareBrowser.close();
    await server.close();
  }
}

/**
 * Every call makes a context with its own storage. A new user gets none to begin with, and so
 * meets the agreement first.
 */
const newPhone = (isNewUser = false) =>
  browser.newContext({
    viewport: { width: 375, height: 814 },
    isMobile: true,
    hasTouch: true,
    storageState: isNewUser ? undefined : returningUser(appUrl),
  });

/**
 * Returns as soon as the navigation is committed, long before anything need be drawn: callers wait
 * for what they want to see. Pass `given` to open a second page on the same phone, with what it
 * has stored.
 */
async function openPage(path: string, slowdown = 1, given?: BrowserContext): Promise<Page> {
  const phone = given ?? (await newPhone());
  const page = await phone.newPage();
  const devtools = await phone.newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: slowdown });
  await page.goto(`${appUrl}/${path}`, { waitUntil: "commit" });
  return page;
}

/**
 * Sorts the array it is given in place. For [9, 1, 5] it gives 5; with an even count it takes the
 * upper of the two in the middle, so the fourth of six. The array must not be empty.
 */
const middleOf = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]!;

const matchesAreDrawn = () => document.querySelector("[data-match]") !== null;
/**
 * A score such as "2 - 1", or a time such as "今天18:30", shows that real matches are there and not
 * just the frame around them.
 */
const frontPageIsDrawn = () => /\d - \d|[今明]天\d\d:\d\d/.test(document.body?.textContent ?? "");

interface Screen {
  path: string;
  areDrawn: () => boolean;
}

/** The rows of the first list on a page that has nothing else: what React and the network cost by themselves. */
const plainPage: Screen = { path: "bench/plain.html", areDrawn: matchesAreDrawn };
/**
 * Has the same address as the front page: which of the two appears is up to the start tab ordered
 * from the server.
 */
const matchTab: Screen = { path: "", areDrawn: matchesAreDrawn };
const frontPage: Screen = { path: "", areDrawn: frontPageIsDrawn };

async function measureFirstScreen(): Promise<void> {
  note("first match list, slowed processor", await timeToStart(matchTab));
  note("  the same on a line like a phone's", await timeToStart(matchTab, phoneLine));
  note("  its JavaScript, gzipped", await scriptsBefore(matchesAreDrawn));
  note("  of a new user, from his 同意 to the list", await timeFromAgreement());
  // Has to come before the phones of the next measurement are made, since they learn the start tab
  // from the server on their first visit. It is set back below for the measurements that expect
  // the match list.
  await order("start_tab", { path: "/home" });
  note("matches on the front page, when the app opens with it", await timeToStart(frontPage));
  note("  its JavaScript, gzipped", await scriptsBefore(frontPageIsDrawn));
  await order("start_tab", { path: "/match" });
  // Each file is compressed by itself, as it would be sent, and the sizes are added up.
  const all = readdirSync("dist/assets").filter((name) => name.endsWith(".js"));
  note(
    "all the app's JavaScript, gzipped",
    kb(all.reduce((sum, name) => sum + gzipSync(readFileSync(`dist/assets/${name}`)).length, 0)),
  );
}

/**
 * How long a screen takes at the first start and at the next ones, and how many times as long as the plain page. A machine
 * that others use changes its speed from minute to minute, so they start in turns.
 */
async function timeToStart(screen: Screen, line?: Line): Promise<string> {
  // Both phones are warmed up before the first round, so that neither screen's own measurements
  // pay for it.
  const [plain, own] = [await knowPhone(plainPage, line), await knowPhone(screen, line)];
  // The order flips each round: own and plain, then plain and own, then own and plain again. A
  // drift in the machine's speed thus doesn't fall on one side alone.
  for (let round = 0; round < roundsOfStart; round++)
    for (const { startOn, known, first, next } of round % 2 ? [plain, own] : [own, plain]) {
      // A fresh phone gives one first start, the known one two further starts: after three rounds
      // there are 3 and 6 values for each screen.
      const phone = await bareBrowser.newPhone(appUrl);
      first.push(await startOn(phone));
      await phone.close();
      next.push(await startOn(known), await startOn(known));
    }
  await plain.known.close();
  await own.known.close();
  const compare = (kind: "first" | "next") => {
    // The ratio is what can be compared between machines: 900 ms against 600 ms on the plain page
    // is noted as "900 ms, 1.50 times the plain page".
    const [plainTime, time] = [middleOf(plain[kind]), middleOf(own[kind])];
    return `${ms(time)}, ${(time / plainTime).toFixed(2)} times the plain page`;
  };
  return `${compare("first")}; at the next ${compare("next")}`;
}

/** A phone that has shown the screen before, and how to measure its start. */
async function knowPhone({ path, areDrawn }: Screen, line: Line | undefined) {
  // Both functions are pasted as source text and run before the page's own scripts, so neither may
  // use anything from this module.
  const script = `(${noteFirstPicture})(${areDrawn})`;
  const startOn = async (phone: BarePhone, rest = 0) => {
    const page = await phone.open(`${appUrl}/${path}`, { slowdown: phoneSlowdown, line, script });
    // The value is a promise that the script has put there; evaluate waits until it is fulfilled,
    // so no polling from outside disturbs the start.
    const time = await page.evaluate(() => window.firstPicture!);
    // The page stays open for the rest after its time is taken, because closing it at once would
    // cut short what it still does in the background.
    await page.wait(rest);
    await page.close();
    return time;
  };
  const known = await bareBrowser.newPhone(appUrl);
  await startOn(known, 2_500); // the app learns its configuration
  await startOn(known, 500); // the browser keeps what it has compiled
  return { startOn, known, first: [] as number[], next: [] as number[] };
}

/** The list is loaded while a new user reads what he agrees to. */
async function timeFromAgreement(): Promise<string> {
  const times: number[] = [];
  for (let round = 0; round < roundsOfStart; round++) {
    const phone = await newPhone(true);
    const page = await openPage("", phoneSlowdown, phone);
    const agree = page.getByRole("button", { name: "同意", exact: true });
    await agree.waitFor();
    // Long enough for the list to load behind the question, so that what is timed is the
    // uncovering and not the network.
    await page.waitForTimeout(3_000);
    // Clicked and timed within the page, so the way between Playwright and the browser isn't
    // counted.
    times.push(await agree.evaluate(agreeAndSeeMatches));
    await phone.close();
  }
  return ms(middleOf(times));
}

/** Runs in the page. */
async function agreeAndSeeMatches(agree: HTMLElement): Promise<number> {
  const start = performance.now();
  agree.click();
  // Asks what lies on top in the middle of the screen. A list that is in the document but still
  // covered by the agreement doesn't end the wait.
  while (!document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.closest("[data-match]"))
    await new Promise(requestAnimationFrame);
  return performance.now() - start;
}

/** Runs in the page: tells when what is `areDrawn` was on the screen, as the browser says of a dot in the same frame. */
function noteFirstPicture(areDrawn: () => boolean): void {
  // Set up before the page has any content, so the promise is there whenever evaluate asks for it.
  window.firstPicture = new Promise((resolve) => {
    new PerformanceObserver((list) => {
      const [dot] = list.getEntries() as (PerformanceEntry & { renderTime: number })[];
      resolve(dot!.renderTime);
    }).observe({ type: "element" });
    const look = () => {
      // Looks once a frame. The dot is added in the callback that first finds the content, so the
      // browser paints both together.
      if (!areDrawn()) return requestAnimationFrame(look);
      const dot = document.createElement("p");
      // Marks the dot for the observer above. It has to be set before the dot is painted, or no
      // entry comes and the promise stays open.
      dot.setAttribute("elementtiming", "");
      // On top and inside the window: the browser reports an element's timing when it is painted
      // in view.
      dot.style.cssText = "position: fixed; top: 0; left: 0; z-index: 9999";
      dot.textContent = ".";
      document.body.append(dot);
    };
    requestAnimationFrame(look);
  });
}

/** What has come by the time the first screen is there, when the app opens for the second time. */
async function scriptsBefore(isDrawn: () => boolean): Promise<string> {
  const phone = await newPhone();
  await (await openPage("", 1, phone)).waitForTimeout(3_000); // the app learns its configuration
  const page = await openPage("", 1, phone);
  // Checked at each frame, so that little more than the first screen needs gets into the list of
  // resources.
  await page.waitForFunction(isDrawn, null, { polling: "raf" });
  const loaded = await page.evaluate(() =>
    performance.getEntriesByType("resource").map(({ name }) => new URL(name).pathname),
  );
  await phone.close();
  const scripts = loaded.filter((path) => path.endsWith(".js"));
  // The paths start with a slash and name the built files, which are compressed here to get a size
  // that doesn't depend on what the server sends.
  return kb(scripts.reduce((sum, path) => sum + gzipSync(readFileSync(`dist${path}`)).length, 0));
}

async function measureLongList(): Promise<void> {
  await order("crowd", { count: aLotOfMatches, restless: true });
  const page = await openPage("");
  await page.waitForFunction(matchesAreDrawn);
  await page.waitForTimeout(1_000);
  await page.getByRole("tab", { name: "全部" }).tap();
  // Leaves out rows inside an inert element, which are in the document but can't be used.
  const rows = page.locator("[data-match]:not([inert] *)");
  await page.waitForTimeout(1_000);
  // Tells how many of the 2,000 matches have a row in the document at once.
  note(`rows on the page, of ${aLotOfMatches} matches`, String(await rows.count()));

  const scrolling = await framesDuring(page, async () => {
    await page.mouse.move(180, 400);
    // 60 steps of 120 pixels, 16 ms apart: 7,200 pixels in about a second.
    for (let step = 0; step < 60; step++) {
      await page.mouse.wheel(0, 120);
      await page.waitForTimeout(16);
    }
  });
  // A screen with 60 frames a second takes 16.7 ms for each, so one of more than 20 ms came late.
  note(
    "scrolling: frames over 20 ms",
    `${scrolling.filter((frame) => frame > 20).length} of ${scrolling.length}`,
  );

  const tasks: number[] = [];
  // The longest task is taken from each reload, and then the middle of those, so one unlucky round
  // doesn't decide the figure.
  for (let round = 0; round < rounds; round++)
    tasks.push(await longestTaskDuring(page, () => page.evaluate(reloadMatches)));
  note("reload in which every score changed: longest task", ms(middleOf(tasks)));
  await page.context().close();
  // The crowd is set back to 0, so the next measurement starts from the usual matches.
  await order("crowd", { count: 0 });
}

/** Runs in the page: what Playwright asks of it meanwhile would count too. */
async function reloadMatches(): Promise<void> {
  // Read anew each time, as a reload may replace the element and not just its text.
  const firstRow = () => document.querySelector("[data-match]:not([inert] *)")!.textContent;
  const before = firstRow();
  const tab = document.querySelector<HTMLElement>("nav [aria-current]")!;
  tab.click();
  tab.click();
  // Relies on the restless crowd: the wait ends when the text of the first row differs from what
  // it was.
  while (firstRow() === before) await new Promise(requestAnimationFrame);
  // Leaves time for the work that follows the first changed row, so that it still falls into the
  // trace.
  await new Promise((resolve) => setTimeout(resolve, 200));
}

async function measureMatchPage(): Promise<void> {
  await order("crowd", { count: 300, restless: true });
  // Frames of all rounds are gathered here and counted together, not averaged round by round.
  const dragging: number[] = [];
  const collapsing: number[] = [];
  let atRest = 0;
  for (let round = 0; round < rounds; round++) {
    const page = await openPage("", phoneSlowdown);
    await page.waitForFunction(matchesAreDrawn);
    await page.waitForTimeout(4_000); // the app has started
    await page.evaluate(() =>
      document.querySelector<HTMLElement>("[data-match]:not([inert] *) button")!.click(),
    );
    const live = page.getByText("文字直播");
    await live.waitFor();
    await page.waitForTimeout(1_000);
    // Remembered to prove that the drag works. A finger that scrolls nothing would yield smooth
    // frames and a fine but empty figure, so the round fails instead.
    const { y } = (await live.boundingBox())!;
    dragging.push(...(await framesDuring(page, () => drag(page, 700, 400))));
    if ((await live.boundingBox())!.y >= y) throw new Error("The finger has moved nothing");
    // Back down by the same way, which opens the head again before the wheel is tried.
    dragging.push(...(await framesDuring(page, () => drag(page, 400, 700))));
    collapsing.push(...(await framesDuring(page, () => wheelDownAndUp(page))));
    await page.waitForTimeout(1_000);
    atRest = await framesAtRest(page);
    await page.context().close();
  }
  note(
    `  its head collapses and opens ${rounds} times: frames over 20 ms`,
    `${collapsing.filter((frame) => frame > 20).length} of ${collapsing.length}`,
  );
  note("  the same under a finger", `${dragging.filter((frame) => frame > 20).length} of ${dragging.length}`);
  note("  frames a second while nobody touches it", atRest.toFixed(1));
  await order("crowd", { count: 0 });
}

async function wheelDownAndUp(page: Page): Promise<void> {
  await page.mouse.move(180, 500);
  for (let step = 0; step < 60; step++) {
    // 30 steps of 10 pixels down and 30 up, so 300 pixels each way, ending where it began.
    await page.mouse.wheel(0, step < 30 ? 10 : -10);
    await page.waitForTimeout(16);
  }
}

/** Several steps come with each frame, and none waits for the page, as under a real finger. */
async function drag(page: Page, from: number, to: number): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...touchPoints: { x: number; y: number }[]) =>
    devtools.send("Input.dispatchTouchEvent", { type, touchPoints });
  await touch("touchStart", { x: 180, y: from });
  // Kept without awaiting them one by one: a slow page would otherwise slow the finger down and
  // hide its own delay.
  const moves: Promise<unknown>[] = [];
  for (let step = 1; step <= 60; step++) {
    // Moves in even steps: from 700 to 400, step 30 of 60 is at 550.
    moves.push(touch("touchMove", { x: 180, y: from + ((to - from) * step) / 60 }));
    await page.waitForTimeout(8);
  }
  // All moves must have been taken before the finger is lifted, or some would belong to no touch.
  await Promise.all(moves);
  await touch("touchEnd");
}

/** What the user waits for after a tap on a match. */
async function measureTapOnMatch(): Promise<void> {
  await order("crowd", { count: 300, restless: true });
  const made: number[] = [];
  const seen: number[] = [];
  for (let round = 0; round < rounds; round++) {
    // A new phone for each round, so that the match page is opened for the first time every time.
    const phone = await bareBrowser.newPhone(appUrl);
    const page = await phone.open(`${appUrl}/`, { slowdown: phoneSlowdown });
    await page.wait(6_000); // the user looks for a match
    // The inner call installs the listeners and tells where to tap, so they are in place before
    // the finger comes down.
    await page.tap(await page.evaluate(watchFirstMatch));
    // Has to outlast the opening: both figures are 0 until they are written.
    await page.wait(2_000);
    const opening = await page.evaluate(() => window.opening_of_match!);
    made.push(opening.made);
    seen.push(opening.seen);
    await phone.close();
  }
  note("from a tap on a match to its page, slowed processor", ms(middleOf(made)));
  note("  from the finger's leaving to the page on the screen", ms(middleOf(seen)));
  await order("crowd", { count: 0 });
}

/** Runs in the page. Gives where the first match is. */
function watchFirstMatch(): { x: number; y: number } {
  const row = document.querySelector("[data-match]:not([inert] *) button")!;
  // Shared by the two listeners and by `window`, so later writes are seen by the call that
  // collects them.
  const opening = { made: 0, seen: 0 };
  window.opening_of_match = opening;
  // Counts from the click to the header of the competition page at the top, looking once a frame.
  row.addEventListener("click", async () => {
    const start = performance.now();
    while (!document.querySelector("[data-state=top][data-route^='/competition'] header"))
      await new Promise(requestAnimationFrame);
    opening.made = performance.now() - start;
  });
  new PerformanceObserver((list) => {
    // Lasts until the browser has shown what the click led to.
    for (const { name, duration } of list.getEntries()) if (name === "click") opening.seen = duration;
  }).observe({ type: "event" });
  const { x, y, width, height } = row.getBoundingClientRect();
  return { x: x + width / 2, y: y + height / 2 };
}

async function measureStream(): Promise<void> {
  await order("crowd", { count: 300, restless: true });
  const reply = await fetch(`${appUrl}/match/app-fb-do/matchAll`, {
    method: "POST",
    body: JSON.stringify({ d: {}, m: "" }),
  });
  const matches: { id: number; video: number }[] = (await reply.json()).d;
  // Takes the first match that has a video; the crowd has to contain one.
  const { id } = matches.find(({ video }) => video)!;
  const times: number[] = [];
  const plainTimes: number[] = [];
  for (let round = 0; round < rounds; round++) {
    const page = await openPage(`#/competition/competitiondetail?id=${id}`, phoneSlowdown);
    await page.getByRole("button", { name: "视频直播", exact: true }).waitFor();
    await page.waitForTimeout(2_000);
    times.push(await page.evaluate(playMatch));
    // The plain page gets the very stream that the app has just played, so the difference between
    // the two is the app's own share.
    const address = await page.locator("video").evaluate((video: HTMLVideoElement) => video.src);
    // Closed before the plain page opens, so that the two don't play at the same time.
    await page.context().close();

    const plain = await openPage("bench/stream.html", phoneSlowdown);
    // The function comes from the page's own script, which may not have run yet when the
    // navigation is committed.
    await plain.waitForFunction(() => "playStream" in window);
    plainTimes.push(await plain.evaluate((stream) => playStream(stream), address));
    await plain.context().close();
  }
  note("from a tap to the first picture of a match, slowed processor", ms(middleOf(times)));
  note("  the same stream on a plain page with hls.js", ms(middleOf(plainTimes)));
  await order("crowd", { count: 0 });
}

/** Runs in the page. */
async function playMatch(): Promise<number> {
  const start = performance.now();
  document.querySelector<HTMLElement>("[data-state=top] button[aria-label=视频直播]")!.click();
  // The element appears only some time after the click, so it is awaited first. The callback then
  // fires when a frame of the video is presented, not when playing is merely requested.
  while (!document.querySelector("video")) await new Promise(requestAnimationFrame);
  await new Promise((resolve) => document.querySelector("video")!.requestVideoFrameCallback(resolve));
  return performance.now() - start;
}

/** Hundreds write, some give something, and the user writes as well. */
async function measureBusyRoom(): Promise<void> {
  await order("crowd", { count: 300, restless: true });
  const { liveId: roomId } = await (await order("room", { price: 0, mode: 1 })).json();
  const phone = await bareBrowser.newPhone(appUrl);
  const address = `${appUrl}/#/expertLive/expertLivePage?liveId=${roomId}`;
  const page = await phone.open(address, { slowdown: phoneSlowdown });
  await page.wait(12_000); // the server learns who is in the room
  // 200 lines a second for 12 seconds, 2,400 in all. Watching and the first 16 letters take about
  // 8.4 seconds of planned waits, so the room is still busy while they are typed.
  await order("room", { roomId, crowd: { perSecond: 200, seconds: 12 } });
  for (const id of [4, 7, 6]) await order("host", { roomId, gift: { id } });
  await page.wait(1_000);
  const watching = await page.evaluate(framesWhileWatching, 4_000);
  note(
    "a room with 200 lines a second, slowed processor: frames over 50 ms",
    `${watching.filter((frame) => frame > 50).length} of ${watching.length}`,
  );
  // Starts observing the keys, then taps the button to write, so that no letter is missed.
  await page.tap(await page.evaluate(watchLetters));
  await page.wait(1_000);
  const timeOfLetter = async () => {
    for (const key of "abcdefghijklmnop") {
      await page.send("Input.dispatchKeyEvent", { type: "keyDown", key, text: key });
      await page.send("Input.dispatchKeyEvent", { type: "keyUp", key });
      await page.wait(150);
    }
    // splice(0) takes the letters out of the page's array, so the second call counts none of the
    // first.
    return ms(middleOf(await page.evaluate(() => window.letters!.splice(0))));
  };
  note("  from a key to its letter on the screen", await timeOfLetter());
  // By now the crowd's 12 seconds have passed, and the same typing shows what the app costs in a
  // quiet room.
  await page.wait(8_000);
  note("  the same while nobody else writes", await timeOfLetter());
  await phone.close();
  await order("crowd", { count: 0 });
}

/** Runs in the page. */
async function framesWhileWatching(forMs: number): Promise<number[]> {
  const frames: number[] = [];
  // The first frame just marks the start, so the wait for it isn't counted as a frame. Its time
  // stamp and the later ones come from the same clock.
  const start = await new Promise(requestAnimationFrame);
  for (let last = start; last - start < forMs; ) {
    const now = await new Promise(requestAnimationFrame);
    frames.push(now - last);
    last = now;
  }
  return frames;
}

/** Runs in the page. Gives where one begins to write. */
function watchLetters(): { x: number; y: number } {
  const letters: number[] = [];
  window.letters = letters;
  // By default only events of 104 ms or more are reported. 16 is the lowest threshold the browser
  // accepts, so quicker letters leave no entry.
  new PerformanceObserver((list) => {
    // Lasts until the browser has shown what the key led to.
    for (const { name, duration } of list.getEntries()) if (name === "keydown") letters.push(duration);
  }).observe({ type: "event", durationThreshold: 16 } as PerformanceObserverInit);
  const pill = [...document.querySelectorAll("button")].find((button) =>
    button.textContent.includes("说一说"),
  )!;
  const { x, y, width, height } = pill.getBoundingClientRect();
  return { x: x + width / 2, y: y + height / 2 };
}

async function measureGateway(): Promise<void> {
  const page = await openPage("bench/gateway.html");
  // Waits until the page's script has defined the function that the next call uses.
  await page.waitForFunction(() => "readEncryptedReply" in window);
  const { ms: time, bytes, longestFrame } = await page.evaluate(() => readEncryptedReply());
  note(`encrypted reply of ${kb(bytes)}`, `${ms(time)}, longest frame meanwhile ${ms(longestFrame)}`);
  await page.context().close();
}

/** How long the page took for each frame while `act` ran. */
async function framesDuring(page: Page, act: () => Promise<void>): Promise<number[]> {
  // Starts a loop in the page that notes the time between frames until the array is taken off
  // `window`. One measurement at a time: a second would share that name.
  await page.evaluate(() => {
    const frames: number[] = [];
    let last = performance.now();
    const frame = (now: number) => {
      frames.push(now - last);
      last = now;
      if (window.frames_of_bench) requestAnimationFrame(frame);
    };
    window.frames_of_bench = frames;
    requestAnimationFrame(frame);
  });
  await act();
  return page.evaluate(() => {
    // Kept in a variable before the name is cleared, which also ends the loop at its next frame.
    const frames = window.frames_of_bench!;
    window.frames_of_bench = undefined;
    return frames;
  });
}

/**
 * The part of Chromium's trace format that is used here.
 */
interface TraceEvent {
  name: string;
  tid: number;
  pid: number;
  /** Start and duration in microseconds. */
  ts: number;
  /**
   * Missing for events without a length, which then count as 0.
   */
  dur?: number;
  args: { name?: string };
}

/** What the browser did while `act` ran. */
async function traceDuring(
  page: Page,
  categories: string[],
  act: () => Promise<void>,
): Promise<TraceEvent[]> {
  // There is one trace for the whole browser, so it must be stopped before another begins, and it
  // can hold events of other processes as well.
  await browser.startTracing(page, { categories });
  await act();
  const trace: { traceEvents: TraceEvent[] } = JSON.parse(String(await browser.stopTracing()));
  return trace.traceEvents;
}

/** How often a second the page is drawn anew while nobody touches it. */
async function framesAtRest(page: Page): Promise<number> {
  const seconds = 4;
  const events = await traceDuring(page, ["disabled-by-default-devtools.timeline.frame"], () =>
    page.waitForTimeout(seconds * 1_000),
  );
  // 10 frames drawn in the 4 seconds are 2.5 a second.
  return events.filter(({ name }) => name === "DrawFrame").length / seconds;
}

/** How long the app's scripts kept the page busy at a stretch while `act` ran. */
async function longestTaskDuring(page: Page, act: () => Promise<void>): Promise<number> {
  const traceEvents = await traceDuring(page, ["toplevel", "blink", "devtools.timeline"], act);
  // Threads are named by events of their own, whose `args.name` is the thread's name. Those events
  // tell which threads are the main ones of a page.
  const threads = traceEvents.filter(({ args }) => args.name === "CrRendererMain");
  // Process and thread are compared together, as a thread's number alone need not be unique across
  // processes.
  const events = traceEvents.filter(({ pid, tid }) => threads.some((it) => it.pid === pid && it.tid === tid));
  const named = (names: RegExp) => events.filter(({ name }) => names.test(name));
  // A part belongs to a task when it starts within it. With a task from 1,000 to 1,500, a part at
  // 1,499 counts and one at 1,500 doesn't.
  const holds = (task: TraceEvent, parts: TraceEvent[]) =>
    parts.some(({ ts }) => ts >= task.ts && ts < task.ts + (task.dur ?? 0));
  const scripts = named(/^(FunctionCall|RunMicrotasks)$/);
  // Playwright has the browser copy every reply, which takes longer than what the app does with it; and the browser
  // tidies up its memory when it likes.
  const others = named(/DidFinishLoadingBody$|^MajorGC$/);
  // Keeps tasks that ran scripts, and drops a task entirely if one of the others falls into it,
  // even if the app's scripts ran there too.
  const tasks = named(/RunTask$/).filter((task) => holds(task, scripts) && !holds(task, others));
  // From microseconds to milliseconds. Needs at least one task, since Math.max of nothing is
  // -Infinity.
  return Math.max(...tasks.map(({ dur = 0 }) => dur)) / 1_000;
}

/**
 * Sends an instruction to the demo part of the server. Awaiting it before opening a page makes
 * sure that the page finds the new state.
 */
const order = (control: string, body: object) =>
  fetch(`${appUrl}/demo/${control}`, { method: "POST", body: JSON.stringify(body) });

/**
 * The names by which code in the page and code out here meet. The members of Window are set by
 * functions sent from this module, the two functions by the plain pages.
 */
declare global {
  interface Window {
    frames_of_bench?: number[];
    letters?: number[];
    firstPicture?: Promise<number>;
    opening_of_match?: { made: number; seen: number };
  }
  function playStream(address: string): Promise<number>;
  function readEncryptedReply(): Promise<{ ms: number; bytes: number; longestFrame: number }>;
}
