import type { Page } from "playwright-core";
import { expect, test, vi } from "vitest";
import { appUrl, demo, openApp } from "./app.ts";
import { onTop, passLogin, see, seeOnTop, seePage, tap, tapRow } from "./steps.ts";

const zhou = "1000001";

/** For the worker. Only a real tap may open a window, so it tells which one it would. */
const tapNotification = `registration.getNotifications().then(([notification]) => notification ? new Promise((resolve) => {
  clients.openWindow = resolve;
  dispatchEvent(new NotificationEvent("notificationclick", { notification }));
}) : "")`;

/** For the worker: how many windows of the app there are. One that has closed is known for a while. */
const countWindows = `clients.matchAll({ type: "window", includeUncontrolled: true }).then(({ length }) => length)`;

/** What a vendor's push does: the browser wakes the worker for it. */
async function deliver(page: Page, push: object) {
  const browser = await page.context().newCDPSession(page);
  const registered = new Promise<string>((resolve) =>
    browser.on("ServiceWorker.workerRegistrationUpdated", ({ registrations: [worker] }) => {
      if (worker) resolve(worker.registrationId);
    }),
  );
  await browser.send("ServiceWorker.enable");
  const order = { origin: appUrl, registrationId: await registered, data: JSON.stringify(push) };
  await browser.send("ServiceWorker.deliverPushMessage", order);
}

test("what arrives is announced, counted, and read where it leads", async () => {
  const page = await openApp("/login");
  await passLogin(page, "13800000001");
  await seePage(page, "/main");
  const card = page.getByRole("region", { name: "新消息" });
  // The websocket and the message centre start a moment after the first page.
  await expect
    .poll(async () => {
      await demo("group_message", { groupId: 502, text: "今晚去哪看球", mentions: [zhou] });
      return card.count();
    })
    .toBe(1);
  await card.getByText("[有人@我]").waitFor();
  await card.getByRole("button").first().tap();
  await seePage(page, "/messageCenter/group");
  await seeOnTop(page, "今晚去哪看球");
  await page.goBack();

  const announcement = "升级期间，充值、购买方案和直播间送礼暂停使用。".repeat(4);
  await demo("user_message", { type2: 101, userId: zhou, title2: announcement });
  await tap(page, "消息");
  await tapRow(page, "系统通知");
  const hiddenHeight = onTop(page)
    .getByText(announcement)
    .evaluate((text) => text.scrollHeight - text.clientHeight);
  expect(await hiddenHeight).toBe(0); // it leads nowhere, so all of it stands there
  const unread = onTop(page).getByLabel("未读");
  await unread.first().waitFor();
  await tap(page, "全部标为已读");
  await tap(page, "确定");
  await expect.poll(() => unread.count()).toBe(0);
  await page.goBack();
  const rowOf = (name: string) => onTop(page).getByRole("button").filter({ hasText: name });
  await expect.poll(() => rowOf("系统通知").getByLabel("未读").count()).toBe(0);
});

test("on a laptop the app stays as wide as a phone in a low window, and a notice that the mouse pushes away isn't opened", async () => {
  const laptop = { viewport: { width: 1093, height: 450 }, isMobile: false, hasTouch: false };
  const page = await openApp("/test/message_aggregation", laptop);
  await page.getByText("来一条消息").click();
  const card = page.getByRole("region", { name: "新消息" });
  await expect.poll(() => card.boundingBox()).toMatchObject({ y: 4, width: 375 - 2 * 8 }); // it has slid in
  await page.mouse.move(500, 45);
  await page.mouse.down();
  await page.mouse.move(500, 20, { steps: 5 });
  await page.mouse.up();
  await expect.poll(() => card.count()).toBe(0);
  expect(await page.getByText("打开了").count()).toBe(0);
});

test("a push becomes a notification while nobody sees the app, and a tap on it opens its page once", async () => {
  const site = encodeURIComponent(`${appUrl}/h5/#/activity`);
  const page = await openApp(`/customModel?url=${site}`, { permissions: ["notifications"] });
  const phone = page.context();
  const worker = phone.serviceWorkers()[0] ?? (await phone.waitForEvent("serviceworker"));
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => {}));
  const push = { title: "新方案", summary: "老陈看球", extraMap: { slh: { path: "/freePlan" } } };
  await onTop(page).locator("iframe").tap(); // a window of its own, for the worker
  await deliver(page, push);
  await see(page, "老陈看球"); // announced in the app, which is open

  await page.goto("about:blank");
  await expect.poll(() => worker.evaluate(countWindows)).toBe(0);
  await deliver(page, push);
  const opened = await vi.waitFor(async () => {
    const link = await worker.evaluate<string>(tapNotification);
    if (link === "") throw new Error("There is no notification");
    return link;
  }, 20_000);
  await page.goto(appUrl + opened);
  await seePage(page, "/freePlan");
  await tap(page, "返回");
  await seePage(page, "/main");
  await page.reload();
  await seePage(page, "/main");
});
