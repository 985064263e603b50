/*
 * Tries the purchase of a pack from the choice of a term to a payment whose end is unknown. The
 * backend is faked and the pay sheet is a mock, so each test decides what the server says while
 * the sheet is open. Many of them keep the server's answer in a variable that is read at each
 * request; changing it between two steps stands for something that happened elsewhere. Time is
 * faked too where the code waits or compares dates.
 */
import { expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, slowBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { showPaySheet } from "../../pay/show_pay_sheet.tsx";
import { BoughtContent } from "../plans/bought_content.ts";
import { ExpertPackModel } from "../plans/models/pack_models.ts";
import { buyWithDiamonds } from "./pack_purchase.tsx";
import { PackPurchaseController } from "./pack_purchase_controller.ts";

// Replaced for the whole file; a test that gets as far as the sheet gives the mock its own
// behaviour first.
vi.mock("../../pay/show_pay_sheet.tsx", () => ({ showPaySheet: vi.fn() }));

/**
 * Two terms by default, number 2 with 30 days for 88 and number 3 with 90 days for 220. What a
 * test passes comes last and overrides these.
 */
const pack = (json: object = {}) =>
  ExpertPackModel.fromJson({ id: 3, expertId: "7", day2: 30, price2: 88, day3: 90, price3: 220, ...json });

/** Of a pack, as the backend has it at each moment for a user without coupons. */
function openPage(read: () => ExpertPackModel) {
  Session.token = "t";
  fakeBackend({
    "/plan/app-pack/packDetail": () => accept(read()),
    "/user/usr-coupon-do/canUseCouponList": () => accept([]),
  });
  return openController(new PackPurchaseController({ packId: read().id, buyParams: {} }, () => {}));
}

test("the user's choice outlives a reload, and coupons for another duration are void", async () => {
  vi.useFakeTimers();
  vi.spyOn(Session, "isSignedIn", "get").mockReturnValue(true);
  // Answers come when the test gives them, so it can choose a new term while the coupons for the
  // old one are still on their way.
  const { calls, answer } = slowBackend();
  const page = openController(new PackPurchaseController({ packId: 3, buyParams: {} }, () => {}));
  await answer("packDetail", pack());
  page.selectTerm(3);
  // One request for each term: 88 for the one selected at first, 220 after the choice of number 3.
  expect(calls.map(({ data }) => data)).toMatchObject(
    [88, 220].map((gold) => ({ scene: 5, otherId: "7", shopId: "3", gold })),
  );
  // This answers the request for 88, which is no longer the chosen term, so its coupon must not be
  // selected.
  await answer("canUseCouponList", [{ id: 1, canUse: 1, gold: 50 }]);
  expect(page.sale.coupons.selected).toBeNull();
  await answer("canUseCouponList", [{ id: 2, canUse: 1, gold: 20 }]);
  expect(page.sale.coupons.selected?.id).toBe(2);

  const reload = page.loaded.load();
  await answer("packDetail", pack({ payAgainTime: "" }));
  await reload;
  // Number 2 was the term at first, so a reload that started over would show here.
  expect(page.term?.number).toBe(3);
});

test("a pack that can't be loaded says so to who waits for it", async () => {
  const show = vi.spyOn(Toasts, "show").mockReturnValue();
  fakeBackend({});
  const page = openController(new PackPurchaseController({ packId: 3, buyParams: {} }, () => {}));
  await page.loaded.load();
  expect(show).toHaveBeenCalledExactlyOnceWith("获取数据失败", undefined);
  // The same failure in a load that nobody asked for stays silent, and the count remains at one.
  await Unasked.run(() => page.loaded.load());
  expect(show).toHaveBeenCalledTimes(1);
});

test("after a payment of which nobody has told how it ended, the pack is sold again only once that is known", async () => {
  vi.useFakeTimers();
  Session.token = "t";
  // The backend reads this at each request, so assigning it changes what the next load finds.
  let stored = accept(pack());
  fakeBackend({
    "/plan/app-pack/packDetail": () => stored,
    "/user/usr-coupon-do/canUseCouponList": () => accept([]),
  });
  const page = openController(new PackPurchaseController({ packId: 3, buyParams: {} }, () => {}));
  const tapBuy = async () => {
    const buying = buyWithDiamonds(page);
    // The purchase waits on timers that stand still here; unless the clock is moved before
    // awaiting it, the test would hang.
    await vi.advanceTimersByTimeAsync(10_000);
    await buying;
  };
  await vi.advanceTimersByTimeAsync(0);
  vi.mocked(showPaySheet).mockImplementation(async () => {
    // The connection goes while the sheet is open, so the "cancel" it returns can't be checked
    // against the backend.
    stored = unreachable;
    return "cancel";
  });
  await tapBuy();
  await tapBuy();
  // The id joins the pack and the term: pack 3 with term 2, the one that costs 88.
  const order = { price: 88, params: expect.objectContaining({ id: "3-2" }) };
  expect(showPaySheet).toHaveBeenCalledExactlyOnceWith([], expect.objectContaining(order));

  // Now the backend can say that the first payment went through. The next tap finds that out and
  // opens no second sheet.
  stored = accept(pack({ buy: 1, endTime: "2030-01-08 12:00:00" }));
  await tapBuy();
  expect(showPaySheet).toHaveBeenCalledTimes(1);
  await tapBuy(); // the user has been told, and wants another week
  expect(showPaySheet).toHaveBeenCalledTimes(2);

  // Another page of the same pack, above this one, has sold it.
  stored = accept(pack({ buy: 1, endTime: "2030-01-15 12:00:00" }));
  // Stands for the other page's purchase: adding the pack reports it, and this page loads again
  // without being asked to.
  BoughtContent.addPack(page.pack!);
  await vi.advanceTimersByTimeAsync(0);
  expect(page.pack?.endTime).toBe("2030-01-15 12:00:00");
});

test("a page that shows a pack as held already can't deny that it was the last payment that has bought it", async () => {
  vi.useFakeTimers();
  let stored = pack({ id: 4 });
  const page = openPage(() => stored);
  const answers: unknown[] = [];
  vi.mocked(showPaySheet).mockImplementation(async (_, request) => {
    // Asked while the sheet is open, as it would do itself; both answers are collected and
    // compared at the end.
    answers.push(await request.checkIsBought!());
    return "cancel";
  });
  // In the first round the pack isn't held before or after, which proves that nothing was bought:
  // false. In the second it was held before the payment already, so being held proves nothing
  // either way: null.
  for (const held of [{ id: 4 }, { id: 4, buy: 1, endTime: "2030-01-08 12:00:00" }]) {
    stored = pack(held);
    await page.loaded.load();
    await buyWithDiamonds(page);
  }
  expect(answers).toEqual([false, null]);
});

test("a clock that is ahead by years doesn't deny that a pack was bought", async () => {
  // By this clock the end time of 2030 passed ten years ago, so comparing it with the present
  // would call the pack expired.
  vi.useFakeTimers({ now: new Date("2040-01-01") });
  let stored = pack({ id: 5 });
  const page = openPage(() => stored);
  await page.loaded.load();
  const isBought = vi.fn();
  vi.mocked(showPaySheet).mockImplementation(async (_, request) => {
    // The pack becomes held while the sheet is open; it wasn't when the page loaded, and that
    // change is what shows the purchase.
    stored = pack({ id: 5, buy: 1, endTime: "2030-01-08 12:00:00" });
    isBought(await request.checkIsBought!());
    return "cancel";
  });
  await buyWithDiamonds(page);
  expect(isBought).toHaveBeenCalledExactlyOnceWith(true);
});

test("a pack that is taken off sale while its pay sheet is open can no longer be paid", async () => {
  vi.useFakeTimers();
  let stored = pack();
  const page = openPage(() => stored);
  const isOutdated = vi.fn();
  vi.mocked(showPaySheet).mockImplementation(async (_, request) => {
    // With 0 days for both durations no term is left to buy.
    stored = pack({ day2: 0, day3: 0 });
    // A minute goes by before the question, so the pack that was loaded earlier is no longer
    // recent.
    vi.advanceTimersByTime(60_000);
    isOutdated(await request.checkIsOutdated!());
    return "cancel";
  });
  const buying = buyWithDiamonds(page);
  await vi.runAllTimersAsync();
  await buying;
  expect(isOutdated).toHaveBeenCalledExactlyOnceWith(true);
});
