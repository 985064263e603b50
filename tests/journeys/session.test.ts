/*
 * Signs in and out through the pages themselves and checks what each window shows afterwards. The
 * backend is reset before each test, and two tests reset it again halfway, so that the app still
 * holds a login which the backend no longer knows. The next request that needs it then has to lead
 * to the login page.
 */
import { beforeEach, expect, test } from "vitest";
import { appUrl, demo, openApp } from "./app.ts";
import { onTop, passLogin, see, seeOnTop, seePage, signIn, tap, tapRow, write } from "./steps.ts";

beforeEach(() => demo("reset"));

test("a login and a logout reach the other windows", async () => {
  const page = await openApp();
  await tap(page, "我的");
  const other = await page.context().newPage();
  await other.goto(appUrl);
  await tap(other, "我的");
  await signIn(page, "13800000002");
  await see(other, "小林");
  await tap(other, "设置");
  await tap(other, "退出登录");
  await see(page, "登录/注册");
  // After the reload this window can't lean on anything it still had in memory about the logout.
  await page.reload();
  await tap(page, "我的");
  await see(page, "登录/注册");
});

test("a login that has expired is renewed where it is missed", async () => {
  const page = await openApp();
  await tap(page, "我的");
  await signIn(page, "13800000002");
  await demo("reset"); // forgets who was signed in
  await tapRow(page, "我的关注");
  const again = onTop(page).getByText("重新登录").first();
  // Both texts can be there at once, and `waitFor` throws on two matches, hence the outer
  // `first()`.
  await again.or(onTop(page).getByText("手机号登录")).first().waitFor();
  if (await again.isVisible()) await again.tap(); // else another request had told the app before
  await passLogin(page, "13800000002");
  await seePage(page, "/my/focus");
  await onTop(page).getByText("重新登录").first().waitFor({ state: "detached" });
  expect(await onTop(page).getByText("加载失败").count()).toBe(0);
});

test("who signs in where somebody else's login has expired finds nothing of his", async () => {
  const page = await openApp("/messageCenter/detail?serviceId=2001");
  await passLogin(page, "13800000001");
  await seeOnTop(page, "周末焦点战");
  await demo("reset"); // forgets who was signed in
  await write(page, "消息", "在吗");
  await tap(page, "发送");
  await passLogin(page, "13800000002");
  await seePage(page, "/main");
  expect(await page.getByText("周末焦点战").count()).toBe(0);
});
