/*
 * Buys diamonds and plans in the app as a user would and compares the outcome with what the demo
 * backend has booked. A test signs in through the wallet page, steers the backend with `demo`
 * (faults, channels, late payments) and then reads either the screen or `books`. The backend's
 * state is shared, so a reset comes before each test. Expected balances add up within a test,
 * which makes the order of its purchases matter.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { appUrl, askDemo, demo, openApp } from "./app.ts";
import { amountToPay, books, confirmPayment, findPlan, newcomer, regular, seePaySheet } from "./purchases.ts";
import { onTop, see, signIn, tap, write } from "./steps.ts";

const unified = "/user/app-pay/pay1";

beforeEach(() => demo("reset"));

/**
 * Polls the books, since the money can arrive after the screen has moved on.
 */
const diamonds = (amount: number) => expect.poll(async () => (await books(newcomer)).diamonds).toBe(amount);

async function openWallet(phone: string): Promise<Page> {
  const page = await openApp();
  await tap(page, "我的");
  await signIn(page, phone);
  return page;
}

const choose = (page: Page, channel: string) => onTop(page).getByRole("radio", { name: channel }).tap();

/** Until there is something to pay with. */
async function buyPackage(page: Page, price: number) {
  await onTop(page)
    .getByRole("button", { name: `¥${price}` })
    .first()
    .tap();
  await onTop(page).getByRole("radio").first().waitFor();
}

/** On a page of the web that opens inside the app. */
const payOnPage = (page: Page) => page.frameLocator("iframe").getByRole("link", { name: "确认付款" }).tap();
const seesBalance = (page: Page, amount: string) => onTop(page).getByText(amount, { exact: true }).waitFor();

// The same package is confirmed again after one outcome after another: cancelled, not opened,
// returned unpaid, put off, and at last paid. A balance of exactly 30 at the end shows that none
// of the earlier attempts was credited.
test("a recharge ends as the channel says, and what nobody said is found in the balance", async () => {
  const page = await openWallet(newcomer);
  await tap(page, "充值");
  await buyPackage(page, 30);
  await confirmPayment(page);
  await tap(page, "取消");
  await confirmPayment(page);
  await tap(page, "无法打开");
  await see(page, "这笔支付没有完成");
  await tap(page, "知道了");
  await confirmPayment(page);
  await tap(page, "未付款自行返回");
  await confirmPayment(page);
  await tap(page, "稍后查看");
  await confirmPayment(page);
  await tap(page, "重新支付");
  await tap(page, "付款后自行返回");
  await seesBalance(page, "30.00");
  await diamonds(30);
});

test("who pays while his phone ends the app is asked before he pays again, and hears when the money is there", async () => {
  const page = await openWallet(newcomer);
  await tap(page, "充值");
  await buyPackage(page, 30);
  await confirmPayment(page);
  await see(page, "付款后自行返回");
  // Loads the app anew while the payment has no result, so what it knows of it afterwards can't
  // come from memory.
  await page.reload();
  await tap(page, "我的");
  await tap(page, "充值");
  // Not `buyPackage`, which waits for the channels: here the question about the earlier payment
  // comes first.
  await onTop(page).getByRole("button", { name: "¥30" }).first().tap();
  await see(page, "上一笔支付还没有结果");
  await tap(page, "稍后查看");
  // The payment is completed from the backend's side, while the app is already open again and has
  // to notice by itself.
  const [payment] = (await askDemo("payments")) as unknown as { id: string }[];
  await demo("pay", { payment: payment!.id });
  await see(page, "您之前的支付已到账");
  await seesBalance(page, "30.00");
});

test("every channel brings its money, a large amount in parts", async () => {
  const page = await openWallet(newcomer);
  await tap(page, "充值");
  // With 100 the confirmation is on a page in an iframe, which `payOnPage` expects; with 20,
  // further down, it is tapped in the app itself.
  await demo("pay_types", { alipay: 100 });
  for (const [channel, balance] of [
    ["支付宝", "6.00"],
    ["银行卡", "12.00"],
  ] as const) {
    // The balance grows from round to round: 6, then 12, and 18 after the purchase that follows
    // the loop.
    await buyPackage(page, 6);
    await choose(page, channel);
    await confirmPayment(page);
    await payOnPage(page);
    await seesBalance(page, balance);
  }
  await demo("pay_types", { alipay: 20 });
  await buyPackage(page, 6);
  await choose(page, "支付宝");
  await confirmPayment(page);
  await tap(page, "确认付款");
  await seesBalance(page, "18.00");

  // 6000 is paid as 5000 and 1000, and the second part has to be confirmed separately. With the 18
  // from before that makes 6018.
  await write(page, "充值金额", "6000");
  await tap(page, "充值");
  await tap(page, "此次支付金额5000");
  await tap(page, "确认付款");
  await see(page, "还有待支付的部分");
  await tap(page, "好的");
  await tap(page, "此次支付金额1000");
  await tap(page, "确认付款");
  await seesBalance(page, "6018.00");
  await tap(page, "明细");
  await see(page, "余额6018");
  // Three purchases of 6 and the two parts of 6000 make five entries.
  await expect.poll(() => onTop(page).getByRole("listitem").count()).toBe(5);
});

/**
 * The price comes as a string, hence the conversion. A plan of 18 or more can't be covered by the
 * empty balance of a newcomer, so a channel is needed.
 */
const isPlain = ({ activityId, price }: { activityId: number; price: string }) =>
  activityId === 0 && Number(price) >= 18;
const openPlan = (page: Page, { planId }: { planId: number }) =>
  page.goto(`${appUrl}/#/expert/viewpoint?planId=${planId}`);

test("what the diamonds don't cover is paid once, however its replies come", async () => {
  const page = await openWallet(newcomer);
  await openPlan(page, await findPlan(isPlain));
  await tap(page, "立即购买");
  await see(page, "微信支付");
  // The first confirmation runs into this fault and ends without order information, so the user
  // has to confirm again. The single order in the books at the end shows that both attempts count
  // as one.
  await demo("fault", { kind: "cut", path: unified });
  await confirmPayment(page);
  await see(page, "没有收到订单信息");
  // Holds the request back until the button has been tapped a second time, which otherwise might
  // come too late. `force` skips Playwright's check that the button can be used.
  await page.route(`**${unified}`, async (order) => {
    await onTop(page).getByRole("button", { name: "支付中..." }).tap({ force: true });
    await order.continue();
  });
  await confirmPayment(page);
  await tap(page, "确认付款");
  await see(page, "支付成功");
  expect(await books(newcomer)).toMatchObject({ diamonds: 0, orders: 1 });
});

test("a coupon, a sale code and points take off what the books say", async () => {
  const page = await openWallet(regular);
  const before = await books(regular);
  // The price must fit into the balance, so that diamonds alone pay for the plan and no channel
  // comes in between.
  await openPlan(page, await findPlan((plan) => isPlain(plan) && Number(plan.price) <= before.diamonds));
  await tap(page, "立即购买");
  await seePaySheet(page);
  // Read before the code is entered, which takes off another 2.5: if the sheet says 20, the
  // diamonds must fall by 17.5.
  const amount = await amountToPay(page);
  await write(page, "口令码", "slh2");
  await confirmPayment(page);
  await see(page, "支付成功");
  const after = await books(regular);
  expect(after).toMatchObject({
    diamonds: before.diamonds - (amount - 2.5),
    orders: before.orders + 1,
  });

  const exchanged = await findPlan(({ activityId, points }) => activityId === 5 && points < 500);
  await page.reload(); // without what some experts offer to their buyers
  await see(page, "我的");
  await openPlan(page, exchanged);
  await tap(page, "紫钻解锁");
  await demo("fault", { kind: "cut", path: "/activity/app-point/order" });
  await confirmPayment(page);
  await see(page, "支付成功");
  // Points pay for this plan, so the diamonds stay as the first purchase left them. Points and
  // orders are counted from `before`; two orders in all means that the cut request didn't lead to
  // a third.
  expect(await books(regular)).toMatchObject({
    diamonds: after.diamonds,
    points: before.points - exchanged.points,
    orders: before.orders + 2,
  });
});

test("a start verifies the receipts that an earlier one has left", async () => {
  const page = await openWallet(newcomer);
  // Stored behind the app's back and read at the next start, hence the reload below. The value
  // must be a JSON list of strings, as the app writes it.
  await page.evaluate(() =>
    localStorage.setItem("preference:receipts", '["null-demo-30-a-b","null-demo-6-c"]'),
  );
  await demo("fault", { kind: "cut", path: "/user/app-pay/ios/notify" });
  await page.reload();
  await diamonds(36);
  // Another start must not credit anything twice: the list gets empty and the balance stays at 36,
  // which is 30 and 6.
  await page.reload();
  await expect.poll(() => page.evaluate(() => localStorage.getItem("preference:receipts"))).toBe("[]");
  await diamonds(36);
});
