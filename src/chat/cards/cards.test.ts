/*
 * Runs coupon and order cards against a fake backend, a stopped clock and an entered user. Most
 * tests follow one path: a card is built from a message, `see()` starts its loading, `settle()`
 * lets the replies arrive, and then `loaded` or the recorded calls are checked. Others look at the
 * card store across users and at opening an offer.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { listOf, text } from "../../core/json/schema.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import { pause } from "../../kit/pause.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { ChatMessageContentType } from "../model/message_codes.ts";
import { CardStore } from "./card_store.ts";
import { ChatCoupon, ChatCouponItem, statusText } from "./chat_coupon.ts";
import { OrderCard } from "./order_card.ts";

const card = (id: number, type: ChatMessageContentType, content: string): ChatMessage => ({
  id,
  type,
  content,
  time: null,
  isMine: false,
  writer: { id: "5", name: "", avatar: "", role: null },
  isRecalled: false,
  isNotice: false,
  isHidden: false,
  mentionsMe: false,
});
/**
 * Moving the clock by 0 ms runs pending promises and timers that are already due, so replies
 * arrive while the time the coupons count from stays at noon.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  // The coupon texts below are counted from this moment, so changing it changes the expected
  // texts.
  vi.useFakeTimers({ now: new Date("2026-01-01T12:00+08:00") });
  enterAs("7");
});

// Units are rounded down: 3 days and 5 hours read as 3天, 59 minutes and 10 seconds as 59分钟. Below
// one minute the text stays at 1分钟. Once claimed, the end of the claiming time no longer matters,
// and minutes win over days when both are given.
test.each([
  ["2026-01-04 17:00:00", { status: 0 }, "3天内可领"],
  ["2026-01-01 13:30:00", { status: 0 }, "1小时内可领"],
  ["2026-01-01 12:59:10", { status: 0 }, "59分钟内可领"],
  ["2026-01-01 12:00:30", { status: 0 }, "1分钟内可领"],
  ["2026-01-01 11:59:59", { status: 0 }, "已过期"],
  ["2026-01-01 13:00:00", { status: 1, minutes: 30, days: 7 }, "领后30分钟内有效"],
  ["2026-01-01 11:00:00", { status: 1, days: 7 }, "领后7天内有效"],
])("a coupon until %s with %o reads %s", (expireTime, values, text) => {
  expect(statusText(ChatCouponItem.fromJson({ expireTime, ...values }))).toBe(text);
});

test("a coupon is taken once, and shown as the backend says when it can't be", async () => {
  let status = 0;
  const calls = fakeBackend({
    "/user/mgr-coupon/preSendInfo": () => accept({ id: 9, status, expireTime: "2026-01-02 00:00:00" }),
    "/user/usr-coupon-do/couponPick": () => (status === 0 ? accept() : refuse("您已领取过")),
  });
  const coupon = new ChatCoupon(card(1, ChatMessageContentType.coupon, "9"));
  const other = new ChatCoupon(card(2, ChatMessageContentType.coupon, "9"));
  coupon.see();
  other.see();
  await settle();
  // The second call comes while the first is still under way, so it sends no request of its own
  // and gives false.
  expect(await Promise.all([coupon.claim(), coupon.claim()])).toEqual([true, false]);
  status = 1;
  // `other` still holds the claimable coupon it loaded before, so it asks, is refused and loads
  // status 1. `coupon` already knows that it is claimed and stops before asking. With the first
  // claim that makes two `couponPick` calls.
  expect([await other.claim(), await coupon.claim()]).toEqual([false, false]);
  expect([coupon, other].map(({ loaded }) => loaded.data?.status)).toEqual([1, 1]);
  expect(calls.filter(([path]) => path.endsWith("couponPick"))).toHaveLength(2);
  await vi.dynamicImportSettled(); // 我的优惠券 come anew, with files of their own
});

// None of these contents holds a usable id, so the card has to end as "empty" without a single
// request.
test.each([
  [ChatMessageContentType.coupon, "五折券"],
  [ChatMessageContentType.orderPlan, ""],
  [ChatMessageContentType.orderPack, "0"],
  [ChatMessageContentType.orderPlanlist, "null"],
])("the card of a message of type %i that names %j asks for nothing", async (type, content) => {
  const calls = fakeBackend({});
  const message = card(1, type, content);
  const made = type === ChatMessageContentType.coupon ? new ChatCoupon(message) : new OrderCard(message);
  made.see();
  await settle();
  expect([made.loaded.state, calls]).toEqual(["empty", []]);
});

test("a coupon whose reply was lost is looked up", async () => {
  let status = 0;
  fakeBackend({
    "/user/mgr-coupon/preSendInfo": () => accept({ id: 9, status, expireTime: "2026-01-02 00:00:00" }),
    "/user/usr-coupon-do/couponPick": () => unreachable,
  });
  const coupon = new ChatCoupon(card(1, ChatMessageContentType.coupon, "9"));
  coupon.see();
  await settle();
  // The lookup after the lost reply still finds status 0, so the claim counts as failed. In the
  // second round it finds status 1, and the same lost reply counts as success.
  expect(await coupon.claim()).toBe(false);
  status = 1;
  expect(await coupon.claim()).toBe(true);
});

// The columns are the delay of each answer, null for a lost one, and the moment the card succeeds.
// The second request leaves 3 s after the first: in the second row its answer takes 2 s and
// arrives at 5 s. In the first row the first answer comes at 4 s, long before the second at 12 s.
test.each([
  ["the first", 4_000, 9_000, 4_000],
  ["the second, as the first is lost", null, 2_000, 5_000],
])("a card that has no answer after a while asks again and takes %s", async (_name, first, second, ms) => {
  const answers = [first, second];
  const calls = fakeBackend({
    "/plan/app-plan-do/planList": async () => {
      const answerMs = answers.shift()!;
      // A lost request also takes 4 s to fail, so the second one is already on its way by then.
      await pause(answerMs ?? 4_000);
      return answerMs ? accept([{ planId: 3 }]) : unreachable;
    },
  });
  const slow = new OrderCard(card(1, ChatMessageContentType.orderPlan, "3"));
  slow.see();
  await vi.advanceTimersByTimeAsync(ms - 1);
  expect([calls.length, slow.loaded.state]).toEqual([2, "loading"]);
  await vi.advanceTimersByTimeAsync(1);
  expect(slow.loaded.state).toBe("success");
  // Lets the slower answer run out, so that no timer is left pending at the end of the test.
  await vi.runAllTimersAsync();
});

test("a card stands there at once the next time, until the user leaves", async () => {
  const answer = { plan: () => accept([{ planId: 3, planTitle: "周末" }]) };
  fakeBackend({ "/plan/app-plan-do/planList": () => answer.plan() });
  const message = card(1, ChatMessageContentType.orderPlan, "3");
  const titles = ({ loaded }: OrderCard) =>
    loaded.data?.map((offer) => offer.kind === "plan" && offer.plan.planTitle) ?? null;
  const first = new OrderCard(message);
  expect(titles(first)).toBe(null);
  first.see();
  await settle();
  // A new card for the same message has its data before `see()`. Another content or another user
  // finds nothing.
  expect(titles(new OrderCard(message))).toEqual(["周末"]);
  expect(titles(new OrderCard({ ...message, content: "4" }))).toBe(null);
  enterAs("8");
  expect(titles(new OrderCard(message))).toBe(null);
});

test("what a card has shown is nobody else's, also when no chat was open as its user left", async () => {
  const model = listOf(text);
  new CardStore("cards", model).write("1 3", ["bought"]);
  expect(new CardStore("cards", model).read("1 3")).toEqual(["bought"]);
  // The user id is changed directly instead of through `enterAs`, so the store itself has to keep
  // one user's entries from the next.
  Session.userId = "8";
  expect(new CardStore("cards", model).read("1 3")).toBe(null);
});

test("a card opens again although what it has opened lies below: a notice may have led back to the chat", () => {
  // The promise never settles, so the first page stays open for good. As the test awaits nothing,
  // each `open` has to reach `push` synchronously, and a guard against a second opening would fail
  // it.
  const push = vi.spyOn(AppRouter, "push").mockReturnValue(new Promise(() => {}));
  const offered = new OrderCard(card(1, ChatMessageContentType.orderPlan, "3"));
  for (const _page of ["first", "second"])
    void offered.open({ kind: "plan", plan: ExpertPlanModel.create({ planId: 3 }) }, {});
  expect(push).toHaveBeenCalledTimes(2);
});
