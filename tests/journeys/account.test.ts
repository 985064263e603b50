/*
 * Walks through the account pages against the demo backend: proving a real name, binding WeChat,
 * deleting an account and signing in as somebody else. Both journeys start from the 我的 tab and
 * look beyond the screen, into localStorage and the key names in IndexedDB. The tests share one
 * backend, so it is reset before each.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { onTop, see, seePage, sentCode, signIn, tap, tapRow, write } from "./steps.ts";

const phone = "13800000002";
const idNumber = "110101199003071234";

beforeEach(() => demo("reset"));

async function openMinePage(): Promise<Page> {
  const page = await openApp();
  await tap(page, "我的");
  return page;
}

/** Everything that is stored in the clear, and the names of the secrets. */
const stored = (page: Page) =>
  page.evaluate(async () => {
    // Without a version number this opens the database as it stands. The "values" store has to
    // exist by then, or `transaction` throws.
    const opening = indexedDB.open("secure_store");
    const database = await new Promise<IDBDatabase>((resolve) => {
      opening.onsuccess = () => resolve(opening.result);
    });
    const reading = database.transaction("values").objectStore("values").getAllKeys();
    const secrets = await new Promise<IDBValidKey[]>((resolve) => {
      reading.onsuccess = () => resolve(reading.result);
    });
    // A connection left open would hold up a later upgrade or deletion of the database.
    database.close();
    return { preferences: JSON.stringify(localStorage), secrets };
  });

test("a user proves the real name, binds WeChat and takes it off again", async () => {
  const page = await openMinePage();
  await signIn(page, phone);
  await tapRow(page, "账号与安全");
  await tapRow(page, "未实名");
  await tap(page, "获取验证码");
  await write(page, "姓名", "林小雨");
  // Without its first digit the number has 17 characters instead of 18, so the first submit has to
  // fail and leave the form open for the full one.
  await write(page, "身份证", idNumber.slice(1));
  await write(page, "验证码", await sentCode(`3:${phone}`));
  await tap(page, "提交");
  await see(page, "身份证号格式不正确");
  await write(page, "身份证", idNumber);
  await tap(page, "提交");
  await tapRow(page, "已实名");
  await see(page, "110***********1234");
  expect(await page.getByText("林小雨").count()).toBe(0);
  // The pattern covers the name, the first ten digits of the number and its masked form, so not
  // even `110***` may be stored in the clear.
  expect((await stored(page)).preferences).not.toMatch(/林小雨|1101011990|110\*/);

  await page.goBack();
  await page.goBack();
  await tap(page, "设置");
  await tapRow(page, "绑定微信");
  await tap(page, "取消");
  await tapRow(page, "绑定微信");
  await tap(page, "同意");
  await tapRow(page, "解绑微信");
  await tap(page, "确定");
  await see(page, "绑定微信");
});

test("an account is deleted when its user confirms, and the next user finds nothing of it", async () => {
  const page = await openMinePage();
  await signIn(page, phone);
  await see(page, "小林");
  await tapRow(page, "账号与安全");
  await tap(page, "注销账号");
  await tap(page, "已清楚风险 确认注销");
  await tap(page, "取消");
  await demo("fault", { kind: "refuse", path: "/user/usr-do/cancel", tip: "请稍后再试" });
  await tap(page, "已清楚风险 确认注销");
  await tap(page, "注销");
  await see(page, "请稍后再试");
  // The wait starts before the taps, since a request that goes out at once would be missed. Its
  // empty authorization shows that the deleted user's session is no longer sent.
  const next = page.waitForRequest((request) => request.url().endsWith("/domainGet"));
  await tap(page, "已清楚风险 确认注销");
  await tap(page, "注销");
  await see(page, "登录/注册");
  expect((await next).headers().authorization ?? "").toBe("");
  await seePage(page, "/main");
  await expect.poll(() => page.getByText("小林").count()).toBe(0);
  // `getAllKeys` gives the keys in ascending order, so the list can be compared as it is.
  await expect.poll(async () => (await stored(page)).secrets).toEqual(["slhid", "uuid"]); // the phone's own

  await signIn(page, "13800000001");
  await tapRow(page, "账号与安全");
  await see(page, "138****0001");
  expect(await page.getByText("小林").count()).toBe(0);
  await page.goBack();
  await tap(page, "设置");
  await onTop(page).getByText("老周").waitFor(); // the WeChat account
  await tap(page, "退出登录");
  await see(page, "登录/注册");
  // A reload drops what is only in memory, so the sign-out has to hold in storage too.
  await page.reload();
  await tap(page, "我的");
  await see(page, "登录/注册");
});
