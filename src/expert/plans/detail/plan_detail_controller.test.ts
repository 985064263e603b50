/*
 * Drives the controller of a plan's page through loading, ordering and purchases made elsewhere,
 * with a faked backend, fake timers and a real stack of pages. Each test opens the page with
 * `openPlan`, swaps `backend.reply` for what the server says next, and then loads again or lets
 * time pass. What is on top of the stack tells which dialog or page the user would see. Session
 * and bought content outlive a test, so both are reset before each one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppEventBus, EventBusMsgType } from "../../../core/event_bus.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { Session } from "../../../core/session.ts";
import { startWithEmptyPages } from "../../../core/testing/empty_pages.ts";
import { accept, fakeBackend, unreachable } from "../../../core/testing/fake_backend.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { Toasts } from "../../../kit/toast.ts";
import { PackDetailController } from "../../packs/pack_detail_controller.ts";
import { BoughtContent } from "../bought_content.ts";
import { ExpertPackModel } from "../models/pack_models.ts";
import { ExpertPlanModel } from "../models/plan_models.ts";
import { PlanDetailController } from "./plan_detail_controller.ts";
import { startPlanPurchase, unlockPlanWithFreeView } from "./plan_purchase.ts";

const plan = (buy: boolean) =>
  ExpertPlanModel.fromJson({ planId: 5, expertId: "7", price: "18", isCanPay: 1, buy });
/** Opens the expert's football plans. */
const pack = { id: 3, expertId: "7", type: 2, kefuPop: true };

// The promise is returned, so the test waits until the user and what they bought are forgotten.
beforeEach(() => Session.forgetUser());

/**
 * Opens a plan that isn't bought, as the page on top of the stack. The fake timers have to come
 * first, so that whatever the controller schedules is under the test's control.
 */
async function openPlan() {
  vi.useFakeTimers();
  startWithEmptyPages();
  // An object and not a plain value: the route reads `reply` on every request, so a test can
  // change the answer after the page has opened.
  const backend = { reply: accept(plan(false)) };
  const calls = fakeBackend({
    "/plan/app-plan-do/planInfo": () => backend.reply,
    "/plan/app-pack/packDetail": () => accept(pack),
    "/resource/app-do/list": () => accept(["7", "8"].map((button) => ({ button, imgUrl: "a.png" }))),
  });
  const args = { planId: 5, expertId: "", sportsId: 1, buyParams: { kefuId: 3 } };
  const page = openController(new PlanDetailController(args, AppRouter.stack.top!));
  // Lets the first load finish, so that tests start with `page.plan` in place.
  await vi.advanceTimersByTimeAsync(0);
  return { page, backend, calls };
}

test("a plan is asked for by what it is, and a member is offered the coupons for it and its expert", async () => {
  // Set before the page opens, because the coupons are asked for while it loads.
  Session.token = "t";
  const { calls } = await openPlan();
  expect(calls[0]).toEqual(["/plan/app-plan-do/planInfo", { planId: 5, expertId: "", sportsId: 1 }]);
  // The page was opened with an empty `expertId`, so the "7" can only come from the loaded plan,
  // as does the 18 from its price.
  expect(calls).toContainEqual([
    "/user/usr-coupon-do/canUseCouponList",
    expect.objectContaining({ scene: 1, otherId: "7", shopId: "5", gold: 18 }),
  ]);
});

// A missing price must not pass for a free one: "0" gives one order, null gives none.
test.each([
  ["0", 1],
  [null, 0],
])("a plan with the price %j is ordered %i times as a free one", async (price, times) => {
  Session.token = "t";
  const { page, backend, calls } = await openPlan();
  // With a countdown to the start the order goes out without a question. The next test leaves it
  // out and is asked first.
  backend.reply = accept({ planId: 5, price, isCanPay: 1, freeCnt: 3, startCountdown: 3600 });
  // A new reply changes nothing by itself: the page holds the old plan until it loads again.
  await page.loaded.load();
  void unlockPlanWithFreeView(page);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(calls.filter(([path]) => path === "/plan/app-plan-do/order")).toHaveLength(times);
});

test("two taps during the match are one question, and a yes is one order", async () => {
  Session.token = "t";
  const { page, backend, calls } = await openPlan();
  backend.reply = accept({ planId: 5, price: "0", isCanPay: 1, freeCnt: 3 });
  await page.loaded.load();
  const ordersAfter = async (answer: string) => {
    // Nothing is awaited between the taps, so the second comes while the first is still waiting
    // for its answer.
    for (const _ of ["tap", "tap"]) void unlockPlanWithFreeView(page);
    expect(AppRouter.stack.top?.kind).toBe("dialog");
    AppRouter.stack.pop(answer);
    // One pop brings back the page, so the two taps had opened a single dialog.
    expect(AppRouter.stack.top?.kind).toBe("page");
    await vi.advanceTimersByTimeAsync(10_000);
    // `calls` keeps growing over both rounds. After 0 for the cancel, 1 means that the confirmed
    // round ordered exactly once.
    return calls.filter(([path]) => path === "/plan/app-plan-do/order").length;
  };
  expect(await ordersAfter("cancel")).toBe(0);
  expect(await ordersAfter("confirm")).toBe(1);
});

// The two ends lie one second after and one second before noon: the first still leads to the
// dialog, the second to a toast with the page left on top.
test.each([
  ["2026-01-01 12:00:01", "dialog", undefined],
  ["2026-01-01 11:59:59", "page", "尊敬的用户 您的VIP会员已到期"],
])(
  "who taps VIP解锁 at noon and is a VIP until %s sees a %s and reads %s",
  async (vipEndTime, seen, text) => {
    Session.token = "t";
    const { page, backend } = await openPlan();
    // Set after `openPlan`, which switches to the fake clock. The ends in the rows name no zone,
    // and with a margin of one second they have to be read in the same +08:00.
    vi.setSystemTime("2026-01-01 12:00+08:00");
    const sale = { planId: 5, price: "18", isCanPay: 1, startCountdown: 3600 };
    backend.reply = accept({ ...sale, activityId: 3, vip: true, vipEndTime, vipCntTotal: 3 });
    await page.loaded.load();
    void startPlanPurchase(page, "vip");
    await vi.advanceTimersByTimeAsync(0);
    expect([AppRouter.stack.top?.kind, Toasts.current?.text]).toEqual([seen, text]);
    await vi.advanceTimersByTimeAsync(5_000);
  },
);

test("a plan that was bought on a page above is open here, too", async () => {
  const { page, backend } = await openPlan();
  backend.reply = accept(plan(true));
  // The test doesn't load the page again itself: word of the purchase has to be enough to open the
  // plan.
  BoughtContent.addPlan(page.plan!);
  await vi.advanceTimersByTimeAsync(0);
  expect(page.plan?.buy).toBe(true);
});

test("who gets a plan while it is open is shown the expert's activity once, and over nothing else", async () => {
  const { page, backend } = await openPlan();
  void AppRouter.push("/expert/viewpoint");
  // A second controller for the same plan, on the page above the first. Both hear of the purchase,
  // but only one may show the activity.
  openController(new PlanDetailController(page.args, AppRouter.stack.top!));
  await vi.advanceTimersByTimeAsync(0);
  // Covers both plan pages, so that neither is on top when the purchase becomes known.
  void AppRouter.push("/search");
  backend.reply = accept({ ...plan(true), kefuPop: true });
  AppEventBus.emit(EventBusMsgType.latePurchase);
  const seen: unknown[] = [];
  for (const _ of "1234") {
    await vi.advanceTimersByTimeAsync(1_000);
    // A dialog has no name here, so its kind is listed instead.
    seen.push(AppRouter.stack.top?.name || AppRouter.stack.top?.kind);
    AppRouter.stack.pop();
  }
  // Nothing covers the search page. Once it is closed the dialog comes over the upper plan, and
  // after that one the lower page shows none of its own.
  expect(seen).toEqual(["/search", "dialog", "/expert/viewpoint", "/main"]);
});

// The pack is expert 7's and opens football. Only the first plan fits both, so the pack's activity
// counts for it, too, and the page below stays free. The second differs in sport and the third in
// expert, so each was bought by itself and shows its own.
test.each([
  ["a plan of his that it opens", { expertId: "7", sportsId: 1 }, "/main"],
  ["a plan of his that was bought by itself meanwhile", { expertId: "7", sportsId: 2 }, "dialog"],
  ["another expert's plan that was bought meanwhile", { expertId: "8", sportsId: 1 }, "dialog"],
])(
  "who buys an expert's pack on its page is shown his activity there; below it lies %s",
  async (_, members, seenBelow) => {
    Object.assign(Session, { token: "t", userId: JSON.stringify(members) });
    const { page, backend } = await openPlan();
    backend.reply = accept({ ...plan(false), ...members });
    await page.loaded.load();
    void AppRouter.push("/expert/packagepoint");
    void openController(new PackDetailController({ packId: 3, buyParams: {} })).openPurchase();
    await vi.advanceTimersByTimeAsync(0);
    backend.reply = accept({ ...plan(true), ...members, kefuPop: true });
    // The purchase is made known before its page closes with `true`, so the pack already counts as
    // held when the pages below come back.
    BoughtContent.addPack(ExpertPackModel.fromJson(pack));
    AppRouter.stack.pop(true);
    const seen: unknown[] = [];
    for (const _ of "123") {
      await vi.advanceTimersByTimeAsync(1_000);
      seen.push(AppRouter.stack.top?.name || AppRouter.stack.top?.kind);
      AppRouter.stack.pop();
    }
    expect(seen).toEqual(["dialog", "/expert/packagepoint", seenBelow]);
  },
);

test("a plan follows its match, but not while it is being paid for", async () => {
  const { page, backend } = await openPlan();
  // Half a minute is enough for the page to ask again, as the second use shows. That the first use
  // still finds the plan on sale is therefore due to the payment.
  const isOnSaleLater = async () => {
    await vi.advanceTimersByTimeAsync(30_000);
    return page.plan?.isCanPay === 1;
  };
  page.current.setSeen(true);
  backend.reply = accept(ExpertPlanModel.fromJson({ planId: 5, price: "18", isCanPay: 0 }));
  let pay = () => {};
  // Holds a purchase open until `pay` is called.
  const paying = page.sale.purchases.run(() => new Promise<void>((resolve) => (pay = resolve)));
  expect(await isOnSaleLater()).toBe(true);
  pay();
  await paying;
  expect(await isOnSaleLater()).toBe(false);
});

test("a plan that was bought on another phone is known as bought once its page has come", async () => {
  const { page, backend } = await openPlan();
  // A separate object with the same id, like the one a list holds. Nothing adds it by hand, so
  // loading the page has to record the purchase.
  const listed = plan(false);
  expect(BoughtContent.has(listed)).toBe(false);
  backend.reply = accept(plan(true));
  await page.loaded.load();
  expect(BoughtContent.has(listed)).toBe(true);
});

test("what was paid stays paid while it can't be loaded, also with an expired login, but not when it comes as not bought", async () => {
  const { page, backend } = await openPlan();
  // Marks the page as paid and the plan as bought, as two separate records. The expectations check
  // both because they have to stay in step.
  page.onPaid();
  BoughtContent.addPlan(page.plan!);
  backend.reply = unreachable;
  await vi.advanceTimersByTimeAsync(0);
  await page.loadPaidContent();
  // A failed request says nothing about the purchase, so neither record is taken back.
  expect([page.isPaid, BoughtContent.has(page.plan!)]).toEqual([true, true]);
  expect(Toasts.current?.text).toBe("加载失败，请稍后再试");
  const login = vi.spyOn(Session, "ensureLoggedIn").mockResolvedValue(false);
  const expired = vi.spyOn(Session, "hasExpired", "get").mockReturnValue(true);
  await page.loadPaidContent();
  // An expired login is asked for once, and declining it doesn't undo the payment.
  expect([login.mock.calls.length, page.isPaid]).toEqual([1, true]);
  expired.mockReturnValue(false);
  backend.reply = accept(plan(false));
  await page.loadPaidContent();
  // An answer that does arrive outranks what was noted locally: the plan comes as not bought, and
  // both records go.
  expect([page.isPaid, BoughtContent.has(page.plan!)]).toEqual([false, false]);
  // Paid again, to show that leaving the account clears the mark without any answer from the
  // server.
  page.onPaid();
  await Session.forgetUser();
  expect(page.isPaid).toBe(false);
  await vi.runAllTimersAsync();
});
