import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { appUrl, demo, openApp } from "./app.ts";
import { books, regular } from "./purchases.ts";
import { onTop, passLogin, see, tap } from "./steps.ts";

beforeEach(() => demo("reset"));

async function ask<T>(path: string, data: object): Promise<T> {
  const body = JSON.stringify({ d: data, m: "" });
  return (await (await fetch(`${appUrl}${path}`, { method: "POST", body })).json()).d;
}

/** A match to come about which experts have written, and both modules are sold. */
async function findModels(): Promise<string> {
  type Row = { id: number; status: string; planCnt: number };
  const matches = await ask<Row[]>("/match/app-fb-do/matchAll", {});
  for (const { id } of matches.filter(({ status, planCnt }) => status === "1" && planCnt > 0)) {
    const modules = await ask<unknown[]>("/ai/app/matchAi", { matchId: id });
    if (modules.length === 2) return `/competition/competitiondetail?id=${id}&channelId=107`;
  }
  throw new Error("No match has both");
}

const seeOnTop = (page: Page, text: string | RegExp) => onTop(page).getByText(text).first().waitFor();
const hiddenCounts = (page: Page) => onTop(page).getByText("?", { exact: true }).count();

test("a VIP signs in and unlocks a match once, although the reply is lost; it stays open", async () => {
  const models = await findModels();
  const page = await openApp(models);
  await tap(page, "立即开通");
  await passLogin(page, regular);
  await seeOnTop(page, "今日可免费解锁3场比赛");
  expect(await hiddenCounts(page)).toBe(4);

  await demo("fault", { path: "/ai/app-ai-order/orderAct", kind: "cut" });
  await tap(page, "解锁本场");
  await see(page, "解锁成功");
  await seeOnTop(page, "已解锁");
  expect(await hiddenCounts(page)).toBe(0);

  await page.goto("about:blank");
  await page.goto(`${appUrl}/#${models}`);
  await seeOnTop(page, "已解锁");
});

test("the model is bought on its page, and open after it", async () => {
  const page = await openApp(await findModels());
  await tap(page, "12钻解锁");
  await passLogin(page, regular);
  const before = await books(regular);
  const site = onTop(page).locator("iframe").contentFrame();
  await site.getByRole("button", { name: "12钻 立即购买" }).tap();
  await onTop(page).locator('[data-faded="false"]', { hasText: "确认支付" }).tap();
  await site.getByText("支付成功").waitFor();
  expect((await books(regular)).diamonds).toBe(before.diamonds - 12);
  await tap(page, "返回");
  await seeOnTop(page, "推荐选项");
});
