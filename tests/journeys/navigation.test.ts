/*
 * Tests the stack of pages over the main one: opening by link, going back and forward, and what
 * happens when a page or its code is missing. `follow` opens a path, and `expectRoutes` compares
 * the layers in the document, from the bottom up, with the expected paths. It polls and is content
 * with the first match, so where something might still change late, a test waits and looks again.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { openApp } from "./app.ts";
import { follow } from "./steps.ts";
import { fingerOn } from "./touch.ts";

/**
 * Shared with `expectRoutes`. Tests that start the app with another address put their new page
 * here, or the old one would be examined.
 */
let page: Page;

// The button of the main tab tells that the app has started and can follow links.
beforeEach(async () => {
  page = await openApp();
  await page.getByRole("button", { name: "首页" }).waitFor();
});

/** The pages over the main one; those on their way out count no more. */
const expectRoutes = (...paths: string[]) =>
  expect
    .poll(() =>
      page
        .locator("[data-route]:not([data-state=leaving])")
        .evaluateAll((layers) => layers.map((layer) => layer.getAttribute("data-route"))),
    )
    .toEqual(["/main", ...paths]);

test("ten pages deep and back, one at a time, each as it was left", async () => {
  // Five paths, each followed by /freePlan, make ten. Some come up repeatedly, so layers have to
  // be told apart by more than their path.
  const paths = ["/my/about", "/search", "/data", "/expert/doc", "/my/about"].flatMap((path) => [
    path,
    "/freePlan",
  ]);
  for (const [index, path] of paths.entries()) {
    await follow(page, path);
    await expectRoutes(...paths.slice(0, index + 1));
    // Leaves a mark in the page: a list scrolled to 0, 100 and so on up to 900. A page that was
    // built anew on the way back would have lost it.
    await page.evaluate((top) => {
      const list = document.createElement("div");
      list.className = "left_here";
      list.style.cssText = "height: 300px; overflow: auto";
      list.innerHTML = '<div style="height: 3000px"></div>';
      document.querySelector("[data-state=top]")!.append(list);
      list.scrollTop = top;
    }, 100 * index);
  }
  for (let index = paths.length - 1; index >= 0; index--) {
    const list = page.locator("[data-state=top] .left_here");
    expect(await list.evaluate(({ scrollTop }) => scrollTop)).toBe(100 * index);
    await page.goBack();
    await expectRoutes(...paths.slice(0, index));
  }
});

test.each([
  ["the way back", "/my/about", "返回"],
  ["the cross of a notice", "/match", "关闭"],
  ["what unfolds more plans", "/freePlan", "该专家更多方案"],
])("a second tap on %s means nothing that stands below", async (_what, path, name) => {
  await follow(page, path);
  const tapped = page.locator("[data-state=top]").getByRole("button", { name, exact: true }).first();
  const finger = await fingerOn(page);
  await expect
    .poll(async () => {
      // Read before the drag, so a button that the drag brings in counts at the next try.
      const isThere = (await tapped.count()) > 0;
      // On some days nobody has two of the newest plans: then more are loaded.
      if (!isThere && path === "/freePlan")
        await finger.drag({ from: [180, 700], to: [180, 100], rests: true });
      return isThere;
    })
    .toBe(true);
  await tapped.scrollIntoViewIfNeeded();
  // The click sent here stands for the first tap. After 100 ms it asks what a second one at the
  // same point would hit: an element inside a page gives true, while a cover outside the pages, or
  // nothing, gives false.
  const isSomethingBelow = await tapped.evaluate(async (button) => {
    const { x, y, width, height } = button.getBoundingClientRect();
    const [clientX, clientY] = [x + width / 2, y + height / 2];
    button.dispatchEvent(new MouseEvent("click", { clientX, clientY, bubbles: true }));
    await new Promise((resolve) => setTimeout(resolve, 100));
    return document.elementFromPoint(clientX, clientY)?.closest("[data-route]") != null;
  });
  expect(isSomethingBelow).toBe(false);
});

test("a link to a main tab shows it, from wherever one is", async () => {
  const shownTab = (name: string) => page.locator("[aria-current=page]", { hasText: name }).waitFor();
  await follow(page, "/search");
  await follow(page, "/mine");
  await shownTab("我的");
  // The search page has to be closed as well, not just left behind the tab.
  await expectRoutes();
  page = await openApp("/match");
  await shownTab("比赛");
});

test("the app also starts with a link from outside, and with a tapped notification", async () => {
  const jump = JSON.stringify({ path: "/freePlan" });
  page = await openApp(`link?json=${btoa(jump)}`);
  await expectRoutes("/freePlan");
  // The payload is {"extraMap":{"path":"/freePlan"}}, encoded for the address; the link above
  // carries the inner object in base64.
  page = await openApp(`push?payload=${encodeURIComponent(`{"extraMap":${jump}}`)}`);
  await expectRoutes("/freePlan");
});

test("a path that no page has says so and leaves everything as it is", async () => {
  await follow(page, "/search");
  await follow(page, "/no/such/page");
  await page.getByText("页面不存在").waitFor();
  await expectRoutes("/search");
});

test("a page whose code doesn't come says so, and can be tried again", async () => {
  await page.route(/developer_test_page/, (route) => route.abort());
  await follow(page, "/test");
  const failure = page.getByText("加载失败");
  await failure.waitFor();
  // Lets the script through before the tap, so the second try can succeed.
  await page.unroute(/developer_test_page/);
  await failure.click();
  await page.getByText("组件").waitFor();
});

test("when trying again doesn't help, a new release may be out: the app is loaded anew", async () => {
  // This stays in force, so the second try fails as well and the app has to reload itself.
  await page.route(/developer_test_page/, (route) => route.fulfill({ status: 404 }));
  await follow(page, "/test");
  const isLoadedAnew = page.waitForEvent("load");
  await page.getByText("加载失败").click();
  await isLoadedAnew;
  await expectRoutes();
});

test("turning back at the login leaves the page behind it closed", async () => {
  await follow(page, "/my/order");
  await expectRoutes("/login");
  await page.goBack();
  await expectRoutes();
  // The check above may pass before a late page comes in, so there is a second look.
  await page.waitForTimeout(300);
  await expectRoutes();
});

test("going back on the first page asks, and going back again leaves", async () => {
  const isAsked = (answer: boolean) =>
    expect
      .poll(() => page.getByRole("alert", { includeHidden: true }).getAttribute("data-shown"))
      .toBe(String(answer));
  await page.getByRole("button", { name: "首页" }).tap(); // nobody is asked who has touched nothing
  await page.goBack();
  await isAsked(true);
  // Nothing is tapped in between: the question goes away by itself, and the next step back would
  // ask again.
  await isAsked(false);
  await follow(page, "/search");
  await expectRoutes("/search");
  await page.goBack();
  await expectRoutes();
  await isAsked(false);
  await page.goBack();
  await isAsked(true);
  await page.goBack();
  await expect.poll(() => page.url()).toBe("about:blank");
});

test("hasty fingers, the forward button and a reload leave a sane stack", async () => {
  const paths = ["/search", "/data", "/my/about", "/freePlan"];
  for (const path of paths) await follow(page, path);
  await expectRoutes(...paths);

  // Both steps back come in one go, before the first has been dealt with. Four pages less two
  // leave /search and /data.
  await page.evaluate(() => {
    history.back();
    history.back();
  });
  await expectRoutes("/search", "/data");

  await follow(page, "/my/about");
  await page.waitForTimeout(50); // it is still moving in
  await page.evaluate(() => history.back());
  await expectRoutes("/search", "/data");

  await page.evaluate(() => history.back());
  // Follows the link without waiting for the step back. The new page has to take the place of
  // /data instead of lying on it or vanishing with it.
  await follow(page, "/freePlan");
  await expectRoutes("/search", "/freePlan");

  await page.goBack();
  await expectRoutes("/search");
  await page.goForward();
  // The stack is right from the beginning, so without the pause the check would pass before the
  // forward step has had an effect.
  await page.waitForTimeout(200);
  await expectRoutes("/search");

  await page.reload();
  await expectRoutes();
  await follow(page, "/data");
  await expectRoutes("/data");
  await page.goBack();
  await expectRoutes();
});
