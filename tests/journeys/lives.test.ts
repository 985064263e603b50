/*
 * Checks the list of live rooms and the bookings of a user: what a card shows, and that nothing
 * jumps on the screen when rooms or cards come and go. The tests change rooms through `host` and
 * then look at the page. Where the page has to notice a change by itself, it is opened with a
 * clock that the test moves 30 seconds on instead of waiting. Positions are measured before a
 * change and compared after it, so the page must have settled first, which `seeAllAround` takes
 * care of.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { sameTapMs } from "../../src/kit/double_tap.ts";
import { askBackend, demo, openApp } from "./app.ts";
import { host, type Room } from "./live_rooms.ts";
import { follow, onTop, openWithClock, see, seePage, signIn, tap, tapRow } from "./steps.ts";

beforeEach(() => demo("reset"));

/** On the card that stands under 发现. */
async function book(page: Page, { title, sportsId }: Room) {
  // The card is listed under the sport of its room, so the tab is chosen by `sportsId`: 2 is 篮球,
  // anything else 足球.
  await tap(page, "发现");
  await onTop(page)
    .getByRole("tab", { name: sportsId === 2 ? "篮球" : "足球", exact: true })
    .tap();
  await tap(page, `预约${title}`);
  await see(page, "预约成功，开始前通知您");
}

/** The parts of 直播 above and below its rooms come by themselves, and move them. */
async function seeAllAround(page: Page) {
  // Both have to be there before a position is measured, or their late arrival would look like a
  // jump caused by the test.
  await see(page, "主播方案");
  await page.getByRole("button", { name: "今晚看谁的直播？" }).waitFor();
}

test("a live that is booked shows so on every card, and among those of the user until he ends it", async () => {
  const room = await host({ status: 0 });
  const { title } = room;
  const page = await openApp("/mine");
  await signIn(page, "13800000001");
  await book(page, room);
  await tap(page, "首页");
  await onTop(page).getByRole("tab", { name: "直播", exact: true }).tap();
  await page.getByRole("region", { name: "我的预约" }).getByText(title).waitFor();
  await tap(page, "查看全部");
  await tap(page, `已预约${title}`);
  // The name must match exactly: "已预约" followed by the title contains "预约" and the title, so a
  // looser match would also accept a card that is still booked.
  await onTop(page)
    .getByRole("button", { name: `预约${title}`, exact: true })
    .waitFor();
  await page.goBack();
  await expect.poll(() => page.getByRole("region", { name: "我的预约" }).count()).toBe(0);
  await tap(page, "发现");
  await onTop(page)
    .getByRole("button", { name: `预约${title}`, exact: true })
    .waitFor();
});

test("a live that is booked stays under the finger, also when the card of bookings comes or goes above it", async () => {
  const rooms = await askBackend<Room[]>("/plan/app-live/roomList", { type: 1 });
  for (const { liveId } of rooms) await host({ roomId: liveId, status: 0 }); // the first ones can be booked
  const page = await openApp("/mine");
  await signIn(page, "13800000001");
  await follow(page, "/home?rid=homepage_live");
  await seeAllAround(page);
  // The pattern fits the button before and after booking, so the locator keeps finding it although
  // its label changes.
  const button = page
    .getByRole("region", { name: "直播间" })
    .getByRole("button", { name: /^(已)?预约/ })
    .first();
  const before = (await button.boundingBox())!;
  // The first tap books and brings the card of bookings, the second one cancels and removes it.
  // Both go to the spot measured at the start, as a finger that doesn't move would.
  for (const bookings of [1, 0]) {
    await page.touchscreen.tap(before.x + before.width / 2, before.y + before.height / 2);
    await expect.poll(() => page.getByRole("region", { name: "我的预约" }).count()).toBe(bookings);
    expect(await button.boundingBox()).toEqual(before);
    await page.waitForTimeout(sameTapMs); // from then on it takes another tap
  }
});

test("who has booked a live is told when it begins, and is there with one tap", async () => {
  const room = await host({ status: 0, price: 0 });
  const page = await openApp("/mine");
  await signIn(page, "13800000002");
  await book(page, room);
  await host({ roomId: room.liveId, status: 1 });
  await tap(page, "立即前往");
  await seePage(page, "/expertLive/expertLivePage");
});

test("直播 goes on while one looks at it, however many plans stand below", async () => {
  // The title serves as the sign of a refresh: the page starts with 上半场 and can get 下半场 only by
  // asking again.
  const { liveId } = await host({ status: 1, title: "上半场" });
  const page = await openWithClock("/home?rid=homepage_live");
  await see(page, "主播方案");
  await see(page, "上半场");
  await host({ roomId: liveId, title: "下半场" });
  await page.clock.fastForward(30_000);
  await see(page, "下半场");
});

test("the rooms that one sees stay in their place when others end and begin", async () => {
  const rooms = await askBackend<Room[]>("/plan/app-live/roomList", { type: 1 });
  const end = (place: number) => host({ roomId: rooms[place]!.liveId, status: 2 });
  /** The list begins with those that have been on air for longest. */
  const begin = (place: number) => host({ roomId: rooms[place]!.liveId, status: 1, minutes: 100 - place });
  // Place 0 has been on air for 100 minutes, place 7 for 93, and so on down, so the list has the
  // same order as `rooms`.
  for (const place of rooms.keys()) await begin(place); // none is folded away
  await end(7);
  const page = await openWithClock("/home?rid=homepage_live");
  await page.setViewportSize({ width: 375, height: 500 }); // too low for a plan below them
  await seeAllAround(page);
  const card = (place: number) =>
    page.getByRole("region", { name: "直播间" }).getByText(rooms[place]!.title, { exact: true });
  // From here the room at place 8 is the one watched; what ends or begins does so further up in
  // the list.
  await card(4).evaluate((title) => title.scrollIntoView());
  const top = async (place: number) => (await card(place).boundingBox())!.y;
  const before = await top(8);

  const staysWithout = async (gone: number) => {
    // The jump makes the page's own timers fire. Only when the ended room has gone from the page
    // does the measurement say anything.
    await page.clock.fastForward(30_000);
    await card(gone).waitFor({ state: "detached" });
    expect(Math.abs((await top(8)) - before)).toBeLessThanOrEqual(1);
  };
  // Two rooms fill one row of the two columns, so the others move up a row and keep their column.
  await Promise.all([end(0), end(1)]);
  await staysWithout(1);
  // Room 7 returns between 6 and 8 because of its 93 minutes. Ahead of 8 there were 2, 3, 4, 5 and
  // 6, and now there are 3, 4, 5, 6 and 7: five either way, so 8 keeps its slot.
  await Promise.all([end(2), begin(7)]); // those between them go to the other column
  await staysWithout(2);

  const grid = () => page.getByRole("region", { name: "直播间" }).boundingBox();
  const gridBefore = await grid();
  await host({ roomId: rooms[11]!.liveId, status: 1, minutes: 200 }); // the last on the screen becomes the first of all
  await page.clock.fastForward(30_000);
  // With 200 minutes room 11 goes ahead of room 3, the first until now. Side by side the
  // difference is 0; before the refresh it is lower down and the difference large. The number of
  // rooms is the same, so the grid's box mustn't change at all.
  await expect.poll(async () => (await top(11)) - (await top(3))).toBeLessThan(1);
  expect(await grid()).toEqual(gridBefore);
});

test("more rooms, or another order of them, leave what stands above them in its place", async () => {
  const rooms = await askBackend<Room[]>("/plan/app-live/roomList", { type: 1 });
  for (const { liveId } of rooms) await host({ roomId: liveId, status: 0 }); // most are folded away
  const page = await openApp("/home?rid=homepage_live");
  await seeAllAround(page);
  const region = page.getByRole("region", { name: "直播间" });
  const tabs = region.getByRole("tablist");
  // With the tabs at the edge of the screen, a list that grows or is sorted anew below them could
  // easily pull the page along.
  await tabs.evaluate((tabs) => tabs.scrollIntoView());
  const before = await tabs.boundingBox();
  await region.getByRole("button", { name: "查看更多" }).tap();
  expect(await tabs.boundingBox()).toEqual(before);
  await region.getByRole("tab", { name: "热度" }).tap();
  await region.getByRole("button", { name: "收起" }).waitFor(); // comes with them
  expect(await tabs.boundingBox()).toEqual(before);
});

test("the lives that cost something have a list of their own", async () => {
  const page = await openApp("/test/paid_live_rooms");
  await onTop(page).getByText("临场盘口精讲").waitFor();
  // The paid room is awaited first: on a page that is still loading, a count of 0 would prove
  // nothing.
  expect(await onTop(page).getByText("今日赛事前瞻，有问必答").count()).toBe(0);
  await tapRow(page, "临场盘口精讲");
  await seePage(page, "/expertLive/expertLivePage");
});
