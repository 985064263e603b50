/*
 * Runs the list controller together with the real feed against a fake backend and looks at the
 * rows and the selected index. Selecting a tab stands for a swipe: it makes the controller fetch
 * details of the shown video and, when at most two follow, the next page. The tests cover paging
 * and starting again, lists handed over or named by a link, and late, changed or failed answers.
 */
import { expect, test, vi } from "vitest";
import { AppEventBus, EventBusMsgType } from "../core/event_bus.ts";
import { accept, fakeBackend, slowBackend, unreachable } from "../core/testing/fake_backend.ts";
import { openController } from "../kit/testing/open_controller.ts";
import type { ShortVideosArguments } from "../pages/news_pages.ts";
import { ShortVideoListController } from "./short_video_list_controller.ts";

/**
 * Type 3 passes the feed's filter for videos; the rows with type 1 below don't.
 */
const videoOf = (id: number) => ({ id, type: 3, video: `/${id}.mp4` });
const videosFrom = (first: number, count: number) =>
  Array.from({ length: count }, (_, index) => videoOf(first + index));
const idsOf = ({ videos }: ShortVideoListController) => videos.rows.map(({ video }) => video.id);

const list = "/info/app-do/list";
const info = "/info/app-do/news/info";
const published = "/info/app-publish-do/listWithUserHome";

/**
 * A timeout runs after the promise callbacks that are already queued, so the fake answers have
 * been taken in by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

async function openFeed(wish?: ShortVideosArguments) {
  const feed = openController(new ShortVideoListController(wish));
  await settled();
  return feed;
}

test("a feed holds what can be played, and begins again at its end with places of their own", async () => {
  // Page 1 has four playable rows, page 2 none, and page 3 repeats video 4 and adds 5.
  const pages = [
    [...videosFrom(1, 4), { id: 90, type: 1 }, { ...videoOf(91), video: "" }],
    [{ id: 92, type: 1 }],
    [videoOf(4), videoOf(5)],
  ];
  const calls = fakeBackend({
    [list]: (data) => accept({ rows: pages[(data as { page: number }).page - 1] ?? [] }),
  });
  const feed = await openFeed();
  expect(idsOf(feed)).toEqual([1, 2, 3, 4]);

  // Of four rows two still follow, which is few enough to load: page 2 is skipped, and page 3
  // brings just the 5.
  feed.tabs.select(1);
  await settled();
  expect(idsOf(feed)).toEqual([1, 2, 3, 4, 5]);
  // At index 2 again two follow; page 4 is empty, so the five videos are appended once more. At
  // index 3 six follow, and nothing is fetched.
  for (const index of [2, 3]) {
    feed.tabs.select(index);
    await settled();
  }
  expect(idsOf(feed)).toEqual([1, 2, 3, 4, 5, 1, 2, 3, 4, 5]);
  // Rows are told apart by key, not by video: equal keys would make the repeated ones clash.
  expect(new Set(feed.videos.rows.map(({ key }) => key)).size).toBe(10);

  pages.push([videoOf(6)]); // has just been published
  // One row follows. The repeated rows carry page 3, so page 4 is asked for a second time and now
  // has video 6.
  feed.tabs.select(8);
  await settled();
  expect(idsOf(feed).at(-1)).toBe(6);
  // Pages 1, 2, 3, 4 and 4 again.
  expect(calls.filter(([path]) => path === list)).toHaveLength(5);
});

/**
 * The first has no address and is dropped, which puts video 3 at index 1.
 */
const given = [{ ...videoOf(1), video: "" }, ...videosFrom(2, 3)];

test.each<[string, ShortVideosArguments, number[], number]>([
  ["starts at the one that was tapped", { id: 3, expertId: "7", videos: given }, [2, 3, 4, 8, 9], 1],
  [
    "shows only those when they are all",
    { id: 3, expertId: "7", videos: given, isSingle: true },
    [2, 3, 4],
    1,
  ],
  ["asks for the one that a link names", { id: 5, expertId: "7" }, [5, 8, 9], 0],
  ["shows a video that no expert has published", { id: 5 }, [5], 0],
])("a list of videos %s", async (_, wish, ids, index) => {
  fakeBackend({
    [info]: (data) => accept(videoOf((data as { id: number }).id)),
    // Pages 1 and 2 bring the same rows because the cases start differently: three videos handed
    // over count as page 1, so page 2 follows; one from a link counts as page 0, so page 1
    // follows.
    [published]: (data) => accept((data as { page: number }).page < 3 ? videosFrom(8, 2) : []),
  });
  const feed = await openFeed(wish);
  expect(idsOf(feed)).toEqual(ids);
  expect(feed.tabs.index).toBe(index);
});

test("who was live when the video came, and turns out not to be, leads to his home", async () => {
  let roomId: number | null = 5;
  // Reads `roomId` at each request, so the assignment below changes the next answer.
  fakeBackend({ [info]: () => accept({ ...videoOf(1), roomId }) });
  const feed = await openFeed({ id: 1 });
  const shownRoom = () => feed.videos.rows[0]!.video.roomId;
  expect(shownRoom()).toBe(5);
  roomId = null;
  AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded);
  await settled();
  expect(shownRoom()).toBeNull();
});

test("a page that didn't come changes nothing, and is asked for again with the next swipe", async () => {
  let isOnline = true;
  fakeBackend({
    [list]: (data) =>
      isOnline ? accept({ rows: videosFrom((data as { page: number }).page * 10, 4) }) : unreachable,
  });
  const feed = await openFeed();
  const { rows } = feed.videos;
  isOnline = false;
  feed.tabs.select(2);
  await settled();
  // One row follows index 2, so the swipe has already tried page 2 in vain. A refresh that fails
  // must not jump to index 0 either.
  expect(await feed.refresh()).toBe(false);
  expect([feed.videos.rows, feed.tabs.index]).toEqual([rows, 2]);
  isOnline = true;
  feed.tabs.select(3);
  await settled();
  // Four rows of page 1 and four of page 2: the failed try didn't count as a page.
  expect(idsOf(feed)).toHaveLength(8);
});

test("what is learnt late about a video changes no other, and not its place", async () => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  const feed = openController(new ShortVideoListController());
  await answer("list", { rows: videosFrom(1, 9) });
  const [first, second] = feed.videos.rows;
  // The details of video 1 were asked for when it appeared; the swipe comes before their answer.
  feed.tabs.select(1);
  // An answer without an address keeps the one from the list, so just title and focus differ
  // below.
  await answer("info", { ...videoOf(1), video: "", title: "进球", focus: 0 });
  expect(feed.videos.rows[0]).toEqual({
    ...first,
    video: { ...first!.video, title: "进球", isFocus: false },
  });
  // `toBe` asks for the same object: entries with another id are handed through uncopied.
  expect(feed.videos.rows[1]).toBe(second);
  expect(feed.tabs.index).toBe(1);
});
