/*
 * Goes through both ways to sign in, by phone and by WeChat, and back out again. `sentCode` gives
 * the code that was sent, looked up by a key of a kind and the phone number, and `enterCode` types
 * it. The second test also looks at the requests and the storage of the page to tell whether it is
 * signed in.
 */
import { beforeEach, expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { enterCode, enterPhone, follow, onTop, see, seePage, sentCode, tap } from "./steps.ts";

beforeEach(() => demo("reset"));

test("a member-only tap goes on where it was, once the user has signed in", async () => {
  const phone = "13800000002";
  const page = await openApp("/test");
  await tap(page, "登录");
  await tap(page, "手机号登录");
  await onTop(page).getByLabel("同意协议").tap();
  await enterPhone(page, phone);
  const code = await sentCode(`1:${phone}`);

  // Closing both pages gives up the sign-in, and the action that asked for it mustn't go on.
  await tap(page, "关闭");
  await tap(page, "关闭");
  await onTop(page).getByText("您还没有登录").waitFor();
  expect(await page.getByText("已登录").count()).toBe(0);

  await tap(page, "登录");
  await tap(page, "手机号登录");
  await onTop(page).getByLabel("同意协议").tap();
  await enterPhone(page, phone);
  expect(await sentCode(`1:${phone}`)).toBe(code); // a fresh one isn't sent again
  // The wrong code is chosen so that it can't happen to be the one that was sent.
  await enterCode(page, code === "111111" ? "222222" : "111111");
  await see(page, "验证码错误，请重新输入");
  await demo("fault", { kind: "refuse", path: "/user/usr-do/login", tip: "验证码已过期，请重新获取" });
  await enterCode(page, "333333");
  await see(page, "验证码已过期，请重新获取");
  const field = onTop(page).getByRole("textbox", { name: "验证码" });
  // The refused code still fills the field, so what is typed now has to replace it wherever the
  // finger lands.
  await field.tap({ position: { x: 20, y: 20 } }); // in the middle of the old code
  await page.keyboard.type(code);
  await see(page, "已登录");
  await seePage(page, "/test");
});

test("a WeChat account binds a phone to sign in; after the logout nothing of it is left", async () => {
  const phone = "13912345678";
  const page = await openApp();
  await tap(page, "立即登录");
  await tap(page, "微信登录");
  await tap(page, "同意并继续");
  await tap(page, "同意");
  await enterPhone(page, phone);
  await enterCode(page, await sentCode(`2:${phone}`));
  await seePage(page, "/my/bindExpertCode");
  await page.goBack();
  await seePage(page, "/main");
  await expect.poll(() => page.getByText("立即登录").count()).toBe(0);
  // The wait has to begin before the reload or the logout that causes the call, or the request
  // could be missed. That is why the promise is kept and awaited later.
  const nextCall = () => page.waitForRequest((request) => request.url().endsWith("/domainGet"));
  const start = nextCall();
  await page.reload();
  await see(page, "首页");
  expect(await page.getByText("立即登录").count()).toBe(0);
  expect((await start).headers().authorization).toBeTruthy();

  await follow(page, "/login/mobileBind"); // for who has no phone yet: closing it signs out
  await see(page, "页面不存在");
  await follow(page, "/my/setting");
  const next = nextCall();
  await tap(page, "退出登录");
  // A missing header and an empty one both count as signed out.
  expect((await next).headers().authorization ?? "").toBe("");
  await see(page, "立即登录");
  const stored = await page.evaluate(() => JSON.stringify(localStorage));
  expect(stored).not.toContain(phone);
  // A reload starts from what is stored, so this shows that the logout lasts.
  await page.reload();
  await see(page, "立即登录");
});
