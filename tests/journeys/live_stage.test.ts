/*
 * Walks a viewer through a live room while the test itself plays the host: orders go to the demo
 * backend through `host` and `demo`, and what they cause is awaited on the page. `enterRoom` comes
 * first in the room's part of both tests and gives the id that later orders need to reach that
 * same room. Where one thing mustn't cover another, or has to point at it, `placeOf` measures
 * both.
 */
import type { Locator, Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { askBackend, askDemo, demo, openApp } from "./app.ts";
import { host, openFreeRoom } from "./live_rooms.ts";
import { follow, onTop, passLogin, see, seeOnTop, seePage, tap } from "./steps.ts";
import { fingerOn } from "./touch.ts";

const phone = "13800000001";

// The reset comes before the rest, which is set up on the fresh backend. Chatter is silenced so
// that the one message of the host is all that "1条新消息" has to count.
beforeEach(async () => {
  await demo("reset");
  await demo("crowd", { count: 300 });
  await demo("chatter", { isSilent: true });
});

/** Opens a free room that is on air, with the app's line to the server already there. */
async function enterRoom(page: Page): Promise<number> {
  const { liveId } = await openFreeRoom();
  await follow(page, `/expertLive/expertLivePage?liveId=${liveId}`);
  await see(page, "说一说");
  await expect
    .poll(async () => {
      // A tip sent before the line is there may not arrive, so each round sends it again until one
      // shows.
      await demo("host", { roomId: liveId, tip: "今晚看点" });
      return page.getByText("今晚看点").count();
    })
    .toBeGreaterThan(0);
  return liveId;
}

async function placeOf(part: Locator) {
  const { x, y, width, height } = (await part.boundingBox())!;
  return { centre: x + width / 2, top: y, bottom: y + height };
}

test("a viewer writes, is answered, gives something and wins a plan", async () => {
  const page = await openApp("/login");
  await passLogin(page, phone);
  const roomId = await enterRoom(page);
  await see(page, "欢迎来到直播间");
  const finger = await fingerOn(page);
  await finger.drag({ from: [100, 400], to: [100, 650], rests: true }); // to what was said before
  await host({ roomId, say: "首发有变" });
  await see(page, "1条新消息");

  const { x, y } = (await onTop(page).getByRole("button", { name: "说一说" }).boundingBox())!;
  for (let taps = 0; taps < 2; taps++) await page.touchscreen.tap(x + 50, y + 10); // the second means nothing else
  await page.keyboard.type("大球稳吗？"); // the field has the keyboard already
  await tap(page, "发送");
  const { top: endOfChat } = await placeOf(onTop(page).getByText("今晚看点"));
  const bottomOf = async (line: Locator) => (await placeOf(line)).bottom;
  // The tip marks where the chat ends: the viewer's own line has to come to rest wholly above it,
  // not behind it.
  await expect.poll(() => bottomOf(onTop(page).getByText("大球稳吗？"))).toBeLessThan(endOfChat);

  const answers = onTop(page).getByRole("region", { name: "@我" });
  await answers.getByText("好问题").waitFor();
  const answer = async (message: string) => {
    await demo("host", { roomId, mention: { userId: "1000001", message } });
    await answers.getByText(message).waitFor();
  };
  for (const time of ["一", "二", "三", "四", "五", "六"]) await answer(`第${time}点`);
  const box = await placeOf(answers);
  // Six answers give the region something to scroll. Moving down inside it, the finger goes back
  // to older ones; the next answer must still end up within the box measured before.
  await finger.drag({ from: [60, box.top + 30], to: [60, box.bottom], rests: true });
  await answer("最后一点");
  await expect.poll(() => bottomOf(answers.getByText("最后一点"))).toBeLessThan(box.bottom);

  await demo("host", { roomId, show: "pack", hint: "cart" });
  const arrow = await placeOf(onTop(page).getByRole("status").filter({ hasText: "查看购物车" }).locator("i"));
  const cart = await placeOf(onTop(page).getByRole("button", { name: "购物车", exact: true }));
  // Horizontal centres are compared: with the cart at 187, an arrow at 185.5 passes and one at 190
  // doesn't.
  expect(Math.abs(arrow.centre - cart.centre)).toBeLessThan(2);

  const diamonds = async () => ((await askDemo("books"))[phone] as unknown as { diamonds: number }).diamonds;
  const before = await diamonds();
  await tap(page, "礼物");
  const hiddenPart = async () => {
    await finger.drag({ from: [180, 700], to: [180, 500], rests: true });
    const dearest = await placeOf(onTop(page).getByRole("button", { name: /^全城欢庆/ }));
    // Below zero, the dearest gift ends above the 充值 button: a bottom of 640 against a top of 650
    // gives -10. Each round of the poll drags the list up once more before it measures.
    return dearest.bottom - (await placeOf(onTop(page).getByRole("button", { name: "充值" }))).top;
  };
  await expect.poll(hiddenPart).toBeLessThan(0);
  await onTop(page)
    .getByRole("button", { name: /^红玫瑰/ })
    .tap();
  await expect
    .poll(async () => {
      // Right after the choice a tap doesn't pay yet.
      const send = onTop(page).getByRole("button", { name: "赠送红玫瑰" });
      if (await send.count()) await send.tap({ timeout: 1_000 }); // it may go meanwhile
      // The balance is read after each try, and the poll stops at the first one that is two lower,
      // so no further tap follows a payment that has been seen.
      return diamonds();
    })
    .toBe(before - 2);
  await see(page, "送出红玫瑰");

  await demo("bag", { roomId, seconds: 12, needMsg: "主播加油" });
  await onTop(page).getByRole("button", { name: /^福袋/ }).tap();
  await tap(page, "一键评论");
  await see(page, "主播加油");
  await tap(page, "恭喜您抽中福袋 您可以在我的订单中查看奖品 领取并查看");
  await seePage(page, "/expert/viewpoint");
});

test("who was cut off from a room finds it as its host has left it meanwhile, and what he was writing", async () => {
  const page = await openApp();
  const roomId = await enterRoom(page);
  await host({ roomId, say: "今晚看好主队" });
  await see(page, "今晚看好主队");
  // Taking a message back needs its id, which the page doesn't show, so it is asked from the
  // backend.
  const lines = await askBackend<{ id: number; message: string }[]>("/plan/app-live/chatList", {
    id: roomId,
  });

  await tap(page, "说一说");
  await page.keyboard.type("主播别走");
  // The text is left unsent. It has to outlast the end and the new start of the live, and then
  // stand on the button in place of 说一说.
  await onTop(page).getByRole("textbox").blur();
  await host({ roomId, status: 2, next: 0 });
  await seeOnTop(page, "直播已结束");
  await host({ roomId, status: 1 });
  await onTop(page).getByRole("button", { name: "主播别走" }).waitFor();

  // The message is withdrawn and the tip sent while the line is down, so the page has to catch up
  // on both. The tip appearing shows that it has begun to; then the withdrawn message must go too.
  await demo("socket", { down: true });
  await host({ roomId, takeBack: lines.find(({ message }) => message === "今晚看好主队")!.id });
  await demo("host", { roomId, tip: "首发有变" });
  await demo("socket", { down: false });
  await see(page, "首发有变");
  await expect.poll(() => page.getByText("今晚看好主队").count()).toBe(0);
});
