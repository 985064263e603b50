/*
 * Follows one video through the app: in the head of a match, on the whole screen, in a live room,
 * in the small window and behind another app. The helper playing tells where it plays, as the path
 * of a page, as "window", or as an empty string when nothing does. Most steps change something,
 * poll until that answer fits, and only then go on, because players need time to start. The demo
 * backend moves, ends and restarts streams in between.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test, vi } from "vitest";
import { askBackend, demo, openApp } from "./app.ts";
import { openFreeRoom, playing } from "./live_rooms.ts";
import { follow, onTop, seeOnTop, tap } from "./steps.ts";
import { fingerOn } from "./touch.ts";

// The first picture takes a busy machine half a minute.
vi.setConfig({ expect: { poll: { timeout: 60_000 } }, testTimeout: 240_000 });

beforeEach(async () => {
  // The reset goes first, so that the crowd is added to a fresh state.
  await demo("reset");
  await demo("crowd", { count: 300, restless: true });
});

const sourceOf = (page: Page) => page.locator("video").evaluate((video: HTMLVideoElement) => video.src);

/**
 * Judges by the shape of the app's frame: wider than high counts as the whole screen.
 */
const isWide = (page: Page) =>
  page.locator(".app_frame").evaluate((frame) => frame.clientWidth > frame.clientHeight);

/** The controls over a picture fade; a tap on it brings them back. */
async function control(page: Page, name: string) {
  const button = onTop(page).getByRole("button", { name, exact: true });
  const areGone = () =>
    button.evaluate((element) => getComputedStyle(element.closest("[data-shown]")!).opacity === "0");
  // The picture is tapped only when the controls have faded out completely. The click is then
  // dispatched straight to the button, so it works even if they fade again in the meantime.
  if (await areGone()) await page.touchscreen.tap(180, 110);
  await button.dispatchEvent("click");
}

/** The id of a match that is on and can be watched. */
async function findMatchWithVideo(): Promise<number> {
  const matches =
    await askBackend<{ id: number; status: string; video: number }[]>("/match/app-fb-do/matchAll");
  // Needs a status other than "1" and "7" and a video that is set. With no such match, reading the
  // id throws and the test fails here.
  return matches.find(({ status, video }) => status !== "1" && status !== "7" && video)!.id;
}

test("a match's video plays in its head, from another source, on the whole screen, and ends with the page", async () => {
  const page = await openApp(`/competition/competitiondetail?id=${await findMatchWithVideo()}`);
  await tap(page, "视频直播");
  await expect.poll(() => playing(page)).toBe("/competition/competitiondetail");
  // Read once the video plays, so there is a real source to compare with. A changed source alone
  // proves little, so playing is polled again after the switch.
  const first = await sourceOf(page);
  await control(page, "换数据源");
  await tap(page, "标清");
  await expect.poll(() => sourceOf(page)).not.toBe(first);
  await expect.poll(() => playing(page)).toBe("/competition/competitiondetail");

  const openTab = () =>
    onTop(page).getByRole("tablist").first().getByRole("tab", { selected: true }).innerText();
  const firstTab = await openTab();
  // A swipe of 280 pixels to the left, below the picture, opens another tab. With the first one
  // still open, a page that had forgotten its tab on the way back from the whole screen would go
  // unnoticed.
  await (await fingerOn(page)).drag({ from: [330, 600], to: [50, 600] });
  await expect.poll(openTab).not.toBe(firstTab);
  const tab = await openTab();
  await control(page, "全屏");
  await expect.poll(() => isWide(page)).toBe(true);
  // Going back may only leave the whole screen; the page and its tab have to be there still.
  // Escape is tried the same way afterwards.
  await page.goBack();
  await expect.poll(() => isWide(page)).toBe(false);
  expect(await openTab()).toBe(tab);
  await control(page, "全屏");
  await expect.poll(() => isWide(page)).toBe(true);
  await page.keyboard.press("Escape");
  await expect.poll(() => isWide(page)).toBe(false);

  // Moved away, it is found again without a touch.
  const before = await sourceOf(page);
  await demo("stream", { move: true });
  await expect.poll(() => sourceOf(page)).not.toBe(before);
  await expect.poll(() => playing(page)).toBe("/competition/competitiondetail");

  await control(page, "关闭直播");
  await expect.poll(() => page.locator("video").count()).toBe(0);
});

test("a live room goes on in the small window and comes back; a video of a match ends it", async () => {
  const room = await openFreeRoom();
  const page = await openApp(`/expertLive/expertLivePage?liveId=${room.liveId}`);
  await expect.poll(() => playing(page)).toBe("/expertLive/expertLivePage");
  await control(page, "全屏");
  await expect.poll(() => isWide(page)).toBe(true);
  // The first way back leaves the whole screen, and only the second leaves the room, which then
  // goes on in the small window.
  await tap(page, "返回");
  await expect.poll(() => isWide(page)).toBe(false);
  await tap(page, "返回");
  await expect.poll(() => playing(page)).toBe("window");

  const small = page.getByRole("region", { name: "直播小窗" });
  const finger = await fingerOn(page);
  await finger.drag({ from: [260, 450], to: [80, 300] });
  // Let go at some distance from the side, the window has to end up right at the left edge.
  await expect.poll(async () => (await small.boundingBox())!.x).toBe(0);

  // A room that can't be had changes nothing.
  await page.route("**/plan/app-live/room", (route) => route.fulfill({ status: 500 }));
  // A busy machine may miss what is shown for two seconds.
  await vi.waitFor(async () => {
    // Each try taps again and looks for the message for five seconds, since one that was missed
    // doesn't come back without a new tap.
    await page.getByRole("button", { name: "回到直播间" }).tap();
    await page
      .getByText(/异常|失败/)
      .first()
      .waitFor({ timeout: 5_000 });
  }, 60_000);
  await expect.poll(() => playing(page)).toBe("window");
  // Lifts the failure, so the same button now leads back into the room.
  await page.unrouteAll();

  await page.getByRole("button", { name: "回到直播间" }).tap();
  await expect.poll(() => playing(page)).toBe("/expertLive/expertLivePage");
  await tap(page, "返回");
  await expect.poll(() => playing(page)).toBe("window");
  const match = await findMatchWithVideo();
  await follow(page, `/competition/competitiondetail?id=${match}`);
  await expect.poll(() => playing(page)).toBe("window");
  // The stream is named after the match, so match 12 has match_12_1.
  const name = `match_${match}_1`;
  // Ended before the tab is opened, so the match's video fails at first and the room must keep the
  // window.
  await demo("stream", { state: "gone", name });
  await tap(page, "视频直播");
  await seeOnTop(page, "视频源异常");
  expect(await playing(page)).toBe("window"); // there is nothing else to see yet
  await demo("stream", { state: "playing", name });
  // The window goes away without a touch, as soon as the match's stream can be played.
  await expect.poll(() => small.count()).toBe(0);

  // On the way back from a room it goes on, and the match's video waits.
  await follow(page, `/expertLive/expertLivePage?liveId=${room.liveId}`);
  await expect.poll(() => playing(page)).toBe("/expertLive/expertLivePage");
  await tap(page, "返回");
  // The play button shows that the match's video stands still; after that one look at what plays
  // is enough.
  await onTop(page).getByRole("button", { name: "播放" }).waitFor();
  expect(await playing(page)).toBe("window");
});

test("another app covers the room: its sound goes on, and its picture comes back", async () => {
  const room = await openFreeRoom();
  const page = await openApp(`/expertLive/expertLivePage?liveId=${room.liveId}`);
  await expect.poll(() => playing(page)).toBe("/expertLive/expertLivePage");

  // Pulled out headphones pause it, until the user plays it again.
  await page.evaluate(() => document.querySelector("video")!.pause());
  await tap(page, "播放");
  await expect.poll(() => playing(page)).toBe("/expertLive/expertLivePage");
  const played = () => page.locator("video").evaluate((video: HTMLVideoElement) => video.currentTime);
  // Some seconds must have been played before the page is covered, so the player is well under
  // way.
  await expect.poll(played).toBeGreaterThan(2);

  /** As a phone does it: nobody sees the page, so its video stands still. */
  const cover = (isCovered: boolean) =>
    page.evaluate((hidden) => {
      // Properties set on the document itself hide the browser's own. They must be configurable,
      // or uncovering could not define them a second time. The event comes after both, as its
      // listeners may read them.
      Object.defineProperty(document, "hidden", { value: hidden, configurable: true });
      Object.defineProperty(document, "visibilityState", {
        value: hidden ? "hidden" : "visible",
        configurable: true,
      });
      document.dispatchEvent(new Event("visibilitychange"));
      if (hidden) document.querySelector("video")!.pause();
    }, isCovered);
  // What the page reports to the system as its playback state. It must say "playing" while the
  // covered video is paused, and "none" once the picture is back.
  const heard = () => page.evaluate(() => navigator.mediaSession.playbackState);
  await cover(true);
  await expect.poll(heard).toBe("playing");
  expect(await playing(page)).toBe("");
  await cover(false);
  await expect.poll(() => playing(page)).toBe("/expertLive/expertLivePage");
  await expect.poll(heard).toBe("none");
});
