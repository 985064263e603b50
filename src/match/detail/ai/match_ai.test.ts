/*
 * Tests what a membership offers in each state of the VIP data, how the controller keeps its
 * modules through failures and a change of user, and what it reports after a free unlock. Requests
 * go to a fake backend and wait until the test answers them by name, so the order of the answers
 * drives each case.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Session } from "../../../core/session.ts";
import { enterAs } from "../../../core/testing/enter_as.ts";
import { slowBackend } from "../../../core/testing/fake_backend.ts";
import { AiModuleModel } from "../../../expert/plans/models/ai_models.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { Toasts } from "../../../kit/toast.ts";
import { MatchAiController } from "./match_ai_controller.ts";
import { vipOfferOf } from "./vip_offer.ts";

let { calls, answer } = slowBackend();

// The clock is set so that the end of membership at 11:59:59 in the table below is one second
// past. A fresh backend keeps the calls of one test out of the next.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date("2026-03-07T12:00+08:00") });
  ({ calls, answer } = slowBackend());
  Session.token = "t";
});

const open = { planCnt: { playBeans: [{ playType: 1001 }] } };
/**
 * Type 9 is what the controller takes for its plan module, as the tests below find aiId 7 there.
 */
const locked = { type: 9, aiId: 7 };

// In the third row 1000 - 1 leaves 999, just enough to count as unlimited. In the fourth 3 - 4
// leaves -1, which is treated like 0. The last row shows that an expired membership goes before
// both vip and an open view.
test.each([
  [{}, "开通VIP会员 免费看", "立即开通"],
  [{ vip: true, vipCntTotal: 3, vipCntUsed: 1 }, "尊贵的VIP用户 今日可免费解锁2场比赛", "解锁本场"],
  [{ vip: true, vipCntTotal: 1000, vipCntUsed: 1 }, "尊贵的VIP用户 本场比赛可免费查看", "解锁本场"],
  [{ vip: true, vipCntTotal: 3, vipCntUsed: 4 }, "尊贵的VIP用户 今日VIP解锁次数已使用", undefined],
  [{ vip: true, vipCntTotal: 3, view: open }, "已解锁", undefined],
  [{ vip: true, view: open }, "尊贵的VIP用户 今日VIP解锁机会已使用", undefined],
  [{ vip: true, view: open, vipEndTime: "2026-03-07 11:59:59" }, "尊贵的用户 您的VIP会员已到期", "立即续费"],
])("a membership of %j", (json, message, button) => {
  const offer = vipOfferOf(AiModuleModel.fromJson(json));
  expect([offer.message, offer.button?.text]).toEqual([message, button]);
});

// An answer of null is a failed request. Type 18 belongs to neither card, so that load succeeds
// and still leaves the tab empty.
test("what was loaded stays after a failure, and goes with its user", async () => {
  const ai = openController(new MatchAiController(5));
  await answer("matchAi", null);
  expect(ai.state).toBe("failure");
  ai.modules.startOver();
  await answer("matchAi", [{ type: 18 }]);
  expect(ai.state).toBe("empty");
  void ai.modules.load();
  await answer("matchAi", [{ type: 11 }, locked]);
  void ai.modules.load();
  await answer("matchAi", null);
  expect([ai.state, ai.planModule?.aiId]).toEqual(["success", 7]);
  enterAs("8");
  expect([ai.state, ai.planModule]).toEqual(["loading", null]);
});

test.each([
  ["was unlocked, though the reply was lost", null, [{ ...locked, view: open }], "解锁成功"],
  ["is as locked as before", false, [locked], "解锁失败"],
  ["can't be looked at", null, null, "网络错误，请检查网络连接"],
])("after a double tap a match %s", async (_, reply, modules, toast) => {
  const ai = openController(new MatchAiController(5));
  await answer("matchAi", [locked]);
  void ai.onVipAction("unlock");
  void ai.onVipAction("unlock");
  // Lets the waiting promises run on until the unlock has been requested; two taps must have made
  // one request.
  await vi.advanceTimersByTimeAsync(0);
  expect(calls.map(({ data }) => data)).toEqual([{ activity: "vip", aiId: 7 }]);
  await answer("orderAct", reply);
  await answer("matchAi", modules);
  expect(Toasts.current?.text).toBe(toast);
  await vi.runAllTimersAsync();
});
