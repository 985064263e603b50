/*
 * Covers what is sold about a match: unlocking the model as a VIP, buying it with diamonds, and
 * the lists of experts' plans. Each test starts from `findMatch`, which gives the address of a
 * suitable match with the wanted tab open. Purchases are checked in the page and, for the
 * diamonds, in the account read through `books`.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { appUrl, askBackend, demo, openApp } from "./app.ts";
import { books, regular } from "./purchases.ts";
import { onTop, openWithClock, passLogin, see, seeOnTop, tap } from "./steps.ts";
import { fingerOn } from "./touch.ts";

beforeEach(() => demo("reset"));

/**
 * The match to come about which most experts have written, some of them with good returns: both modules are sold, and 热门
 * and 回报 have plans.
 */
async function findMatch(tab: number): Promise<string> {
  type Row = { id: number; status: string; planCnt: number };
  const matches = await askBackend<Row[]>("/match/app-fb-do/matchAll");
  // The matches with the most plans come first, so the first that passes the check below is the
  // one wanted.
  const ahead = matches.filter(({ status }) => status === "1").sort((a, b) => b.planCnt - a.planCnt);
  for (const { id } of ahead) {
    const page = { data: { matchId: id, sportsId: 1 }, page: 1, pageSize: 20 };
    const { rows } = await askBackend<{ rows: { price: string }[] }>(
      "/plan/app-plan-match-do/matchPlanBack",
      page,
    );
    // The price comes as text, so it is turned into a number; one plan that costs something is
    // enough.
    if (rows.some(({ price }) => Number(price) > 0))
      return `/competition/competitiondetail?id=${id}&channelId=${tab}`;
  }
  throw new Error("Nobody with good returns has written about a match to come");
}

const hiddenCounts = (page: Page) => onTop(page).getByText("?", { exact: true }).count();

test("a VIP signs in and unlocks a match once, although the reply is lost; it stays open", async () => {
  const models = await findMatch(107);
  const page = await openApp(models);
  await tap(page, "立即开通");
  await passLogin(page, regular);
  await seeOnTop(page, "今日可免费解锁3场比赛");
  // Four question marks stand for what is still hidden, and none may be left after the unlocking.
  await expect.poll(() => hiddenCounts(page)).toBe(4);

  // The reply to the order is cut off, yet the page has to arrive at 解锁成功.
  await demo("fault", { path: "/ai/app-ai-order/orderAct", kind: "cut" });
  await tap(page, "解锁本场");
  await see(page, "解锁成功");
  await seeOnTop(page, "已解锁");
  await expect.poll(() => hiddenCounts(page)).toBe(0);

  // The route stands behind the "#", so going to the same address again wouldn't load the document
  // anew. The blank page in between forces a fresh start, which has to learn of the purchase from
  // the backend.
  await page.goto("about:blank");
  await page.goto(`${appUrl}/#${models}`);
  await seeOnTop(page, "已解锁");
});

test("the model is bought on its page, and open after it", async () => {
  const page = await openApp(await findMatch(107));
  await tap(page, "12钻解锁");
  await passLogin(page, regular);
  // Read after the sign-in and before the purchase, so that the 12 diamonds are the only
  // difference expected: 100 would become 88.
  const before = await books(regular);
  const site = onTop(page).locator("iframe").contentFrame();
  await site.getByRole("button", { name: "12钻 立即购买" }).tap();
  // The shop runs in a frame, but the payment is confirmed in the app around it, hence `onTop`
  // here and `site` before and after.
  await onTop(page).locator('[data-faded="false"]', { hasText: "确认支付" }).tap();
  await site.getByText("支付成功").waitFor();
  expect((await books(regular)).diamonds).toBe(before.diamonds - 12);
  await tap(page, "返回");
  await seeOnTop(page, "推荐选项");
});

test("what is sold about a match is open to who still looks at it when the match is over", async () => {
  const page = await openWithClock(await findMatch(105));
  await seeOnTop(page, /人订阅$/);
  // Three days are 4320 minutes, enough for the match to be over; the page stays open and finds
  // out at its next refresh.
  await demo("clock", { minutes: 3 * 24 * 60 });
  await page.clock.fastForward(30_000);
  await seeOnTop(page, /位专家提供方案$/);
});

test("another kind of plans begins below the kinds, which stay under the finger", async () => {
  const page = await openApp(await findMatch(105));
  const finger = await fingerOn(page);
  const kind = (name: string) => onTop(page).getByRole("tab", { name, exact: true });
  const topOfKinds = async () => (await kind("热门").boundingBox())!.y;
  const firstPlan = onTop(page).getByRole("article").first();
  const readOn = async () => {
    await firstPlan.waitFor();
    // Two long drags bring the kinds up to where they stay, near the top of the screen.
    await finger.drag({ from: [180, 700], to: [180, 100], rests: true });
    await finger.drag({ from: [180, 700], to: [180, 100], rests: true });
    await expect.poll(topOfKinds).toBeLessThan(120);
  };
  // 回报 is opened once before, so that the later tap returns to a list that has already been shown.
  await kind("回报").tap();
  await firstPlan.waitFor();
  await kind("热门").tap();
  await readOn();
  const top = await topOfKinds();

  await kind("回报").tap();
  const distance = async () => (await firstPlan.boundingBox())!.y - (await topOfKinds());
  // The plans must start right below the kinds, 30 pixels from their top, although the list before
  // had been scrolled far down.
  await expect.poll(distance).toBe(30);
  await readOn();
  await demo("fault", { path: "/plan/app-plan-match-do/matchPlanVip", kind: "status", status: 500 });
  await kind("VIP").tap();
  await seeOnTop(page, "加载失败");
  // A failed list is short, yet the kinds have to keep the place they had above a long one.
  expect(await topOfKinds()).toBe(top);
});
