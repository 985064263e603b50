import type { Page } from "playwright-core";
import { beforeEach, expect, test, vi } from "vitest";
import { appUrl, askDemo, demo, openApp } from "./app.ts";
import { onTop, see, signIn, tap, write } from "./steps.ts";

const regular = "13800000001";
const newcomer = "13800000002";
const unified = "/user/app-pay/pay1";

beforeEach(() => demo("reset"));

interface Books {
  diamonds: number;
  points: number;
  orders: number;
  coupons: number;
}

/** What the backend has in its books about the user. */
const books = async (phone: string) => (await askDemo("books"))[phone] as unknown as Books;
const diamonds = (amount: number) =>
  vi.waitFor(async () => expect((await books(newcomer)).diamonds).toBe(amount), { timeout: 10_000 });

async function openWallet(phone: string): Promise<Page> {
  const page = await openApp();
  await tap(page, "我的");
  await signIn(page, phone);
  return page;
}

const choose = (page: Page, channel: string) => onTop(page).getByRole("radio", { name: channel }).tap();
const buyPackage = (page: Page, price: number) =>
  onTop(page)
    .getByRole("button", { name: `¥${price}` })
    .first()
    .tap();
const confirm = (page: Page) => tap(page, "确认支付");
/** On a page of the web that opens inside the app. */
const payOnPage = (page: Page) => page.frameLocator("iframe").getByRole("link", { name: "确认付款" }).tap();
const seesBalance = (page: Page, amount: string) => onTop(page).getByText(amount, { exact: true }).waitFor();

test("a recharge ends as the channel says, and what nobody said is found in the balance", async () => {
  const page = await openWallet(newcomer);
  await tap(page, "充值");
  await buyPackage(page, 30);
  await confirm(page);
  await tap(page, "取消");
  await confirm(page);
  await tap(page, "无法打开");
  await see(page, "这笔支付没有完成");
  await tap(page, "知道了");
  await confirm(page);
  await tap(page, "未付款自行返回");
  await confirm(page);
  await tap(page, "稍后查看");
  await confirm(page);
  await tap(page, "重新支付");
  await tap(page, "付款后自行返回");
  await confirm(page); // finds the payment, and makes no other
  await seesBalance(page, "30.00");
  await diamonds(30);

  await demo("pay_types", { alipay: 100 });
  for (const [channel, balance] of [
    ["支付宝", "36.00"],
    ["银行卡", "42.00"],
  ] as const) {
    await buyPackage(page, 6);
    await choose(page, channel);
    await confirm(page);
    await payOnPage(page);
    await seesBalance(page, balance);
  }
  await demo("pay_types", { alipay: 20 });
  await buyPackage(page, 6);
  await choose(page, "支付宝");
  await confirm(page);
  await tap(page, "确认付款");
  await seesBalance(page, "48.00");

  await write(page, "充值金额", "6000");
  await tap(page, "充值");
  await tap(page, "此次支付金额5000");
  await tap(page, "确认付款");
  await see(page, "还有待支付的部分");
  await tap(page, "好的");
  await tap(page, "此次支付金额1000");
  await tap(page, "确认付款");
  await seesBalance(page, "6048.00");
  await tap(page, "明细");
  await see(page, "余额6048");
  expect(await onTop(page).getByRole("listitem").count()).toBe(6);
});

interface PlanRow {
  planId: number;
  price: string;
  points: number;
  activityId: number;
  isCanPay: number;
  startCountdown: number;
}

/** A plan that is on sale; `activityId` is what comes with it. */
async function planWith(activityId: number): Promise<PlanRow> {
  const reply = await fetch(`${appUrl}/plan/app-plan-do/lastPlanHot`, {
    method: "POST",
    headers: { timezone: Intl.DateTimeFormat().resolvedOptions().timeZone },
    body: JSON.stringify({ d: { data: {}, page: 1, pageSize: 500 } }),
  });
  const { d: plans } = (await reply.json()) as { d: PlanRow[] };
  return plans.find(
    (plan) =>
      plan.activityId === activityId &&
      plan.isCanPay === 1 &&
      plan.startCountdown > 600 &&
      Number(plan.price) >= 8 &&
      Number(plan.price) < 50,
  )!;
}

const openPlan = (page: Page, { planId }: PlanRow) =>
  page.goto(`${appUrl}/#/expert/viewpoint?planId=${planId}`);

test("what the diamonds don't cover is paid once, however its replies come", async () => {
  const page = await openWallet(newcomer);
  await openPlan(page, await planWith(0));
  await tap(page, "立即购买");
  await see(page, "需充值");
  await demo("fault", { kind: "cut", path: unified });
  await confirm(page);
  await see(page, "没有收到订单信息");
  await demo("fault", { kind: "delay", delayMs: 1_500, path: unified });
  await confirm(page);
  await onTop(page).getByRole("button", { name: "支付中..." }).tap({ force: true });
  await tap(page, "确认付款");
  await see(page, "支付成功");
  expect(await books(newcomer)).toMatchObject({ diamonds: 0, orders: 1 });
});

test("an order whose reply is lost is found in the balance, and isn't made again", async () => {
  const page = await openWallet(regular);
  const before = await books(regular);
  const plan = await planWith(0);
  await openPlan(page, plan);
  await tap(page, "立即购买");
  await see(page, "无门槛券");
  await write(page, "口令码", "slh2");
  await demo("fault", { kind: "cut", path: "/plan/app-plan-do/order" });
  await confirm(page);
  await see(page, "支付成功");
  const after = await books(regular);
  expect(after).toMatchObject({
    diamonds: before.diamonds - Math.max(0, Number(plan.price) - 5 - 2.5),
    orders: before.orders + 1,
  });

  const exchanged = await planWith(5);
  await page.reload(); // without what some experts offer to their buyers
  await openPlan(page, exchanged);
  await tap(page, "紫钻解锁");
  await demo("fault", { kind: "cut", path: "/activity/app-point/order" });
  await confirm(page);
  await see(page, "支付成功");
  expect(await books(regular)).toMatchObject({
    diamonds: after.diamonds,
    points: before.points - exchanged.points,
    orders: before.orders + 2,
  });
});

test("a start verifies the receipts that an earlier one has left", async () => {
  const page = await openWallet(newcomer);
  await page.evaluate(() =>
    localStorage.setItem("preference:receipts", '["null-demo-30-a-b","null-demo-6-c"]'),
  );
  await demo("fault", { kind: "cut", path: "/user/app-pay/ios/notify" });
  await page.reload();
  await diamonds(36);
  await page.reload();
  await vi.waitFor(
    async () => expect(await page.evaluate(() => localStorage.getItem("preference:receipts"))).toBe("[]"),
    { timeout: 15_000 },
  );
  await diamonds(36);
});
