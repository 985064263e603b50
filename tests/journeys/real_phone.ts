import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium } from "playwright-core";
import { onTestFinished } from "vitest";
import { chromiumOptions } from "../../scripts/browsers.mjs";
import { returningUser } from "../returning_user.ts";
import { appUrl } from "./app.ts";

const extension = join(import.meta.dirname, "back_button");

/** The part of an extension's interface that the service worker is asked for. */
declare const chrome: {
  tabs: {
    query(of: { active: boolean }): Promise<{ id: number }[]>;
    goBack(tab: number): Promise<void>;
  };
};

/**
 * The app in a browser whose own back button is pressed: it skips what a page adds to the history without a touch,
 * which `page.goBack()` doesn't. Whatever Playwright evaluates in a page counts as a touch, so this phone is asked and
 * touched over the debugger alone.
 */
export async function openRealPhone() {
  const profile = await mkdtemp(join(tmpdir(), "phone-"));
  const { args, ...options } = chromiumOptions();
  const phone = await chromium.launchPersistentContext(profile, {
    ...options,
    headless: false, // the old headless mode knows no extensions
    viewport: { width: 375, height: 814 },
    hasTouch: true,
    isMobile: true,
    args: [
      ...args,
      "--headless=new",
      `--load-extension=${extension}`,
      `--disable-extensions-except=${extension}`,
    ],
    ignoreDefaultArgs: ["--disable-extensions"],
  });
  onTestFinished(async () => {
    await phone.close();
    await rm(profile, { recursive: true, force: true });
  });
  const button = phone.serviceWorkers()[0] ?? (await phone.waitForEvent("serviceworker"));
  const page = phone.pages()[0]!;
  await page.addInitScript((origins) => {
    for (const { origin, localStorage: stored } of origins)
      if (origin === location.origin) for (const { name, value } of stored) localStorage.setItem(name, value);
  }, returningUser(appUrl).origins);
  await page.goto(appUrl);
  const debug = await phone.newCDPSession(page);

  const ask = async (expression: string): Promise<unknown> =>
    (await debug.send("Runtime.evaluate", { expression, returnByValue: true })).result.value;

  return {
    page,
    ask,
    /** Touches the middle of the first element that `selector` finds on the top page. */
    async tap(selector: string) {
      const [x, y] = (await ask(`(() => {
        const { x, y, width, height } = document.querySelector(${JSON.stringify(selector)}).getBoundingClientRect();
        return [x + width / 2, y + height / 2];
      })()`)) as [number, number];
      await debug.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x, y }] });
      await debug.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
    },
    pressBack: () =>
      button.evaluate(async () => {
        const [tab] = await chrome.tabs.query({ active: true });
        await chrome.tabs.goBack(tab!.id);
      }),
  };
}
