import type { Page } from "playwright-core";
import { vi } from "vitest";
import { askDemo, openApp } from "./app.ts";

export const onTop = (page: Page) => page.locator("[data-state=top]");
/** What the chosen tab of the open page shows, and the chosen tabs inside that. */
export const shownTabs = (page: Page) => onTop(page).locator("[role=tabpanel]:not([inert], [inert] *)");
export const tap = (page: Page, name: string) => onTop(page).getByRole("button", { name, exact: true }).tap();
/** A row of a list, by a part of what stands in it. */
export const tapRow = (page: Page, text: string) =>
  onTop(page).getByRole("button").filter({ hasText: text }).first().tap();
/** Anywhere, also in a toast, which lies above the pages. */
export const see = (page: Page, text: string) => page.getByText(text).first().waitFor();
export const seeOnTop = (page: Page, text: string | RegExp) => onTop(page).getByText(text).first().waitFor();
/** Waits until the page with this path lies on top. */
export const seePage = (page: Page, path: string) =>
  onTop(page)
    .and(page.locator(`[data-route="${path}"]`))
    .waitFor();
export const write = (page: Page, name: string, text: string) =>
  onTop(page).getByRole("textbox", { name, exact: true }).fill(text);

/** Opens a page as a link from outside does. */
export const follow = (page: Page, link: string) =>
  page.evaluate((hash) => {
    location.hash = hash;
  }, link);

/** Opens a page whose timers go by `page.clock`: taken over later, those that run already would go on by themselves. */
export async function openWithClock(path: string): Promise<Page> {
  const page = await openApp();
  await page.clock.install();
  await follow(page, path);
  return page;
}

/** Goes from the phone form to the sheet for the SMS code. */
export async function enterPhone(page: Page, phone: string) {
  const picture = page.waitForResponse((response) => response.url().includes("/kaptcha?key="));
  await write(page, "手机号", phone);
  await tap(page, "下一步");
  const key = (await picture).url().split("key=")[1]!;
  await write(page, "图中验证码", (await askDemo("captchas"))[key]!);
  await tap(page, "确定");
  await see(page, `验证码已发送：${phone}`);
}

/** The code that the backend has sent for a purpose and a phone, as soon as it has. */
export const sentCode = (key: string) =>
  vi.waitFor(async () => {
    const code = (await askDemo("codes"))[key];
    if (!code) throw new Error(`No code was sent for ${key}`);
    return code;
  }, 20_000);

export const enterCode = (page: Page, code: string) => write(page, "验证码", code);

/** Signs in on the login page. */
export async function passLogin(page: Page, phone: string) {
  await tap(page, "手机号登录");
  await onTop(page).getByLabel("同意协议").tap();
  await enterPhone(page, phone);
  await enterCode(page, await sentCode(`1:${phone}`));
  // A link that arrives while the browser goes back from it would be lost.
  await page.locator("[data-route='/login']").waitFor({ state: "detached" });
}

/** From a visitor's 我的 page and back to it. */
export async function signIn(page: Page, phone: string) {
  await tap(page, "登录/注册");
  await passLogin(page, phone);
  await see(page, "ID: ");
}
