/*
 * Takes the app through WebKit, from swiping and signing in to a playing video, and through a
 * start with delayed style sheets. `openWebKitPhone` provides the phone; scripts run in the page
 * supply what its taps and texts can't tell, and screenshots show what is really drawn. The tests
 * are skipped where WebKit isn't installed. The demo is reset and filled with matches and people
 * before each of them.
 */
import { beforeEach, expect, test } from "vitest";
import { hasWebKit } from "../../scripts/browsers.mjs";
import { askBackend, askDemo, demo } from "./app.ts";
import { sentCode } from "./steps.ts";
import { addressWithLateStyles, openWebKitPhone } from "./webkit_phone.ts";

beforeEach(async () => {
  await demo("reset");
  await demo("crowd", { count: 300, restless: true });
});

/**
 * Undefined as long as no picture code has been requested, which is why the test polls it before
 * typing.
 */
const pictureCode = async () => Object.values(await askDemo("captchas")).at(-1);

test.runIf(hasWebKit())(
  "in the browser of an iPhone one swipes to another sport, signs in and sees a match on the whole screen",
  { timeout: 240_000 },
  async () => {
    const phone = "13800000001";
    const page = await openWebKitPhone();
    await page.open("/match");
    await page.see("篮球");
    // Again, when the page wasn't laid out yet.
    const swipe = `
      const pages = document.querySelector("[role=tabpanel]").parentElement;
      if (pages.scrollLeft === 0) {
        pages.dispatchEvent(new Event("wheel"));
        pages.scrollLeft = pages.clientWidth;
      }
      return document.querySelector("[role=tab][aria-selected=true]").textContent;`;
    await expect.poll(() => page.run(swipe)).toBe("篮球");

    await page.open("/mine");
    await page.tap("登录/注册");
    await page.tap("手机号登录");
    await page.tap("同意协议");
    await page.write("手机号", phone);
    await page.tap("下一步");
    await expect.poll(pictureCode).toBeTruthy();
    await page.write("图中验证码", (await pictureCode())!);
    await page.tap("确定");
    await page.write("验证码", await sentCode(`1:${phone}`));
    await page.see("ID: ");

    const matches =
      await askBackend<{ id: number; status: string; video: number }[]>("/match/app-fb-do/matchAll");
    // The match needs a video and a status other than 1 and 7; the ID leads straight to its page.
    const { id } = matches.find(({ status, video }) => status !== "1" && status !== "7" && video)!;
    await page.open(`/competition/competitiondetail?id=${id}`);
    await page.tap("视频直播");
    // Reads 0 while there is no video element, so polling can start at once. More than 1 means
    // that the video has really been running.
    const position = () => page.run<number>("return document.querySelector('video')?.currentTime ?? 0");
    await expect.poll(position, { timeout: 60_000 }).toBeGreaterThan(1);
    // Before the full screen more than 30 percent must be light, afterwards less than 10: the page
    // around the video has to be gone from the picture, not just from the document.
    expect(await page.lightShare()).toBeGreaterThan(0.3);
    await page.run("document.querySelector('[aria-label=全屏]').click()"); // which goes away by itself
    await expect.poll(page.lightShare, { timeout: 30_000 }).toBeLessThan(0.1);

    await page.open("/test"); // a text that can be folded, like the titles of short videos
    // The height is 0 when the text is missing or takes up no room, so a positive one proves that
    // it was laid out.
    const textHeight = `
      const texts = [...document.querySelectorAll("p")];
      return texts.find(({ textContent }) => textContent === "今晚的三场比赛")?.clientHeight ?? 0;`;
    await expect.poll(() => page.run<number>(textHeight), { timeout: 60_000 }).toBeGreaterThan(0);
  },
);

test.runIf(hasWebKit())(
  "an iPhone whose style sheets come after the code draws the app, though one is still on its way",
  async () => {
    const page = await openWebKitPhone(await addressWithLateStyles());
    await page.open("");
    await page.see("发现");
    // A `nav` is a block by default; `flex` shows that a style sheet has taken effect.
    expect(await page.run("return getComputedStyle(document.querySelector('nav')).display")).toBe("flex");
    // A share of 1 would be an empty white screen.
    await expect.poll(page.lightShare).toBeLessThan(1);
  },
);
