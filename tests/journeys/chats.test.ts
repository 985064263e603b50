/*
 * Drives the chat pages in a browser against the demo backend, whose faults and resets go through
 * `demo`. `openChat` signs in and leaves the page on the chat, `say` sends, and `newest` reads
 * back the last messages so that polls can compare them. A fault is always set before the step it
 * should hit. Two tests follow messages and typed text through failures, and the third measures
 * where a card's button comes to rest.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { sameTapMs } from "../../src/kit/double_tap.ts";
import { demo, openApp } from "./app.ts";
import { follow, onTop, passLogin, seeOnTop, seePage, tap, write } from "./steps.ts";

/**
 * The path may carry a query, but the wait is for the route alone:
 * "/messageCenter/group?groupId=502" is awaited as "/messageCenter/group".
 */
async function openChat(path: string, phone: string): Promise<Page> {
  const page = await openApp(path);
  await passLogin(page, phone);
  await seePage(page, path.split("?")[0]!);
  return page;
}

/**
 * Nothing here checks that the message has arrived, so callers poll for it themselves.
 */
const say = async (page: Page, text: string) => {
  await write(page, "消息", text);
  await tap(page, "发送");
};

/** What stands at the end of the chat. */
const newest = (page: Page, count: number) => async () =>
  (await onTop(page).locator("[data-message] > div > div > :last-child").allTextContents()).slice(-count);

test("two members of a group read the same, whatever happens to the line between them", async () => {
  const [zhou, lin] = await Promise.all([
    openChat("/messageCenter/group?groupId=502", "13800000001"),
    openChat("/messageCenter/group?groupId=502", "13800000002"),
  ]);
  // Both members must have the group open before the first message, so that it reaches them as
  // something new.
  for (const page of [zhou, lin]) await seeOnTop(page, "周末现场观赛");

  await say(zhou, "我先出发了");
  await seeOnTop(lin, "我先出发了");
  // The fault has to be in place before the message goes out. Whether the doubled message shows
  // only once is settled by the comparison of the last three messages below.
  await demo("frame_fault", { kind: "double", type: 4, times: 2 });
  await say(lin, "七点 😀");
  await seeOnTop(zhou, "七点 😀");
  await demo("frame_fault", { kind: "lose", type: 4, times: 2 });
  await say(zhou, "北门见");
  await expect.poll(newest(zhou, 1)).toEqual(["北门见"]); // the backend's answer has brought it
  await demo("socket", { down: true, forMs: 500 }); // what was lost comes with the next connection
  // The exact list checks order, loss and doubling at once: a second "七点 😀" would push "我先出发了" out
  // of the last three. The long timeout leaves room for the line to be down and to come back.
  for (const page of [zhou, lin])
    await expect.poll(newest(page, 3), { timeout: 20_000 }).toEqual(["我先出发了", "七点 😀", "北门见"]);

  // Typed as a key press, since `fill` would set the value without key events.
  await onTop(zhou).getByRole("textbox").pressSequentially("@");
  const search = onTop(zhou).getByRole("textbox", { name: "搜索用户名称" });
  await search.fill("小林");
  await search.press("Enter"); // the keyboard goes, or it would cover who was found
  await expect.poll(() => search.evaluate((field) => field === document.activeElement)).toBe(false);
  await onTop(zhou).getByRole("button", { name: "小林" }).tap();
  // The name is put in with a space behind it, so that further text would not run into it.
  await expect.poll(() => onTop(zhou).getByRole("textbox").inputValue()).toBe("@小林 ");
  await tap(zhou, "发送");
  await seeOnTop(lin, "@小林");
});

test("what one buys from a card is bought for its seller, and what one types outlives the app", async () => {
  // The plan must not be bought yet, or there would be no button to buy it.
  await demo("reset");
  const chat = "/messageCenter/detail?serviceId=2001";
  const page = await openChat(chat, "13800000001");
  await seeOnTop(page, "周末焦点战");
  await say(page, "方案");
  // The locator is looked up again until the last message has such a button, so this also waits
  // for the card that answers the word.
  await onTop(page).locator("[data-message]").last().getByRole("button", { name: "方案" }).tap();
  await seePage(page, "/expert/viewpoint");
  await tap(page, "立即购买");
  await seeOnTop(page, "客服专享立减");
  await tap(page, "确认支付");
  await seePage(page, "/expert/viewpoint");
  // The route is the same before and after paying; only the vanished button tells that the
  // purchase has reached the page.
  await onTop(page).getByRole("button", { name: "立即购买" }).waitFor({ state: "detached" });
  await page.goBack();
  // Some experts have a pack to offer to those who leave.
  const offer = onTop(page).getByRole("button", { name: "我知道了" });
  // Either the offer or the chat may come up after the step back. `first` is needed because both
  // could match at once, and a locator that matches two elements throws. If the offer is there, it
  // took up the first step back, so a second one follows.
  const unlocked = onTop(page).getByText("已解锁");
  await offer.or(unlocked).first().waitFor();
  if (await offer.isVisible()) {
    await offer.tap();
    await page.goBack();
  }
  await unlocked.waitFor();

  // Sending fails, so the text has to be kept for the user.
  await demo("fault", { kind: "status", path: "/cs/app-dialog/send" });
  await say(page, "还有别的吗");
  // The reload empties the page's memory and starts the app on its main page; the chat is then
  // opened anew, and its field must hold the text again.
  await page.reload();
  await seePage(page, "/main");
  await follow(page, chat);
  await seePage(page, "/messageCenter/detail");
  await expect.poll(() => onTop(page).getByRole("textbox").inputValue()).toBe("还有别的吗");
});

test("收起 of a card with many plans stays under the finger, however the browser keeps rows in place", async () => {
  const page = await openChat("/messageCenter/detail?serviceId=2001", "13800000001");
  // The real reply is passed on with its first plan repeated at the end, so n plans become n + 1.
  // The route must stand before the cards ask for their plans.
  await page.route("**/planList", async (route) => {
    const response = await route.fetch();
    const reply = await response.json();
    await route.fulfill({ response, json: { ...reply, d: [...reply.d, reply.d[0]] } }); // more than are shown at first
  });
  // Counts folded cards only: with two cards it gives 1 while one is open, and 2 again once that
  // one is folded.
  const more = onTop(page).getByRole("button", { name: "更多", exact: true, expanded: false });
  for (const count of [1, 2]) {
    await say(page, "多个方案");
    await expect.poll(() => more.count()).toBe(count); // the second card lies below the first
  }
  for (const anchor of ["auto", "none"]) {
    // The rule added in the second round wins over that of the first, as it comes later with equal
    // weight.
    await page.addStyleTag({ content: `* { overflow-anchor: ${anchor} }` }); // iPhones know none
    await more.first().tap();
    await page.waitForTimeout(sameTapMs); // from then on it takes another tap
    const fold = onTop(page).getByRole("button", { name: "收起" });
    // Puts the button at the lower edge of the view, where the card's fold takes away the rows
    // above it.
    await fold.evaluate((button) => button.scrollIntoView({ block: "end" }));
    const { x, y, width } = (await fold.boundingBox())!;
    // Tapped by coordinates, as a locator's tap may scroll first and make the measured place
    // wrong.
    await page.touchscreen.tap(x + width / 2, y + 10);
    await expect.poll(() => more.count()).toBe(2);
    // Measured only after all running animations have ended. With 收起 at 600 before the tap, 更多
    // must come to rest between 599 and 601.
    const restsAt = await more.first().evaluate(async (button) => {
      await Promise.all(document.getAnimations().map(({ finished }) => finished));
      return button.getBoundingClientRect().top;
    });
    expect(Math.abs(restsAt - y)).toBeLessThanOrEqual(1);
  }
});
