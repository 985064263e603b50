/*
 * Buys plans and packs on the demo backend and checks both what the buyer sees and what the
 * backend has booked. `findPlan` picks a fitting plan, the page goes through login and payment,
 * and `books` read before and after tells whether diamonds and orders have changed as they should.
 * Some replies are made to fail on purpose, since a purchase must stand even if the page doesn't
 * hear of it.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { amountToPay, books, confirmPayment, findPlan, newcomer, regular, seePaySheet } from "./purchases.ts";
import { follow, onTop, openWithClock, passLogin, see, tap } from "./steps.ts";
import { fingerOn } from "./touch.ts";

beforeEach(() => demo("reset"));

/**
 * Stands in place of the text while a plan is locked; the tests take its disappearance as the sign
 * that the plan is open.
 */
const paidText = (page: Page) => onTop(page).getByText("以下文字为付费内容");

test("a visitor signs in to buy a plan, which is his although it doesn't come at once", async () => {
  const { diamonds } = await books(regular);
  // The price may not exceed the buyer's diamonds, as this purchase is paid with them.
  const plan = await findPlan(
    ({ activityId, price }) => activityId === 0 && Number(price) > 0 && Number(price) <= diamonds,
  );
  const page = await openApp(`/expert/viewpoint?planId=${plan.planId}`);
  await tap(page, "立即购买");
  await passLogin(page, regular);
  await seePaySheet(page);

  // The keyboard takes more than half of a small phone.
  await page.evaluate(() =>
    Object.defineProperty(ScreenOrientation.prototype, "type", { value: "portrait-primary" }),
  );
  await page.setViewportSize({ width: 375, height: 260 });
  const row = onTop(page).getByRole("button", { name: "优惠券" });
  const { y } = (await row.boundingBox())!;
  await (await fingerOn(page)).drag({ from: [180, 200], to: [180, 140] });
  // The finger moves by 60 points; more than 20 of them must reach the row, which proves that the
  // sheet scrolls in the low window.
  await expect.poll(async () => (await row.boundingBox())!.y).toBeLessThan(y - 20);
  await onTop(page).getByRole("textbox", { name: "口令码" }).tap({ timeout: 10_000 });
  await page.setViewportSize({ width: 375, height: 814 });

  // Read after the login and just before paying, so the difference below comes from this one
  // purchase.
  const before = await books(regular);
  const amount = await amountToPay(page);
  expect(amount).toBeLessThan(Number(plan.price)); // the coupon counts from the start

  // The last look at the price fails, too.
  await demo("fault", { path: "/plan/app-plan-do/planInfo", kind: "status", times: 2 });
  await confirmPayment(page);
  await see(page, "支付成功");
  expect(await books(regular)).toMatchObject({
    diamonds: before.diamonds - amount,
    orders: before.orders + 1,
  });

  // It isn't sold again, but loaded.
  await tap(page, "方案已解锁，点击加载内容");
  await paidText(page).waitFor({ state: "detached" });
  expect(await onTop(page).getByRole("button", { name: "立即购买" }).count()).toBe(0);
});

test("a VIP opens a plan although the reply is lost", async () => {
  const plan = await findPlan(({ activityId }) => activityId === 3);
  const page = await openApp("/login");
  await passLogin(page, regular);
  await follow(page, `/expert/viewpoint?planId=${plan.planId}`);
  const before = await books(regular);
  // The connection is cut at the order itself, so the page has to find out in another way that the
  // plan is unlocked.
  await demo("fault", { path: "/plan/app-plan-do/vipPlanOrder", kind: "cut" });
  await tap(page, "VIP解锁");
  await tap(page, "解锁");
  await see(page, "该方案已解锁");
  await paidText(page).waitFor({ state: "detached" });
  // The VIP pays nothing: diamonds and orders are as before.
  expect(await books(regular)).toEqual(before);
});

test("a pack is bought without diamonds, and again with a gift", async () => {
  // Used for the first purchase and for the renewal; the caller checks the outcome, which differs.
  const payWithWeChat = async () => {
    await tap(page, "红钻解锁");
    await see(page, "微信支付");
    await confirmPayment(page);
    await tap(page, "确认付款");
  };
  const page = await openApp("/expert/packagepoint?id=3001");
  await tap(page, "支付阅读");
  await passLogin(page, newcomer);
  await onTop(page).getByRole("radio", { name: "7天" }).tap();
  await payWithWeChat();
  await see(page, "支付成功");

  await tap(page, "关闭"); // the expert's activity for buyers
  await tap(page, "立即续费");
  await see(page, "续费限时赠好礼");
  await payWithWeChat();
  await see(page, "优惠券已发放至您的账户 仅限App使用");
  // Both purchases are booked, and the diamonds are at 0 as WeChat paid for them.
  expect(await books(newcomer)).toMatchObject({ diamonds: 0, orders: 2 });
});

test("a plan that lies open follows its match, and opens to everybody when that is over", async () => {
  const plan = await findPlan(({ price }) => Number(price) > 0);
  const page = await openWithClock(`/expert/viewpoint?planId=${plan.planId}`);
  await paidText(page).waitFor();
  // The countdown is in seconds, the clock takes minutes: 7200 seconds give 120 + 1440 = 1560
  // minutes, a whole day after the start, when the match is over.
  await demo("clock", { minutes: plan.startCountdown / 60 + 24 * 60 });
  // Makes the open page ask again; it isn't reloaded, so it has to notice the end by itself.
  await page.clock.fastForward(30_000);
  await paidText(page).waitFor({ state: "detached" });
});
