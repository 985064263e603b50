/*
 * Plays short videos with taps and drags and checks which one runs, on which page and whether its
 * neighbours keep still. `shown` and `playing` read the video elements in the page, while
 * `current` narrows a search to the selected page of the vertical pager. Since playback starts and
 * ends in its own time, states that are still to come are polled. Tests that swipe do so with
 * `fingerOn`, as a pager is moved by touches and not by clicks.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test, vi } from "vitest";
import { askBackend, demo, openApp } from "./app.ts";
import { onTop, see, tap } from "./steps.ts";
import { fingerOn } from "./touch.ts";

// The first picture takes a busy machine half a minute.
vi.setConfig({ expect: { poll: { timeout: 60_000 } }, testTimeout: 240_000 });

beforeEach(() => demo("reset"));

/** The video on the screen, when there is one that has begun. */
const shown = (page: Page) =>
  page.evaluate(() => {
    const [video] = [...document.querySelectorAll("video")].filter((video) => video.checkVisibility());
    // A `currentTime` of 0 counts as no video: one that has loaded but hasn't begun gives null,
    // just as an empty screen does.
    return video?.currentTime
      ? { isPlaying: !video.paused, page: video.closest<HTMLElement>("[data-route]")!.dataset.route }
      : null;
  });

/** How many can be heard, seen or not. */
const playing = (page: Page) =>
  page.evaluate(() => [...document.querySelectorAll("video")].filter(({ paused }) => !paused).length);

/** What belongs to the video on the screen, and not to its neighbours. */
const current = (page: Page) => onTop(page).locator("[data-vertical=true] > [data-selected=true]");

test("the tapped video of an expert plays, fills the screen and plays on; the next one waits for a tap", async () => {
  const expertId = "1001"; // who makes the most of them, so that one always comes after the first that is wide
  const videos = await askBackend<{ title: string; imgRatio: string }[]>(
    "/info/app-publish-do/listWithUserHome",
    { data: { expertId, type: 3 }, page: 1, pageSize: 20 },
  );
  // The first video wider than high. The expert needs one among these twenty and another after it,
  // because `videos[place]` and `videos[place + 1]` are both used unchecked.
  const place = videos.findIndex(({ imgRatio }) => Number(imgRatio) > 1);
  const page = await openApp(`/expert/detail?expertId=${expertId}&index=4`);
  const { title } = videos[place]!;
  await onTop(page).getByRole("button").filter({ hasText: title }).first().tap();
  await current(page).getByText(title).waitFor();
  expect(await shown(page)).toBeNull();
  await current(page).getByRole("button", { name: "播放视频" }).tap();
  await expect.poll(() => shown(page)).toEqual({ isPlaying: true, page: "/shortVideo/list" });

  await current(page).getByRole("button", { name: "全屏观看" }).tap();
  await expect.poll(() => shown(page)).toEqual({ isPlaying: true, page: "/shortVideo/preview" });
  await tap(page, "返回");
  await expect.poll(() => shown(page)).toEqual({ isPlaying: true, page: "/shortVideo/list" });

  // Near its end it is over at once, and waits for a tap again.
  const finger = await fingerOn(page);
  const { x, y, width, height } = (await current(page).getByRole("slider").boundingBox())!;
  const line = y + height / 2;
  // Starts 20 points inside the slider and ends just before its right edge: on one 300 points wide
  // the finger goes from 20 to 294. The little that is left is then played to its end, which
  // brings back the button waited for below.
  await finger.drag({ from: [x + 20, line], to: [x + width * 0.98, line] });
  await current(page).getByRole("button", { name: "播放视频" }).waitFor({ timeout: 60_000 });
  await current(page).getByRole("button", { name: "播放视频" }).tap();
  await expect.poll(() => shown(page)).toEqual({ isPlaying: true, page: "/shortVideo/list" });

  await finger.drag({ from: [180, 700], to: [180, 100] });
  await current(page)
    .getByText(videos[place + 1]!.title)
    .waitFor();
  // `shown` would miss a neighbour that plays on out of sight; this count includes it.
  await expect.poll(() => playing(page)).toBe(0);
  expect(await current(page).locator("video").count()).toBe(0);
});

test("a video further down under 发现 fills the screen, and is still the one that is shown", async () => {
  const page = await openApp();
  await tap(page, "发现");
  await onTop(page).getByRole("tab", { name: "视频" }).tap();
  const caption = current(page).getByText(/^@/).locator("..");
  const fillScreen = current(page).getByRole("button", { name: "全屏观看" });
  const finger = await fingerOn(page);
  let shownNow = "";
  // The first video is left in any case, so the one found lies further down. The caption has to
  // change before the button is looked for, because `count()` doesn't wait and would still be
  // asked about the video before.
  do {
    shownNow = await caption.innerText();
    await finger.drag({ from: [180, 700], to: [180, 100] });
    await expect.poll(() => caption.innerText()).not.toBe(shownNow);
  } while ((await fillScreen.count()) === 0); // only some lie on their side
  shownNow = await caption.innerText();
  const phone = await page.context().newCDPSession(page);
  // Gives the emulated phone a strip of 47 points at the top and 34 at the bottom that pages
  // usually keep clear, to show that the video takes no notice of them.
  await phone.send("Emulation.setSafeAreaInsetsOverride", { insets: { top: 47, bottom: 34 } });
  await fillScreen.tap();
  await expect.poll(() => shown(page)).toEqual({ isPlaying: true, page: "/shortVideo/preview" });
  // The bounding box is measured after a rotation, so the height of a turned video is its long
  // side, which has to fill the whole height of the screen.
  await expect
    .poll(async () => (await onTop(page).locator("video").boundingBox())?.height, {
      message: "it lies on its side, also beside the phone's camera",
    })
    .toBeCloseTo(page.viewportSize()!.height);
  await page.keyboard.press("Escape");
  await expect.poll(() => shown(page)).toEqual({ isPlaying: true, page: "/main" });
  expect(await caption.innerText()).toBe(shownNow);
});

test("a video that can't be played says so, and plays at the next try", async () => {
  await demo("videos", { areGone: true });
  const page = await openApp("/shortVideo");
  await current(page).getByRole("button", { name: "播放视频" }).tap();
  await see(page, "视频加载失败，请重试");
  // The files must be back before the tap, or the second try would fail like the first.
  await demo("videos", { areGone: false });
  await current(page).getByText("重新加载").tap();
  await expect.poll(() => shown(page)).toEqual({ isPlaying: true, page: "/shortVideo" });
  await page.goBack();
  await expect.poll(() => page.locator("video").count()).toBe(0);
});
