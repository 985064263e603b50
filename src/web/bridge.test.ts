/*
 * Checks the bridge between web pages and the app. Messages go in through onMessage with the
 * sender's origin, and replies gather in heard with the origin they are meant for. openPage puts a
 * page on a PageStack of its own, so a test can see on the route whether the page has closed and
 * with what result; purchases, uploads, sharing and navigation are replaced by spies where a test
 * needs them. Timers are fake, so pauses pass only when a test moves the clock, and moving it by 0
 * lets pending promises settle.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { allowDomains } from "../core/environment/own_hosts.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { markOwn } from "../core/navigation/own_arguments.ts";
import { PageTrailService } from "../core/navigation/page_trail.ts";
import { Session } from "../core/session.ts";
import { startWithEmptyPages } from "../core/testing/empty_pages.ts";
import { fakeBackend } from "../core/testing/fake_backend.ts";
import { PageStack } from "../kit/page_stack.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { PhotoUtil } from "../media/photo_util.tsx";
import { ShareSheet } from "../media/share/share_sheet.tsx";
import { openWebPage } from "../pages/web_pages.ts";
import * as purchases from "../pay/h5_purchase.ts";
import { BackButton } from "../platform/back_button.ts";
import { OtherApps } from "../platform/other_apps.ts";
import { StatusBar } from "../platform/status_bar.ts";
import type { WebView } from "../platform/web_view.ts";
import { CustomModelPageController } from "./custom_model_page_controller.ts";
import { WebPageController } from "./main_center_web_page_controller.ts";
import type { WebPayController } from "./web_pay_controller.ts";

const own = "https://own.com";
const stranger = "https://evil.com";

/** What the page has heard, and the origin that it was meant for. */
const heard: [reply: Record<string, unknown>, origin: string][] = [];
const types = () => heard.map(([{ type }]) => type);

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "log").mockImplementation(() => {});
  vi.spyOn(StatusBar, "height").mockReturnValue(24);
  allowDomains(["own.com"]);
  fakeBackend({});
  // Emptied in place, because the fake web views of all tests push into this one array.
  heard.length = 0;
  Session.token = "secret";
  Session.userId = "1234567";
});

/**
 * Gives the page a fake web view and reports a place, as a real view would do after loading. The
 * view's open does nothing, so a test that needs load events has to send them itself.
 */
const attach = <Page extends WebPayController>(page: Page, address: string): Page => {
  const call = (text: string, origin: string) => heard.push([JSON.parse(text), origin]);
  page.attachWebView({ open: () => {}, dispose: () => {}, call } as unknown as WebView);
  page.onPlace({ address, title: "页面", canGoBack: false });
  return page;
};

function openPage(args: object = {}, address = `${own}/#/x`) {
  const stack = new PageStack();
  stack.push({ name: "/main", kind: "page", render: () => null });
  const route = stack.push({ name: "/customModel", kind: "page", render: () => null });
  const given = openWebPage.read(markOwn({ url: address, ...args }));
  const page = attach(openController(new CustomModelPageController(given, route)), address);
  const say = (message: unknown, origin = own) => page.onMessage("jsSetApp", JSON.stringify(message), origin);
  return { page, route, say };
}

test("the operator's pages learn who is signed in, once for each change", async () => {
  const { say } = openPage();
  say({ type: 1 });
  const login = { type: 1, userId: "1234567", token: "secret", headers: expect.anything() };
  expect(heard).toEqual([[login, own]]);

  Session.changes.emit();
  expect(types()).toEqual([1, 1]);
  Session.token = "";
  vi.spyOn(Session, "ensureLoggedIn").mockImplementation(async () => {
    Session.token = "new";
    Session.changes.emit();
    return true;
  });
  // This sign-in emits a change and also resolves the request, yet the page may hear only one
  // reply, the third.
  say({ type: 1, login: 2 });
  await vi.advanceTimersByTimeAsync(0);
  expect(types()).toEqual([1, 1, 1]);
  expect(heard.at(-1)![0].token).toBe("new");
  vi.mocked(Session.ensureLoggedIn).mockResolvedValue(false);
  // With a sign-in that comes to nothing there is no reply, so the count stays at three.
  say({ type: 1, login: 2 });
  await vi.advanceTimersByTimeAsync(0);
  expect(types()).toHaveLength(3);
});

test("a page of somebody else gets what was meant for it, and nothing of the user's", () => {
  const buy = vi.spyOn(purchases, "payForPage");
  const upload = vi.spyOn(PhotoUtil, "pickAndUpload");
  const jump = vi.spyOn(AppRouter, "pushJson");
  const parameters = { payParam: { id: 1 } };
  const { page, say, route } = openPage({ parameters }, `${stranger}/card`);
  // In dispatch, types 2, 3, 4 and 8 need mayOpenPages, while 1, 5, 7 and 16 are not among the
  // harmless ones and so need a trusted origin. A stranger has neither here.
  for (const type of [1, 2, 3, 4, 5, 7, 8, 16])
    say({ type, login: 2, url: "a", params: { id: 1 } }, stranger);
  page.onMessage("WEB_SLH", '{"path":"/my/recharge"}', stranger);
  Session.changes.emit();
  expect(heard).toEqual([]);
  for (const call of [buy, upload, jump]) expect(call).not.toHaveBeenCalled();

  // Type 10 is harmless, but its sender must still be the page that was opened. another.com is
  // not, so it gets no answer; the stranger's own page gets the parameters it was opened with.
  say({ type: 10 }, "https://another.com");
  expect(heard).toEqual([]);
  say({ type: 10 }, stranger);
  expect(heard).toEqual([[{ type: 10, params: parameters }, stranger]]);
  say({ type: 6 }, stranger);
  expect(route.isOpen).toBe(false);
});

test("what a page asks for late opens nothing over what the user does by now", () => {
  const opened = [
    vi.spyOn(Session, "ensureLoggedIn"),
    vi.spyOn(purchases, "buyOutsideOrder"),
    vi.spyOn(purchases, "payForPage"),
    vi.spyOn(ShareSheet, "show"),
    vi.spyOn(PhotoUtil, "pickAndUpload"),
    vi.spyOn(AppRouter, "pushJson"),
  ];
  const { page, say } = openPage();
  const webView = { open: () => {}, dispose: () => {}, call: () => {}, isOutOfReach: true };
  page.attachWebView(webView as unknown as WebView);
  // Types 2, 3, 4 and 8 and the WEB_SLH channel are held back by mayOpenPages. Type 1 is not among
  // the opening types, so dispatch doesn't ask that for it, and it needs checking here as well.
  for (const type of [1, 2, 3, 4, 8]) say({ type, login: 2, orderId: "1", params: { id: 1 } });
  page.onMessage("WEB_SLH", '{"path":"/my/recharge"}', own);
  for (const open of opened) expect(open).not.toHaveBeenCalled();
});

test("only a payment opens another app unasked, and nobody asks over what the user does by now", async () => {
  startWithEmptyPages();
  const open = vi.spyOn(OtherApps, "open").mockResolvedValue(true);
  const isAsked = () => AppRouter.stack.top?.kind === "dialog";
  const address = "alipays://pay";
  // A payment goes straight to the other app. Without isPayment, onReady asks in a dialog first,
  // so the count of openings stays at 1 until the confirmation makes it 2.
  openPage({ url: address, isPayment: true });
  expect([isAsked(), open.mock.calls.length]).toEqual([false, 1]);
  openPage({ url: address });
  expect([isAsked(), open.mock.calls.length]).toEqual([true, 1]);
  AppRouter.stack.pop("confirm");
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));

  const { page } = openPage({}, stranger);
  // The object is kept in a variable so that isOutOfReach can change later: the same request shows
  // no dialog while it is true, and one as soon as it is false.
  const webView = { open: () => {}, dispose: () => {}, isOutOfReach: true };
  page.attachWebView(webView as unknown as WebView);
  page.onOtherApp(address, stranger);
  expect(isAsked()).toBe(false);
  webView.isOutOfReach = false;
  page.onOtherApp(address, stranger);
  expect(isAsked()).toBe(true);
  expect(open).toHaveBeenCalledTimes(2);
});

// onReady sets the route's answer to false before it opens the other app, and takes that back only
// when the opening succeeds. In the last row null stands for an opening that never settles, so
// closing the route gives the false set beforehand.
test.each([
  ["has left for it", true, undefined],
  ["touches this one again", false, false],
  ["goes back meanwhile", null, false],
])("when the user %s, the page of another app answers so", async (_, hasLeft, answer) => {
  const opening = hasLeft === null ? new Promise<boolean>(() => {}) : Promise.resolve(hasLeft);
  vi.spyOn(OtherApps, "open").mockReturnValue(opening);
  const { route } = openPage({ url: "alipays://pay", isPayment: true });
  if (hasLeft === null) route.close();
  expect(await route.result).toBe(answer);
});

test("a page may open another app again, although nobody knows what has become of the first time", async () => {
  // This opening never settles, so only time can let the page ask again. The requests come at 0, 1
  // and 2 seconds: the second is ignored, the third opens the app once more.
  const open = vi.spyOn(OtherApps, "open").mockReturnValue(new Promise(() => {}));
  const { page } = openPage();
  for (const [times, restMs] of [
    [1, 1_000],
    [1, 1_000],
    [2, 2_000],
  ] as const) {
    page.onOtherApp("alipays://pay", own);
    expect(open).toHaveBeenCalledTimes(times);
    await vi.advanceTimersByTimeAsync(restMs);
  }
});

test("what pages ask for and hear", async () => {
  vi.spyOn(purchases, "buyOutsideOrder").mockResolvedValue("cancel");
  vi.spyOn(purchases, "payForPage").mockResolvedValue("success");
  vi.spyOn(PhotoUtil, "pickAndUpload").mockImplementation(async (onUploaded) => {
    onUploaded({ url: `${own}/a.png`, width: 1, height: 1, file: new File([], "a") });
  });
  const { page, say } = openPage({ webParams: { it: `'"` } });
  // None of these gets a reply: the first two are no JSON maps, a type "1" is no integer and
  // counts as 0, type 12 has no action, and for type 10 the page was given no parameters.
  for (const message of ["nothing", null, { type: "1" }, { type: 12 }, { type: 10 }]) say(message);
  // Type 2 comes twice, but only one type 5 reply follows, because the second order arrives during
  // the first sale. That reply stands behind 4, 7, 9 and 99, as it has to wait for the purchase to
  // settle. Type 8 is sent after that for the same reason.
  for (const type of [2, 2, 4, 7, 9, 99]) say({ type, orderId: "1" });
  await vi.advanceTimersByTimeAsync(0);
  say({ type: 8 });
  await vi.advanceTimersByTimeAsync(0);
  expect(heard.map(([reply]) => reply)).toEqual([
    { type: 4, image: `${own}/a.png` },
    { type: 7, list: [2, 200, 1, 11, 100, 20, 23] },
    { type: 9, top: 24 },
    { type: 99, params: { it: `'"` } },
    { type: 5, state: 300, msg: "取消支付" },
    { type: 8, state: 200, msg: "支付成功" },
  ]);

  vi.spyOn(AppRouter, "pushJson").mockResolvedValue(undefined);
  // Type 13 follows one second after pushJson has settled, hence nothing at 999 ms and the reply
  // at 1,000.
  page.onMessage("WEB_SLH", "{}", own);
  await vi.advanceTimersByTimeAsync(999);
  expect(types()).not.toContain(13);
  await vi.advanceTimersByTimeAsync(1);
  expect(types().at(-1)).toBe(13);

  // The session's token and user id are masked in the logged address, and a shared address carries
  // the word TOKEN in place of the token.
  page.onPlace({ address: `${own}/?t=secret&u=1234567`, title: "", canGoBack: false });
  expect(console.log).toHaveBeenLastCalledWith(`加载地址：${own}/?t=***&u=***`);
  const share = vi.spyOn(ShareSheet, "show").mockResolvedValue();
  say({ type: 3, title: "活动", url: `${own}/#/x?t=secret` });
  expect(share).toHaveBeenCalledWith({ title: "活动", url: `${own}/#/x?t=TOKEN` });

  const before = PageTrailService.entries.length;
  // soruceId is the spelling that dispatch reads. The source is recorded as a station in the page
  // trail, and disposing of the page takes it out again.
  say({ type: 16, soruceId: "7", sourceName: "活动" });
  expect(PageTrailService.entries.slice(before)).toMatchObject([{ ipc: "7", name: "活动" }]);
  page.dispose();
  expect(PageTrailService.entries).toHaveLength(before);
});

test("a page hears of money that comes after it has heard 取消, unless another page is there by now", async () => {
  const pay = vi.spyOn(purchases, "payForPage").mockResolvedValue("cancel");
  const { page, say } = openPage();
  say({ type: 8 });
  await vi.advanceTimersByTimeAsync(0);
  // The callback outlives the sale. Cancelling has answered type 8 with a 5, and the late money
  // adds an 8; once the place is #/y the same callback sends nothing, although the origin is
  // unchanged.
  const { onPaidLate } = pay.mock.lastCall![1];
  onPaidLate!();
  expect(types()).toEqual([5, 8]);
  page.onPlace({ address: `${own}/#/y`, title: "", canGoBack: true });
  onPaidLate!();
  expect(types()).toEqual([5, 8]);
});

test("the app covers a page until it is ready", () => {
  const { page, say } = openPage();
  page.onLoadStart();
  // The page hasn't said that it is ready, so loading starts the drawing time of 2,000 ms, and the
  // cover goes with its last millisecond.
  page.onLoaded(true);
  vi.advanceTimersByTime(1_999);
  expect(page.isCovered).toBe(true);
  vi.advanceTimersByTime(1);
  expect(page.isCovered).toBe(false);
  page.onLoadStart();
  expect(page.isCovered).toBe(true);
  // Being ready is not enough while the page still loads. When loading ends afterwards, the cover
  // goes at once without the timer, and the later failure leaves no timer running.
  say({ type: 14 });
  expect(page.isCovered).toBe(true);
  page.onLoaded(true);
  expect(page.isCovered).toBe(false);
  page.onLoadError();
  expect([page.loadState, vi.getTimerCount()]).toEqual(["failure", 0]);
});

test("back goes back in the page, then out of it", async () => {
  const press = vi.spyOn(BackButton, "press").mockReturnValue();
  const { page, route, say } = openPage();
  page.onPlace({ address: `${own}/cycle/detail`, title: "", canGoBack: true });
  expect(page.shareShown).toBe(true);
  page.goBack();
  expect([press.mock.calls.length, route.isOpen, page.shareShown]).toEqual([1, true, false]);
  page.onPlace({ address: `${own}/cycle/detail`, title: "", canGoBack: true });
  page.onPlace({ address: `${own}/cycle/list`, title: "", canGoBack: false }); // by the phone's own button
  expect([page.shareShown, page.cycleDetail]).toEqual([false, false]);
  // Type 11 calls goBack with force and the result true, so it closes the route and adds no press
  // of the back button; the count at the end is still one.
  say({ type: 11 });
  expect(await route.result).toBe(true);

  // Leaving a form or the feedback page gives no result, leaving after pay=success gives true.
  // goBack is called only if the route is still open, so a page that closes by itself passes as
  // well.
  for (const [args, address, result] of [
    [{ htmlCode: true, url: "<form>" }, `${own}/`, undefined],
    [{}, `${own}/#/helpFeedBack`, undefined],
    [{}, `${own}/?pay=success`, true],
  ] as const) {
    const left = openPage(args, address);
    if (left.route.isOpen) left.page.goBack();
    expect(await left.route.result).toBe(result);
  }
  expect(press).toHaveBeenCalledOnce();
});

test("the page in the middle of the main tabs stays, and knows fewer messages", () => {
  const page = openController(new WebPageController({ url: `${own}/?t=TOKEN&hideBack=true` }));
  attach(page, `${own}/?pay=success`);
  expect([page.address, page.look.hideBack]).toEqual([`${own}/?t=TOKEN&hideBack=true`, true]);
  // Types 14, 15, 16 and 99 are missing from actionsOfCentre, so dispatch finds nothing to call.
  // Types 6 and 11 have actions there, but send no reply.
  for (const type of [6, 11, 14, 15, 16, 99]) page.onMessage("jsSetApp", JSON.stringify({ type }), own);
  expect(heard).toEqual([]);
  page.onMessage("jsSetApp", '{"type":9}', own);
  expect(types()).toEqual([9]);
});

test("the page in the middle orders with a number for a price, others with what the backend has written", () => {
  const buy = vi.spyOn(purchases, "buyOutsideOrder").mockResolvedValue(null);
  const middle = attach(openController(new WebPageController({ url: own })), own);
  // The two tables of actions make the difference: actionsOfCentre replaces the buying action with
  // one where sendsNumber is true, and the other pages keep the one with false.
  for (const page of [middle, openPage().page]) page.onMessage("jsSetApp", '{"type":2,"orderId":"1"}', own);
  expect(buy.mock.calls.map(([, purchase]) => purchase?.sendsNumber)).toEqual([true, false]);
});
