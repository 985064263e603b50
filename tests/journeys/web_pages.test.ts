/*
 * Opens web pages inside the app and checks what passes between the two: purchases, logins, bridge
 * messages, pictures and scanned codes. `webPage` packs an address into the app's own route, and
 * `site` reaches into the iframe that this route shows, so presses and expected texts go through
 * it. A page from a foreign host is held to stricter expectations than one from `appUrl`. Where
 * the real world is needed, a picture or a camera is made in the browser itself. The demo is reset
 * before each test.
 */
import { readFile } from "node:fs/promises";
import type { Page } from "playwright-core";
import { encodeQR } from "qr";
import { beforeEach, expect, test } from "vitest";
import { appUrl, demo, openApp } from "./app.ts";
import { follow, onTop, passLogin, see, seePage, signIn, tap } from "./steps.ts";

const phone = "13800000001";

beforeEach(() => demo("reset"));

/** The web page on top. */
const site = (page: Page) => onTop(page).locator("iframe").contentFrame();
const pressOn = (page: Page, name: string) => site(page).getByRole("button", { name, exact: true }).tap();
const seeOn = (page: Page, text: string) => site(page).getByText(text).first().waitFor();

/**
 * The address must be encoded, as it has its own `?`, `&` and `#`: `#/activity` becomes
 * `%23%2Factivity` and stays part of the parameter.
 */
const webPage = (address: string) => `/customModel?url=${encodeURIComponent(address)}`;
const openSite = (path: string) => openApp(webPage(`${appUrl}/h5/${path}`));

test("a web page sells something, with a login in the middle, and hears how it ended", async () => {
  const page = await openSite("#/activity");
  await pressOn(page, "立即购买");
  await passLogin(page, phone);
  await onTop(page).locator('[data-faded="false"]', { hasText: "确认支付" }).tap(); // the balance is known
  await seeOn(page, "支付成功");
  await pressOn(page, "立即购买");
  await onTop(page).getByText("确认支付").waitFor();
  // Going back closes the payment without a choice, and the page must hear of that as a
  // cancellation.
  await page.goBack();
  await seeOn(page, "取消支付");

  // The rules open on top of the shop, so the first way back leads to the shop and the second out
  // to the main page.
  await site(page).getByText("活动规则").tap();
  await seeOn(page, "每天选三场比赛");
  await tap(page, "返回");
  await seeOn(page, "立即购买");
  await tap(page, "返回");
  await seePage(page, "/main");
});

test("every message of the bridge has its answer", async () => {
  const page = await openSite("#/bridge");
  // Nobody is signed in yet, so the first answer has an empty user. A type like 99 gets an answer
  // too, with empty parameters, so the page isn't left waiting.
  const answers: [message: string, answer: string | RegExp][] = [
    ['{"type":1}', '"userId":""'],
    ['{"type":7}', '{"type":7,"list":[2,200,1,11,100,20,23]}'],
    ['{"type":9}', '{"type":9,"top":0}'],
    ['{"type":99}', '{"type":99,"params":{}}'],
  ];
  for (const [message, answer] of answers) {
    await pressOn(page, message);
    await seeOn(page, String(answer));
  }
  const pay = '{"type":8,"payType":"1","d":{"data":"out_trade_no=demo"}}';
  for (const [choice, answer] of [
    ["取消", "取消支付"],
    ["无法打开", "支付失败"],
  ] as const) {
    await pressOn(page, pay);
    await tap(page, choice);
    await seeOn(page, answer);
  }
  // A link to another app asks first. After the cancellation the page must still be there, since
  // the next message is sent from it.
  await site(page).getByText("weixin://").tap();
  await tap(page, "取消");
  // The same type as the first message, but with `login` it brings up the login, and the answer
  // now has a user.
  await pressOn(page, '{"type":1,"login":2}');
  await passLogin(page, phone);
  await seeOn(page, '"userId":"1');
  await pressOn(page, '{"type":11}');
  await seePage(page, "/main");
});

test("a page of somebody else gets nothing", async () => {
  const page = await openApp();
  await tap(page, "我的");
  await signIn(page, phone);
  const address = new URL("/h5/stranger?t=TOKEN&u=USERID&hideNavi=1&hideBack=true", appUrl);
  // The host begins with one name and belongs to another: a comparison of its beginning would take
  // it for the wrong one. Names under `localhost` lead back to this machine, so the same server
  // answers.
  address.hostname = "www.sailanhui.com.pages-of-somebody-else.localhost";
  const downloads: unknown[] = [];
  page.on("download", (download) => downloads.push(download));
  await follow(page, webPage(address.href));
  await see(page, `${address.hostname} 想要打开其他应用`);
  await tap(page, "取消");
  await seeOn(page, "done");
  // TOKEN and USERID are still the bare words, not replaced by the signed-in user's values, and
  // between the address and `done` the page has heard nothing.
  expect(await site(page).locator("#heard").textContent()).toBe(
    "address ?t=TOKEN&u=USERID&hideNavi=1&hideBack=true&appLogin=true&from=app\ndone\n",
  );
  const whose = onTop(page).getByRole("heading", { name: address.hostname });
  // How far the text reaches beyond the right edge of the heading. Text that starts at -100 and is
  // 400 wide, in a heading at 50 that is 250 wide, gives -100 + 400 - 50 - 250 = 0: its end is in
  // sight. Starting at 50 it would give 150, and the end would be cut off.
  const end = await whose.evaluate(({ firstChild, clientWidth, offsetLeft }: HTMLElement) => {
    const { offsetLeft: start, offsetWidth } = firstChild as HTMLElement;
    return start + offsetWidth - offsetLeft - clientWidth;
  });
  expect(end).toBeLessThanOrEqual(1); // it can be read: the beginning could be anybody's
  expect([await onTop(page).getAttribute("data-route"), downloads]).toEqual(["/customModel", []]);
  await see(page, "用浏览器打开");

  // The page grabs the focus twenty times a second, so it would take the keyboard from the search
  // page if it stayed alive underneath.
  await site(page)
    .locator("body")
    .evaluate(() => setInterval(() => window.focus(), 50));
  await follow(page, "/search");
  await seePage(page, "/search");
  await page.locator("iframe").waitFor({ state: "detached" }); // it would get what is typed
  await page.goBack();
  await tap(page, "关闭");
  await seePage(page, "/main");
});

test("a photograph is uploaded upright and small; a picture is saved with its watermark", async () => {
  const page = await openApp();
  await tap(page, "我的");
  await signIn(page, phone);
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path fill="red" d="M0 0h9v9H0z"/></svg>`;
  await page.route("**/poster.svg", (route) =>
    route.fulfill({ contentType: "image/svg+xml", body: drawing }),
  );
  await follow(page, webPage(`${appUrl}/h5/#/activity`));
  // The wait begins before the press, because an event that has already passed would not be
  // caught. The file chooser below is treated the same way.
  const download = page.waitForEvent("download");
  await pressOn(page, "保存海报");
  const saved = await readFile(await (await download).path());
  expect(saved.subarray(1, 4).toString()).toBe("PNG"); // the poster is a drawing: only writing on it makes it one
  expect(await opacityOf(page, saved)).toBe(255);

  await follow(page, webPage(`${appUrl}/h5/m/#/helpFeedBack`));
  const chooser = page.waitForEvent("filechooser");
  await pressOn(page, "添加图片");
  await (await chooser).setFiles({ name: "a.jpg", mimeType: "image/jpeg", buffer: await photograph(page) });
  const picture = site(page).getByAltText("已上传的图片");
  await picture.waitFor();
  const [width, height] = await picture.evaluate(async (image: HTMLImageElement) => {
    await image.decode();
    return [image.naturalWidth, image.naturalHeight] as const;
  });
  // The photograph is 4000 by 3000 as stored and 3000 by 4000 upright. Scaled to a height of 1024
  // it would be 768 wide, a ratio of 0.75; without the turn the ratio would be 1.33.
  expect(height).toBeLessThanOrEqual(1024);
  expect(width / height).toBeCloseTo(3 / 4, 1);
});

/**
 * Shrinks the picture to a single pixel and returns its alpha, from 0 to 255. Transparent areas
 * would lower it, so 255 speaks for a picture that is opaque throughout.
 */
const opacityOf = (page: Page, png: Buffer) =>
  page.evaluate(
    async (address) => {
      const picture = new Image();
      picture.src = address;
      await picture.decode();
      const context = new OffscreenCanvas(1, 1).getContext("2d")!;
      context.drawImage(picture, 0, 0, 1, 1);
      return context.getImageData(0, 0, 1, 1).data[3];
    },
    `data:image/png;base64,${png.toString("base64")}`,
  );

/** 12 megapixels, taken with the phone upright: the picture lies on its side and says so. */
async function photograph(page: Page): Promise<Buffer> {
  const dataUrl = await page.evaluate(() => {
    const canvas = document.createElement("canvas");
    canvas.width = 4000;
    canvas.height = 3000;
    const context = canvas.getContext("2d")!;
    // Coloured spots give the file some weight, as an even area would compress to very little. The
    // factors scatter them the same way in every run: spot 1 lies at 7919 % 4000 = 3919 and 104729
    // % 3000 = 2729.
    for (let spot = 0; spot < 3_000; spot++) {
      context.fillStyle = `hsl(${spot % 360} 80% 50%)`;
      context.fillRect((spot * 7919) % 4000, (spot * 104_729) % 3000, 80, 80);
    }
    return canvas.toDataURL("image/jpeg", 0.8);
  });
  const turned = "ffe100224578696600004949 2a00080000000100 120103000100000006000000 00000000";
  const jpeg = Buffer.from(dataUrl.split(",")[1]!, "base64");
  // The segment goes right behind the two bytes that open a JPEG; the image data follows
  // unchanged, so only the note about its position is new.
  return Buffer.concat([
    jpeg.subarray(0, 2),
    Buffer.from(turned.replaceAll(" ", ""), "hex"),
    jpeg.subarray(2),
  ]);
}

test("a code leads where it should, from the album and from the camera", async () => {
  const page = await openApp("", { permissions: ["camera"] });
  // The camera must be replaced before the scanner opens and asks for it.
  await page.evaluate(showCodesToCamera);
  await tap(page, "我的");
  const openScanner = async () => {
    await tap(page, "扫一扫");
    await see(page, "将二维码对准扫码框中心");
  };
  await openScanner();
  const chooser = page.waitForEvent("filechooser");
  await tap(page, "从相册选择图片");
  // The same path as in the code for the camera below, but on another host: what gets it refused
  // is the host.
  const buffer = Buffer.from(encodeQR("https://evil.example/kefu/5", "gif", { scale: 8 }));
  await (await chooser).setFiles({ name: "code.gif", mimeType: "image/gif", buffer });
  await see(page, "当前二维码不可识别");
  await tap(page, "确定");
  await openScanner();
  await page.evaluate(
    (code) => {
      Object.assign(window, { codeInSight: code });
    },
    encodeQR(`${appUrl}/kefu/5`, "raw", { border: 4 }),
  );
  await see(page, "登录发现更多精彩");
});

/** In the browser: its camera sees the code that `codeInSight` holds. As on many phones, it can't read codes by itself. */
function showCodesToCamera() {
  const detect = () => Promise.reject(new Error("Barcode detection service unavailable."));
  // A detector that exists but rejects: looking for the class isn't enough, the app has to cope
  // with the failing call as well.
  Object.assign(window, {
    BarcodeDetector: class {
      detect = detect;
    },
  });
  const canvas = document.createElement("canvas");
  canvas.width = 640;
  canvas.height = 480;
  const context = canvas.getContext("2d")!;
  navigator.mediaDevices.getUserMedia = async () => {
    // Drawing again and again lets a code that is set later come into sight within 100 ms and
    // gives the stream new frames.
    setInterval(() => {
      const rows = (window as { codeInSight?: boolean[][] }).codeInSight ?? [];
      context.fillStyle = "#cccccc";
      context.fillRect(0, 0, 640, 480);
      rows.forEach((row, y) => {
        row.forEach((isDark, x) => {
          context.fillStyle = isDark ? "#222222" : "#ffffff";
          // A module is 8 pixels wide. From (140, 60) a code of 45 modules, border included,
          // reaches 500 and 420 and so lies in the middle of the 640 by 480 picture.
          context.fillRect(140 + x * 8, 60 + y * 8, 8, 8);
        });
      });
    }, 100);
    return canvas.captureStream(10);
  };
}
