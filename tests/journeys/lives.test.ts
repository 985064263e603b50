import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { sameTapMs } from "../../src/kit/double_tap.ts";
import { askBackend, demo, openApp } from "./app.ts";
import { host, type Room } from "./live_rooms.ts";
import { follow, onTop, openWithClock, see, seePage, signIn, tap, tapRow } from "./steps.ts";

beforeEach(() => demo("reset"));

/** On the card that stands under 发现. */
async function book(page: Page, { title, sportsId }: Room) {
  await tap(page, "发现");
  await onTop(page)
    .getByRole("tab", { name: sportsId === 2 ? "篮球" : "足球", exact: true })
    .tap();
  await tap(page, `预约${title}`);
  await see(page, "预约成功，开始前通知您");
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
  await see(page, "主播方案");
  await page.getByRole("button", { name: "今晚看谁的直播？" }).waitFor(); // the banners move the rooms, too
  const button = page
    .getByRole("region", { name: "直播间" })
    .getByRole("button", { name: /^(已)?预约/ })
    .first();
  const before = (await button.boundingBox())!;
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
  const { liveId } = await host({ status: 1, title: "上半场" });
  const page = await openWithClock("/home?rid=homepage_live");
  await see(page, "主播方案");
  await see(page, "上半场");
  await host({ roomId: liveId, title: "下半场" });
  await page.clock.fastForward(30_000);
  await see(page, "下半场");
});

test("the lives that cost something have a list of their own", async () => {
  const page = await openApp("/test/paid_live_rooms");
  await onTop(page).getByText("临场盘口精讲").waitFor();
  expect(await onTop(page).getByText("今日赛事前瞻，有问必答").count()).toBe(0);
  await tapRow(page, "临场盘口精讲");
  await seePage(page, "/expertLive/expertLivePage");
});
