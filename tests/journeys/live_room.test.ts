/*
 * Plays through live rooms as a viewer while the test acts as the host. Rooms are set up through
 * the demo backend before the app opens them, and host changes them while they are watched. The
 * path that playing gives is the same for every room, so the name of the expert tells which one is
 * open.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { askBackend, demo, openApp } from "./app.ts";
import { host, openFreeRoom, playing, type Room } from "./live_rooms.ts";
import { amountToPay, books, confirmPayment, regular, seePaySheet } from "./purchases.ts";
import { onTop, passLogin, see, seeOnTop, seePage, tap, tapRow } from "./steps.ts";

// The first picture takes a busy machine half a minute.
vi.setConfig({ expect: { poll: { timeout: 60_000 } }, testTimeout: 240_000 });

const roomPage = "/expertLive/expertLivePage";

beforeEach(() => demo("reset"));

test("a paid room is free for a while, then has a wall, and goes on for who pays", async () => {
  const room = await host({ status: 1, minutes: 5, price: 18, trialSeconds: 50, mode: 1 });
  const page = await openApp(`${roomPage}?liveId=${room.liveId}`);
  await see(page, "免费试看1分钟 00:");
  await expect.poll(() => playing(page)).toBe(roomPage);
  // The trial lasts 50 seconds, so the wall gets a longer time to appear.
  await page.getByText("支付后可观看本场直播").first().waitFor({ timeout: 60_000 });
  await expect.poll(() => playing(page)).toBe("");

  await tap(page, "购买");
  await passLogin(page, regular);
  await tap(page, "解锁");
  await seePaySheet(page);
  // Both are read before the payment: the price from the sheet, and the diamonds as they were, so
  // that the difference can be checked afterwards.
  const [{ diamonds }, price] = [await books(regular), await amountToPay(page)];
  await confirmPayment(page);
  await expect.poll(async () => (await books(regular)).diamonds).toBe(diamonds - price);
  await expect.poll(() => playing(page)).toBe(roomPage);
  await expect.poll(() => onTop(page).getByRole("button", { name: "购买" }).count()).toBe(0);
});

test("who reads the host's home hears the room go on, comes back to its end, and is led to the next", async () => {
  const room = await openFreeRoom();
  const rooms = await askBackend<Room[]>("/plan/app-live/roomList");
  // Another host as well as another room, or the name at the end could not tell the two apart.
  const next = rooms.find(({ liveId, expertId }) => liveId !== room.liveId && expertId !== room.expertId)!;
  await host({ roomId: next.liveId, status: 1, price: 0, mode: 2 });

  const page = await openApp(`${roomPage}?liveId=${room.liveId}`);
  await expect.poll(() => playing(page)).toBe(roomPage);
  await tapRow(page, `${room.expertName}粉丝`);
  await seePage(page, "/expert/detail");
  await expect.poll(() => playing(page)).toBe("window");
  // The room ends and names its successor while it plays in the small window; the way back then
  // has to lead there.
  await host({ roomId: room.liveId, next: next.liveId, status: 2 });
  await page.getByRole("region", { name: "直播小窗" }).getByText("直播已结束").waitFor();
  await expect.poll(() => playing(page)).toBe("");

  await page.goBack();
  await seeOnTop(page, "秒后跳转至下一直播间");
  await seeOnTop(page, `${next.expertName}粉丝`);
  await expect.poll(() => playing(page)).toBe(roomPage);
});
