/*
 * Checks what the back button closes, and when it leaves the app, by reading the open layers from
 * the `data-route` attributes in the document. The first two tests press back through
 * `openRealPhone`, the last goes back in the browser of `openApp`. State is polled throughout,
 * because pages and dialogs come and go with a delay.
 */
import { expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { openRealPhone } from "./real_phone.ts";
import { seePage, signIn } from "./steps.ts";

const tabs = "nav button";
const database = "header[data-shown] button:last-child";

async function openPhone() {
  const phone = await openRealPhone();
  const { ask, page } = phone;
  /** The open pages and dialogs over the main page; undefined when the app has been left. */
  const openLayers = () =>
    ask(
      `[...document.querySelectorAll("[data-route]:not([data-state=leaving])")].map((layer) => layer.dataset.route).join()`,
    );
  // `expectOpen("/data")` waits for "/main,/data", and without names for "/main" alone. Layers on
  // their way out don't count.
  const expectOpen = (...names: string[]) => expect.poll(openLayers).toBe(["/main", ...names].join());
  // Without an alert in the document the value is undefined, which matches neither answer.
  const isAsked = (answer: boolean) =>
    expect.poll(() => ask(`document.querySelector("[role=alert]")?.dataset.shown`)).toBe(String(answer));
  /** Whoever is too slow with the second press is asked again. */
  const leave = () =>
    expect
      .poll(
        async () => {
          // Pressing stops once the blank page is reached, which is where the app has been left.
          if (page.url() !== "about:blank") await phone.pressBack();
          return page.url();
        },
        { interval: 500 },
      )
      .toBe("about:blank");
  await expect.poll(() => ask(`document.querySelectorAll("${tabs}").length`)).toBeGreaterThan(3);
  return { ...phone, openLayers, expectOpen, isAsked, leave };
}

test("the back button closes what opened by itself, and asks each time before it leaves the app", async () => {
  const phone = await openPhone();
  await phone.tap(`${tabs}:nth-child(5)`);
  await signIn(phone.page, "13800000001");
  await phone.tap(`${tabs}:nth-child(2)`);
  await phone.tap(database);
  await phone.expectOpen("/data");
  await phone.pressBack();
  await phone.expectOpen();
  const openAlert = async () => {
    await demo("live_start", { userId: "1000001" }); // heard as soon as the app has its line to the server
    return phone.openLayers();
  };
  // The poll calls `openAlert` itself, so the event is sent again on each try until the alert is
  // open.
  await expect.poll(openAlert).toBe("/main,live_appointment_alert");
  await phone.pressBack();
  await phone.expectOpen();

  // Each round waits until the question is gone, so the next press has to ask anew instead of
  // leaving.
  for (let time = 0; time < 3; time++) {
    await phone.pressBack();
    await phone.isAsked(true);
    await phone.isAsked(false);
  }
  await phone.expectOpen();
  await phone.pressBack();
  await phone.isAsked(true);
  await phone.leave();
});

test("what a web page in a frame adds to the history stands in nobody's way", async () => {
  const phone = await openPhone();
  const frame = `document.querySelector("iframe").contentWindow.location`;
  await phone.tap(`${tabs}:nth-child(2)`);
  // The page is closed once with the back button and once with its own 返回 button.
  for (const leave of [phone.pressBack, () => phone.tap("[data-state=top] [aria-label=返回]")]) {
    await phone.tap(database);
    await phone.expectOpen("/data");
    await phone.ask(`document.querySelector("[data-state=top]").append(
      Object.assign(document.createElement("iframe"), { src: "/icon.svg" }))`);
    await expect.poll(() => phone.ask(`${frame}.pathname`)).toBe("/icon.svg");
    for (const hash of ["#a", "#b"]) {
      // Browsers may skip history entries that came without a touch, so each hash gets a tap of
      // its own.
      await phone.tap("[data-state=top] iframe");
      await phone.page.waitForTimeout(500); // the browser has to know of the touch before the entry comes
      await phone.ask(`${frame}.hash = "${hash}"`);
    }
    // The frame's history is now "", "#a", "#b". The first press goes to "#a", a second to "", and
    // only a third closes the page; the 返回 button has to close it straight from "#a".
    await phone.pressBack();
    await expect.poll(() => phone.ask(`${frame}.hash`)).toBe("#a");
    await phone.expectOpen("/data");
    if (leave === phone.pressBack) {
      await leave();
      await expect.poll(() => phone.ask(`${frame}.hash`)).toBe("");
    }
    await leave();
    await phone.expectOpen();
  }
  // The question comes at the first press only if no entry of the frames is left to take it up.
  await phone.pressBack();
  await phone.isAsked(true);
});

test("it closes one page at a time also where the browser doesn't tell of touches, as older Safaris", async () => {
  const page = await openApp();
  await page.addInitScript(() => Reflect.deleteProperty(Navigator.prototype, "userActivation"));
  // An init script runs only when a document loads, so the page that is already open needs a
  // reload.
  await page.reload();
  await page.locator(`${tabs}:nth-child(2)`).tap();
  await page.locator(database).tap();
  await seePage(page, "/data");
  await page.goBack();
  await seePage(page, "/main");
});
