import { expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { onTop, see, seePage, signIn, tap } from "./steps.ts";

test("a live that is booked shows so on every card, and among those of the user until he ends it", async () => {
  const page = await openApp("/mine");
  await signIn(page, "13800000001");
  await tap(page, "首页");
  await onTop(page).getByRole("tab", { name: "直播", exact: true }).tap();
  const book = page.getByRole("region", { name: "直播间" }).getByRole("button", { name: /^预约/ });
  const title = (await book.first().getAttribute("aria-label"))!.replace("预约", "");
  await book.first().tap();
  await see(page, "预约成功，开始前通知您");
  await page.getByRole("region", { name: "我的预约" }).getByText(title).waitFor();

  await tap(page, "发现");
  await page
    .getByRole("button", { name: `已预约${title}` })
    .filter({ visible: true })
    .first()
    .waitFor();
  await tap(page, "首页");
  await tap(page, "查看全部");
  await onTop(page)
    .getByRole("button", { name: `已预约${title}` })
    .tap();
  await onTop(page)
    .getByRole("button", { name: `预约${title}`, exact: true })
    .waitFor();
  await page.goBack();
  await expect.poll(() => page.getByRole("region", { name: "我的预约" }).count()).toBe(0);
});

test("who has booked a live is told when it begins, and is there with one tap", async () => {
  const { liveId, title } = await demo<{ liveId: number; title: string }>("room", { status: 0, price: 0 });
  const page = await openApp("/mine");
  await signIn(page, "13800000002");
  await tap(page, "首页");
  await onTop(page).getByRole("tab", { name: "直播", exact: true }).tap();
  const rooms = page.getByRole("region", { name: "直播间" });
  await rooms.getByRole("button", { name: `预约${title}`, exact: true }).tap();
  await see(page, "预约成功，开始前通知您");
  await demo("room", { roomId: liveId, status: 1 });
  await tap(page, "立即前往");
  await seePage(page, "/expertLive/expertLivePage");
});
