/*
 * Takes one long walk through an older Chromium, from a match to a payment to a live room, while
 * four scripts each fail at their first request. It is skipped where `hasOldChromium` finds no
 * such browser. The steps build on each other: the newcomer who signs in to pay is the one who
 * enters the room.
 */
import type { Route } from "playwright-core";
import { expect, test, vi } from "vitest";
import { hasOldChromium, oldChromium } from "../../scripts/browsers.mjs";
import { demo, openApp } from "./app.ts";
import { host, openFreeRoom, playing } from "./live_rooms.ts";
import { confirmPayment, findPlan, newcomer } from "./purchases.ts";
import { follow, passLogin, see, seeOnTop, seePage, tap } from "./steps.ts";

vi.stubEnv("CHROMIUM", oldChromium); // for `openApp`

/** Without them a tap on a match does nothing, nobody signs in, nothing comes by itself, and no room has a picture. */
const scripts = [/route_table.*js$/, /\/cipher.*js$/, /post_launch_steps.*js$/, /hls.*js$/];

test.runIf(hasOldChromium())(
  "an older Chromium, which loses some scripts once, shows a match, a payment and a live room",
  { timeout: 240_000 },
  async () => {
    await demo("reset");
    await demo("crowd", { count: 300, restless: true });
    const page = await openApp("/match");
    let lost = 0;
    const lose = (request: Route) => {
      lost++;
      return request.abort("connectionreset");
    };
    // Each route is used up after one request, so a script fails once and loads if the app asks
    // again.
    for (const script of scripts) await page.route(script, lose, { times: 1 });
    // The app was opened before the routes stood; the reload makes it ask for its scripts again.
    await page.reload();

    await page.locator("[data-match]").first().tap();
    await seePage(page, "/competition/competitiondetail");
    await seeOnTop(page, "技术统计");

    const { planId } = await findPlan(({ activityId, price }) => activityId === 0 && Number(price) > 0);
    await follow(page, `/expert/viewpoint?planId=${planId}`);
    await tap(page, "立即购买");
    await passLogin(page, newcomer);
    await see(page, "微信支付");
    await confirmPayment(page);
    await tap(page, "确认付款");
    await see(page, "支付成功");

    const { liveId } = await openFreeRoom();
    await follow(page, `/expertLive/expertLivePage?liveId=${liveId}`);
    await expect.poll(() => playing(page), { timeout: 60_000 }).toBe("/expertLive/expertLivePage");
    await host({ roomId: liveId, say: "欢迎新来的朋友" });
    await see(page, "欢迎新来的朋友");
    // Four losses show that each pattern has met a script. With a pattern that fits nothing, the
    // walk would prove less than it says.
    expect(lost).toBe(scripts.length);
  },
);
